#pragma once

#include "engine/object/Node.h"

/// The battle's camera. It also moves the turn on: effects and lasting damage take place when it has come to them.
class CameraManager : public Tracked {
public:
    enum class CameraState : int { NULL_ = 0 };

    /// The present battle's.
    static CameraManager& Instance();
    void Init();
    void LateUpdate();

    void ChangeCameraState(CameraState state, bool forceRefresh);
    void SetLookAtPos(Node& target);
    /// Looks at it for a moment, each object once.
    void AddLookAtList(Node& target);
    void GoToBulletTime();
    void ShakeCamera();
    void SetWaitForInputSize(float delta);

    Ref<Node> _lookAtMons; // what it follows
    std::vector<Ref<Node>> _lookAtList;
    float _bulletTime = -1;
    bool _lockWeaponFlyCam = true;
};
