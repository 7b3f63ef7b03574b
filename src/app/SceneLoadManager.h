#pragma once

#include "app/Scene.h"
#include "core/Manager.h"

/// Changes from one scene to the next: the old one leaves, the loading screen shows, a short wait, the root object
/// loads the engine scene, the new one is entered.
///
/// One change runs at a time. Of several scenes that are asked for meanwhile only the last is entered; the engine scene
/// of one that is already being loaded is waited for. The login scene gives way to no other: until it is entered, the
/// player has no session.
class SceneLoadManager : public SystemBasis<SceneLoadManager> {
public:
    void LoadScene(Ptr<Scene> scene);

    /// The one that is shown, or that is being loaded.
    Maybe<Scene> CurrentScene() const { return current; }
    template <class T> Maybe<T> GetCurrentScene() const { return dynamic_cast<T*>(current.Get()); }
    /// From the request until the new scene is entered.
    bool IsLoading() const { return isLoading; }
    /// Another scene follows the one that is being loaded.
    bool IsNextDue() const { return nextScene != nullptr; }

    /// Begins with the login scene.
    void Init() override;
    void Update() override;
    void LateUpdate() override;

private:
    bool IsLoginDue() const;
    void OpenLoadingScreen();
    void LoadSceneComplete();

    Ptr<Scene> current;
    Ptr<Scene> nextScene;
    float _loadtime = 0; // unscaled seconds until the engine scene is loaded
    bool isLoading = false;
    bool _engineLoads = false;
    bool _entered = false; // the current scene, and it wasn't left yet
    bool loginFirstTime = true;
};
