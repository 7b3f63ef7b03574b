/*
 * Hands a scene to the `SceneLoadManager` and, when it is entered, sets the shared state to suit
 * its type.
 */
#include "app/Scene.h"

#include "app/GameRoot.h"
#include "app/SceneLoadManager.h"
#include "engine/input/Input.h"
#include "net/Net.h"
#include "settings/GameConfige.h"
#include "ui/framework/Overlays.h"

void Scene::EnterScene()
{
    // Guarded, so a handler that throws doesn't stop the steps below; a time scale it sets is
    // overwritten by them.
    Guarded("Scene loaded", [this] { _scene_loaded_event(); });
    GameRoot::SetTimeScale(1);
    Input::AllowMultiTouch(SceneType() == ESceneType::ST_Battle);
    if (SceneType() != ESceneType::ST_Battle) { // what the last one has left
        GameConfige::SetBattleKey("");
        Net::Instance().CloseBattleSocket();
    }
}

bool Scene::Load()
{
    if (const auto tips = StoryFrames::Instance()) {
        tips->HideNewbeeCommonChange();
    }
    if (!Ready2Load() || FileName().empty()) {
        return false;
    }
    SceneLoadManager::Instance().LoadScene(Ptr<Scene>(shared_from_this()));
    return true;
}
