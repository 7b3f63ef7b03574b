/*
 * Holds the settings of the colliders and describes each shape as corners with an optional radius.
 * A new size, radius or list of points only marks the fixtures as outdated through MarkChanged;
 * they are not rebuilt here. Enabling and disabling add the collider to PhysicsWorld and remove
 * it.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/PhysicsWorld.h"

void Collider::Describe(Settings& settings)
{
    settings("at", _at);
    settings("trigger", _trigger);
    settings("friction", _friction);
    settings("bounce", _bounce);
}

void Collider::OnSettings() { MarkChanged(); }

void Collider::OnCreate()
{
    static uint32_t created = 0;
    _serial = ++created;
}

void Collider::OnEnable() { PhysicsWorld::Instance().Add(*this); }
void Collider::OnDisable() { PhysicsWorld::Instance().Remove(*this); }

void Collider::SetTrigger(bool trigger)
{
    _trigger = trigger;
    // The sensor flag can change on a living fixture, so nothing is marked for rebuilding. There
    // may be several fixtures, or none yet.
    for (b2Fixture* fixture : _fixtures) {
        fixture->SetSensor(trigger);
    }
}

Maybe<Body> Collider::GetBody() const { return GetNode().GetAbove<Body>(); }

void Collider::MarkChanged()
{
    _version = 0;
    PhysicsWorld::Instance().MarkChanged();
}

// --- shapes

void Circle::Describe(Settings& settings)
{
    Collider::Describe(settings);
    settings("radius", _radius);
}

void Circle::SetRadius(float radius)
{
    _radius = radius;
    MarkChanged();
}

void Circle::Shape(std::vector<Vec2>& corners, float& radius) const
{
    // A single corner grown by the radius is a circle.
    corners = { _at };
    radius = _radius;
}

void BoxCollider::Describe(Settings& settings)
{
    Collider::Describe(settings);
    settings("size", _size);
}

void BoxCollider::SetSize(Vec2 size)
{
    _size = size;
    MarkChanged();
}

void BoxCollider::Shape(std::vector<Vec2>& corners, float&) const
{
    const Rect box = Rect::Around(_at, _size);
    // Counter-clockwise with y upwards; the radius stays as the caller set it.
    corners = { box.min, { box.max.x, box.min.y }, box.max, { box.min.x, box.max.y } };
}

void Outline::Describe(Settings& settings)
{
    Collider::Describe(settings);
    settings("points", _points);
}

void Outline::SetPoints(std::vector<Vec2> points)
{
    _points = std::move(points);
    MarkChanged();
}

void Outline::Shape(std::vector<Vec2>& corners, float&) const
{
    // The points are relative to `_at` and keep their direction, whichever it is.
    for (const Vec2 point : _points) {
        corners.push_back(_at + point);
    }
}
