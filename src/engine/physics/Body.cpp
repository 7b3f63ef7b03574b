/*
 * Keeps a body's type, mass, speeds and place in its own fields and passes them on to the Box2D
 * body in `_body` while there is one. The setters write the field first, so a value set without a
 * Box2D body still stands there. Speeds are read from Box2D when it has the body, while place and
 * angle are read from `_motion` after PhysicsWorld::Follow. Enabling and disabling add the body to
 * PhysicsWorld and remove it again.
 */
#include "engine/physics/Body.h"

#include "base/Log.h"
#include "engine/physics/PhysicsWorld.h"

#include <array>

namespace {

constexpr std::array<std::string_view, 3> kTypes { "static", "kinematic", "dynamic" };

bool Finite(Vec2 v) { return std::isfinite(v.x) && std::isfinite(v.y); }

}

void Body::Describe(Settings& settings)
{
    settings("type", _type, kTypes);
    settings("mass", _mass);
    settings("gyration", _gyration);
    settings("gravity", _gravityScale);
    settings("damping", _damping);
    settings("spin", _spinDamping);
    settings("bullet", _bullet);
}

void Body::OnSettings()
{
    if (_body) { // rare enough to start again
        PhysicsWorld::Instance().Remove(*this);
        PhysicsWorld::Instance().Add(*this);
    }
}

void Body::OnCreate()
{
    static uint32_t created = 0;
    _serial = ++created;
}

void Body::OnEnable() { PhysicsWorld::Instance().Add(*this); }
void Body::OnDisable() { PhysicsWorld::Instance().Remove(*this); }

void Body::SetType(Type type)
{
    _type = type;
    // The casts rely on Type having the order of b2BodyType: 0 static, 1 kinematic, 2 dynamic.
    if (_body && _body->GetType() != static_cast<b2BodyType>(type)) {
        _body->SetType(static_cast<b2BodyType>(type));
        PhysicsWorld::ApplyMass(*this); // which Box2D has forgotten
    }
}

void Body::SetMass(float mass)
{
    // Negative, infinite and NaN masses all become 0.
    _mass = std::isfinite(mass) ? std::max(mass, 0.f) : 0;
    PhysicsWorld::ApplyMass(*this);
}

void Body::SetGravityScale(float scale)
{
    _gravityScale = scale;
    if (_body) {
        _body->SetGravityScale(scale);
    }
}

Vec2 Body::Velocity() const { return _body ? FromPhysics(_body->GetLinearVelocity()) : _motion.velocity / kToPhysics; }

void Body::SetVelocity(Vec2 velocity)
{
    if (!Finite(velocity)) {
        Log::Error("{0} can't fly that fast", GetNode().Path());
        return;
    }
    // `_motion` is in Box2D's units: a speed of 2 is kept as 16.
    _motion.velocity = velocity * kToPhysics;
    if (_body) {
        _body->SetLinearVelocity(ToPhysics(velocity));
    }
}

float Body::Spin() const { return (_body ? _body->GetAngularVelocity() : _motion.spin) * kDegrees; }

void Body::SetSpin(float spin)
{
    _motion.spin = std::isfinite(spin) ? spin * kRadians : 0;
    if (_body) {
        _body->SetAngularVelocity(_motion.spin);
    }
}

Vec2 Body::Position() const
{
    PhysicsWorld::Instance().Follow(const_cast<Body&>(*this));
    return _motion.position / kToPhysics;
}

float Body::Angle() const
{
    PhysicsWorld::Instance().Follow(const_cast<Body&>(*this));
    return _motion.angle * kDegrees;
}

void Body::SetPose(Vec2 position, float angle)
{
    if (!Finite(position) || !std::isfinite(angle)) {
        Log::Error("{0} can't be put there", GetNode().Path());
        return;
    }
    PhysicsWorld::Instance().Follow(*this);
    Put(position * kToPhysics, angle * kRadians);
    PhysicsWorld::PlaceNode(*this);
}

void Body::Put(Vec2 position, float angle)
{
    _motion.position = position;
    _motion.angle = angle;
    // The way of the last step no longer leads to this place, so it is cleared.
    _motion.way = {};
    _motion.turn = 0;
    if (_body) {
        _body->SetTransform({ position.x, position.y }, angle);
    }
}

void Body::AddForce(Vec2 force)
{
    // A force has no field to wait in as a speed has, so Update runs first when the Box2D body is
    // missing. If there is none afterwards either, the force is dropped.
    if (Running() && !_body) {
        PhysicsWorld::Instance().Update();
    }
    if (_body && Finite(force)) {
        // `true` wakes a sleeping body, which would otherwise ignore the force.
        _body->ApplyForceToCenter(ToPhysics(force), true);
    }
}
