#pragma once

#include "app/Scene.h"
#include "core/Manager.h"

/// Changes from one scene to the next: the old one leaves, the loading screen shows, a short wait, the root object
/// loads the engine scene, the new one is entered.
///
/// One change runs at a time. Another scene that is asked for before the engine scene is being loaded takes the place
/// of the first; one that is asked for later follows when the first has been entered.
class SceneLoadManager : public SystemBasis<SceneLoadManager> {
public:
    void LoadScene(Ptr<Scene> scene);

    /// The one that is shown, or that is being loaded.
    Maybe<Scene> CurrentScene() const { return current; }
    template <class T> Maybe<T> GetCurrentScene() const { return dynamic_cast<T*>(current.Get()); }
    /// From the request until the new scene is entered.
    bool IsLoading() const { return isLoading; }

    /// Begins with the login scene.
    void Init() override;
    void Update() override;
    void LateUpdate() override;

private:
    void Leave();
    void BeginLoad();
    void LoadSceneComplete();

    Ptr<Scene> current;
    Ptr<Scene> nextScene;
    float _loadtime = 0; // unscaled seconds until the engine scene is loaded
    bool isLoading = false;
    bool _left = false; // the current scene has had its `LeaveScene`
    bool _engineLoads = false;
    bool loginFirstTime = true;
};
