#pragma once

#include "engine/physics/Body.h"

class b2Joint;

/// Holds a body of its own node to another body. The end on the other body lies where the anchor is when the connection
/// first takes part in a step; both ends follow the scale of their trees. A disabled joint keeps its ends and lets go.
/// Bodies that hang together don't touch each other.
class Joint : public Component {
public:
    Maybe<Body> ConnectedBody() const { return _to.Get(); }
    /// Null lets go.
    void Connect(Body* other);
    Vec2 Anchor() const { return _anchor; }
    void SetAnchor(Vec2 anchor);

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class PhysicsWorld;

    virtual bool Turns() const = 0;

    Ref<Body> _to;
    Vec2 _anchor; // in its node's units
    Vec2 _otherAnchor; // in the other node's units
    bool _settled = false; // the other anchor is known
    float _turn = 0; // between the two when they were joined, degrees

    uint32_t _serial = 0; // order of creation
    uint32_t _versions[2] = {}; // of the bodies for which it was made; 0: it must be made again
    b2Joint* _joint = nullptr;
};

/// Turns freely.
class Hinge : public Joint {
    bool Turns() const override { return true; }
};

/// Rigid.
class Fixed : public Joint {
    bool Turns() const override { return false; }
};
