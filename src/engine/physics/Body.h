#pragma once

#include "engine/object/Node.h"

class b2Body;

/// Lets physics move its node. The colliders on its node and below belong to it, up to the next body. Moving the node
/// moves the body; its speed stays.
class Body : public Component {
public:
    /// Static ones never move, kinematic ones move by their speed only, dynamic ones also by forces and contacts.
    enum class Type { Static, Kinematic, Dynamic };

    Type GetType() const { return _type; }
    void SetType(Type type);
    /// Kept whatever happens to shapes, scale and type. 0 is as light as can be.
    float Mass() const { return _mass; }
    void SetMass(float mass);
    float GravityScale() const { return _gravityScale; }
    void SetGravityScale(float scale);

    Vec2 Velocity() const;
    void SetVelocity(Vec2 velocity);
    float Spin() const; // degrees a second
    void SetSpin(float spin);
    /// In the world. A mirrored tree doesn't count as turned.
    Vec2 Position() const;
    float Angle() const;
    void SetPose(Vec2 position, float angle);
    void SetPosition(Vec2 position) { SetPose(position, Angle()); }

    /// Pushes during the next step, at the centre of mass.
    void AddForce(Vec2 force);

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class PhysicsWorld;

    void Put(Vec2 position, float angle); // in Box2D's units

    Type _type = Type::Dynamic;
    float _mass = 1;
    float _gyration = 0; // radius in its parent's units; 0: what its shapes give
    float _gravityScale = 1;
    float _damping = 0.8f;
    float _spinDamping = 2;
    bool _bullet = false;

    /// In Box2D's units. Place and angle are those after the last step, the speeds count while there is no `_body`.
    struct Motion {
        Vec2 position;
        float angle = 0;
        Vec2 velocity;
        float spin = 0;
        // the way of the last step, unless others have moved the body since
        Vec2 way;
        float turn = 0;
    };
    /// The node as physics last saw or left it; what differs now was changed by others.
    struct Seen {
        bool known = false;
        Affine parent;
        Affine parentInverse;
        float parentTurn = 0;
        float side = 1; // -1 below a mirrored parent
        Vec2 position;
        Vec2 scale;
        float angle = 0;
    };

    uint32_t _serial = 0; // order of creation
    uint32_t _version = 0; // of its shape and its Box2D body
    uint32_t _nesting = 0; // bodies above it
    b2Body* _body = nullptr;
    bool _massChanged = true;
    Motion _motion;
    Seen _seen;
    Affine _stretch; // from the node's units to the world's, without turn and place
};
