#pragma once

#include "engine/object/Node.h"
#include "settings/GameConfige.h"

#include <vector>

class Camera;
class Visibility;

/// Switches off what has wandered out of view and on again what comes back. It stands beside the root object.
class UpdateManager : public Component {
public:
    static Maybe<UpdateManager> Instance();
    static void AddVisibility(Visibility& v);
    static void RemoveVisibility(Visibility& v);
    static void Clear();

    /// 0 to 1 across the view of the camera, or of the whole interface when none is set.
    Vec2 ViewportPoint(Vec2 world) const;

    void Describe(Settings& settings) override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<::Camera> Camera;
    std::vector<Ref<Visibility>> visibilities;
};

/// Lets the `UpdateManager` switch its node.
class Visibility : public Component {
public:
    /// The player doesn't want animals on the main screen: they stay off whatever comes into view.
    static inline const bool& bHideMainAnimal = GameConfige::GameHideMainAnimal;

    Vec2 center; // of the box that counts as the object, in its own space
    Vec2 halfSize;
    bool isActor = false; // an animal of the main screen

    bool IsVailed() const { return !isDestroyed; }
    bool IsInScreen() const;
    void SetActive(bool active);
    /// Takes the box of the node's widget or collider.
    void CheckSize();

    void OnFirstFrame() override;
    void OnEnable() override { CheckSize(); }
    void OnDisable() override { CheckSize(); }
    void OnDestroy() override;

private:
    bool isDestroyed = false;
};
