/*
 * Loads engine scenes one at a time. A request event stores the file name, which marks a load as
 * running, and starts a routine; this waits for the engine, announces 100 percent and goes on once
 * `LoadingPanelFinished` has been called.
 */
#include "app/GameRoot.h"
#include "app/RootManagers.h"
#include "app/Scene.h"
#include "app/SceneLoadManager.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "engine/object/World.h"
#include "ui/framework/Overlays.h"

void GameRoot::LoadSceneCB(Maybe<EventParam> param)
{
    const Maybe<LoadSceneParam> scene = param.As<LoadSceneParam>();
    if (!scene || scene->_scene_file.empty()) {
        return;
    }
    if (!_to_load_scene.empty()) {
        Log::Error("{0} has to wait for {1}", scene->_scene_file, _to_load_scene);
        return;
    }
    _to_load_scene = scene->_scene_file;
    RootManagers::SceneChange();
    StartOnApp(this, LoadScene(_to_load_scene));
}

Routine GameRoot::LoadScene(std::string file)
{
    EventManager& events = EventManager::Instance();
    SetTimeScale(1);
    const Ref<Operation> load = World::Instance().LoadScene(file);
    co_await Finished(load);
    events.SendEvent(EID_LoadingProgress, MakePtr<LoadingProgressParam>(100));
    while (!_loading_finished) {
        co_await EndOfFrame();
    }
    // Reset here, or the next load wouldn't wait for its loading screen.
    _loading_finished = false;
    // Cleared before the event goes out, so that a handler can request the next scene without
    // being refused.
    _to_load_scene.clear();
    events.SendEvent(EID_LoadScene_Complete, MakePtr<LoadSceneParam>());
    if (const auto loading = SceneLoading::Instance(); loading && !SceneLoadManager::Instance().IsNextDue()) {
        loading->CloseLoading();
    }
    SetTimeScale(1);
}
