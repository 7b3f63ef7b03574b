#include "app/Scene.h"

#include "app/GameRoot.h"
#include "app/SceneLoadManager.h"
#include "screens/tips/UI_Tips.h"

void Scene::EnterScene()
{
    Guarded("Scene loaded", [this] { _scene_loaded_event(); });
    GameRoot::SetTimeScale(1);
}

bool Scene::Load()
{
    if (const auto tips = UI_Tips::Instance()) {
        tips->HideNewbeeCommonChange();
    }
    if (!Ready2Load() || FileName().empty()) {
        return false;
    }
    SceneLoadManager::Instance().LoadScene(Ptr<Scene>(shared_from_this()));
    return true;
}
