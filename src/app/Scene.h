#pragma once

#include "base/Callback.h"
#include "core/EventParam.h"

#include <memory>
#include <string>
#include <string_view>

enum class ESceneType : int {
    ST_Test = 0,
    ST_Login = 1,
    ST_Main = 2,
    ST_Battle = 3,
    ST_GuildBattle = 4,
    ST_GVGMode = 5,
    ST_MovieScene = 6,
    ST_End = 7,
};

/// `EID_LoadScene`: the engine scene to load. `EID_LoadScene_Complete`: it is there.
struct LoadSceneParam : EventParam {
    std::string _scene_file;
};

/// `EID_LoadingProgress`: percent.
struct LoadingProgressParam : EventParam {
    explicit LoadingProgressParam(int progress)
        : _progress(progress)
    {
    }
    int _progress;
};

/// One visit to a place of the game: the login, the main scene, a battle. It is made with what the visit needs and then
/// asked to load itself:
///
///     MakePtr<MainScene>(UIID_RankFight)->Load();
class Scene : public Tracked, public std::enable_shared_from_this<Scene> {
public:
    virtual ~Scene() = default;

    /// The engine scene below content/scenes.
    virtual std::string_view FileName() const { return {}; }
    virtual ESceneType SceneType() const { return ESceneType::ST_End; }
    virtual bool Ready2Load() const { return false; }
    /// Runs once, when the scene is entered; it may be set after `Load` too.
    void SetLoadedEvent(Callback<> loaded) { _scene_loaded_event = std::move(loaded); }
    virtual void EnterScene();
    virtual void LeaveScene() { _scene_loaded_event = nullptr; }
    virtual void Update() { }
    virtual void LateUpdate() { }

    /// False when this scene can't be loaded.
    bool Load();

private:
    Callback<> _scene_loaded_event;
};
