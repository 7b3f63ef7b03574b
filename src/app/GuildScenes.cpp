/*
 * Enters the two guild war maps and prepares what they show. Both scenes push their main panel,
 * call `FightReport` and start the main scene's music. The city war scene first requests the
 * player's standing and may open one city over the map, unless a lesson is due there.
 */
#include "app/GuildScenes.h"

#include "app/MainScene.h"
#include "core/player/PlayerData.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "net/requests/FightReport.h"
#include "net/requests/GuildWarRequests.h"
#include "services/AudioManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "util/Time.h"
#include "util/goods/Items.h"

namespace {

/// Not while one of the two lessons of the city war is due: they begin on the map.
bool MayShowCity()
{
    constexpr int kSquadLesson = 7300, kIncomeLesson = 7400, kSecondSquad = 2, kSecondsToFirstIncome = 1800;
    const PlayerData& player = PlayerData::Instance();
    GVGManager& war = GVGManager::Instance();
    const auto& unlocks = GameDefines::GVGUnlockParam;
    // Due when the lesson is unfinished, squad 2 is missing and the battle count has reached the
    // second unlock entry. The size test guards the index; with fewer than two entries this lesson
    // is never due.
    const bool squadLessonDue = !player.isNewbeeFinished(kSquadLesson) && !war.myTeamInfoDic.Contains(kSecondSquad)
        && unlocks.size() > 1 && war.totalBattleCount >= unlocks[1];
    // While the income lesson is unfinished, the city is held back from 1800 seconds on: at 1799
    // it still opens.
    return !squadLessonDue
        && (player.isNewbeeFinished(kIncomeLesson) || war.GetHangupTeamTime() < kSecondsToFirstIncome);
}

}

void ReturnToGuildBoss()
{
    // Both flags are set before the load begins, so they already hold when the main scene is
    // entered.
    GameConfige::toOpenGuildBossBattle = GameConfige::TIME_SCALE_ALWAYS_1 = true;
    MakePtr<MainScene>(UIID_Guild)->Load();
}

void RequestCityWar()
{
    GVGManager& war = GVGManager::Instance();
    if (!Util::IsUnlockFunction(UnLockType::GVG) || Util::GetCurrentDateTime() < war.GetFirstMatchTime()) {
        return;
    }
    // An empty table is taken to mean that these have yet to be fetched; the ranking requests
    // below go out at each call.
    if (war.myCityPassDic.Empty()) {
        NetManager::RequestGVGTimerFlagDone(0);
        NetManager::RequestGVGMyMaxPass();
        NetManager::RequestGVGBuyBattle(0);
        NetManager::RequestGVGShopUpdate(0, 0);
    }
    NetManager::RequestGVGRankLike(0, 0);
    NetManager::RequestGVGRankUpdate(1);
    NetManager::RequestGVGRankUpdate(2);
}

void GuildBattleScene::EnterScene()
{
    Scene::EnterScene();
    UIFactory::Instance().PushGamePanel(UIID_GuildBattle);
    FightReport::Instance().SendLost();
    AudioManager::Instance().PlayMainSceneBGM();
}

void GVGModeScene::EnterScene()
{
    Scene::EnterScene();
    RequestCityWar(); // first: the map is drawn when its cities come, and by then his passes must be known
    UIFactory::Instance().PushGamePanel(UIID_GVGMode);
    if (_jump_ui == UIID_GVGCity && MayShowCity()) {
        auto param = MakePtr<UIGVGOpenParamter>();
        param->cityId = _skipParam;
        UIFactory::Instance().PushGamePanel(UIID_GVGCity, param);
    }
    FightReport::Instance().SendLost();
    AudioManager::Instance().PlayMainSceneBGM();
}
