/*
 * Changes scenes over several frames. A request parks the scene in nextScene; Update counts the
 * wait down, moves the scene to current and sends the load event; the completion event enters it
 * or, if another was asked for meanwhile, starts a new wait. _engineLoads holds from the load
 * event to its completion and keeps a second load from starting.
 */
#include "app/SceneLoadManager.h"

#include "app/BattleScene.h"
#include "app/GameRoot.h"
#include "app/LoginScene.h"
#include "base/Log.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/object/Clock.h"
#include "engine/object/World.h"
#include "ui/framework/Overlays.h"

namespace {

constexpr float kWait = 0.5f; // while the loading screen opens
constexpr float kWaitForBattle = 0.8f;

}

void SceneLoadManager::Init()
{
    EventManager::Instance().RegisterEvent(
        EID_LoadScene_Complete, EventCallBack::Of<&SceneLoadManager::LoadSceneComplete>(this));
    const auto login = MakePtr<LoginScene>();
    current = login;
    login->Load();
}

/// The login scene is asked for and not entered yet.
bool SceneLoadManager::IsLoginDue() const
{
    // Once its load has begun the coming scene is in current, unless another is queued. A null
    // nextScene makes the cast null and the answer false.
    const Ptr<Scene>& coming = nextScene || !_engineLoads ? nextScene : current;
    return dynamic_cast<const LoginScene*>(coming.Get()) != nullptr;
}

void SceneLoadManager::LoadScene(Ptr<Scene> scene)
{
    if (IsLoginDue() && !dynamic_cast<const LoginScene*>(scene.Get())) {
        return;
    }
    // The exchange lets a scene be left only once, however many requests come before the next one
    // is entered.
    if (std::exchange(_entered, false)) {
        Guarded("Scene left", [this] { current->LeaveScene(); });
        World::Instance().EndScene(); // a fight that goes on would be counted, and ask the server
    }
    isLoading = true;
    nextScene = std::move(scene);
    // During an engine load only the request is replaced; LoadSceneComplete opens the screen for
    // it.
    if (!_engineLoads) {
        OpenLoadingScreen();
    }
}

void SceneLoadManager::OpenLoadingScreen()
{
    const bool first = std::exchange(loginFirstTime, false);
    _loadtime = first ? 0 : dynamic_cast<BattleScene*>(nextScene.Get()) ? kWaitForBattle : kWait;
    if (const auto loading = SceneLoading::Instance()) {
        loading->InitLoading(first);
    } else {
        GameRoot::LoadingPanelFinished(); // there is nothing to wait for
    }
}

void SceneLoadManager::Update()
{
    if (current) {
        Guarded(current->FileName(), [this] { current->Update(); });
    }
    if (!nextScene || _engineLoads) {
        return;
    }
    _loadtime -= Clock::UnscaledDelta();
    if (_loadtime <= 0) {
        // Both are set before the event, so that a completion reported from within SendEvent finds
        // its scene and isn't undone.
        current = std::exchange(nextScene, nullptr);
        _engineLoads = true;
        auto param = MakePtr<LoadSceneParam>();
        param->_scene_file = current->FileName();
        EventManager::Instance().SendEvent(EID_LoadScene, param);
    }
}

void SceneLoadManager::LateUpdate()
{
    if (current) {
        Guarded(current->FileName(), [this] { current->LateUpdate(); });
    }
}

void SceneLoadManager::LoadSceneComplete()
{
    _engineLoads = false;
    if (nextScene) {
        OpenLoadingScreen();
        return;
    }
    isLoading = false;
    // Set before EnterScene, so that a LoadScene call from within it leaves this scene first.
    _entered = true;
    current->EnterScene();
}
