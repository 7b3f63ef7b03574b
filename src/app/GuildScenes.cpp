#include "app/GuildScenes.h"

#include "features/guild/GVGManager.h"
#include "services/AudioManager.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"

void GuildBattleScene::EnterScene()
{
    Scene::EnterScene();
    UIFactory::Instance().PushGamePanel(UIID_GuildBattle);
    AudioManager::Instance().PlayMainSceneBGM();
}

void GVGModeScene::EnterScene()
{
    Scene::EnterScene();
    UIFactory::Instance().PushGamePanel(UIID_GVGMode);
    if (_jump_ui == UIID_GVGCity && GVGManager::Instance().MayShowCity()) {
        auto param = MakePtr<UIGVGOpenParamter>();
        param->cityId = _skipParam;
        UIFactory::Instance().PushGamePanel(UIID_GVGCity, param);
    }
    GVGManager::Instance().RequestCityWar();
    AudioManager::Instance().PlayMainSceneBGM();
}
