/*
 * Stores a joint's settings and keeps it registered with the physics world while enabled; a
 * changed setting drops the Box2D joint, which the next update makes again.
 */
#include "engine/physics/Joint.h"

#include "engine/physics/PhysicsWorld.h"

void Joint::Describe(Settings& settings)
{
    settings("to", _to);
    settings("anchor", _anchor);
}

void Joint::OnSettings()
{
    // The far end depended on the old body and anchor.
    _settled = false;
    PhysicsWorld::Let(*this);
    PhysicsWorld::Instance().MarkChanged();
}

void Joint::OnCreate()
{
    static uint32_t created = 0;
    _serial = ++created;
}

void Joint::OnEnable() { PhysicsWorld::Instance().Add(*this); }
void Joint::OnDisable() { PhysicsWorld::Instance().Remove(*this); }

void Joint::Connect(Body* other)
{
    _to = other;
    OnSettings();
}

void Joint::SetAnchor(Vec2 anchor)
{
    _anchor = anchor;
    OnSettings();
}
