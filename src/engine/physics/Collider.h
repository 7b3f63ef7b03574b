#pragma once

#include "engine/object/Node.h"

class Body;
class b2Fixture;

/// A shape that touches others. It belongs to the nearest body at or above its node; without one it stands still.
/// It follows the scale of the tree, mirrored trees included.
class Collider : public Component {
public:
    /// Triggers report what they touch and stop nothing.
    bool Trigger() const { return _trigger; }
    void SetTrigger(bool trigger);
    Maybe<Body> GetBody() const;
    Vec2 At() const { return _at; } // its centre in its node's space

    void Describe(Settings& settings) override;
    void OnSettings() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

protected:
    friend class PhysicsWorld;

    /// Adds its corners, or only its centre when it is round; `radius` grows it all round. In its node's units.
    virtual void Shape(std::vector<Vec2>& corners, float& radius) const = 0;
    void MarkChanged();

    Vec2 _at;

private:
    bool _trigger = false;
    float _friction = 0.4f;
    float _bounce = 0.2f;

    uint32_t _serial = 0; // order of creation
    uint32_t _version = 0; // of the body for which the fixtures were made; 0: they must be made again
    int _seenLayer = 0;
    Ref<Body> _body;
    Affine _place; // seen from its body, or in the world
    std::vector<b2Fixture*> _fixtures;
};

class Circle : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius);
    void Describe(Settings& settings) override;

protected:
    void Shape(std::vector<Vec2>& corners, float& radius) const override;

private:
    float _radius = 0.5f;
};

class BoxCollider : public Collider {
public:
    Vec2 Size() const { return _size; }
    void SetSize(Vec2 size);
    void Describe(Settings& settings) override;

protected:
    void Shape(std::vector<Vec2>& corners, float& radius) const override;

private:
    Vec2 _size { 1, 1 };
};

/// A polygon of any number of points, in either direction, without crossings.
class Outline : public Collider {
public:
    const std::vector<Vec2>& Points() const { return _points; }
    void SetPoints(std::vector<Vec2> points);
    void Describe(Settings& settings) override;

protected:
    void Shape(std::vector<Vec2>& corners, float& radius) const override;

private:
    std::vector<Vec2> _points;
};

/// Two colliders that began to touch, seen from the first.
struct Contact {
    Ref<Collider> self;
    Ref<Collider> other;
    Vec2 points[2];
    int pointCount = 0; // 1 or 2
    Vec2 normal; // from the other one towards this
    Vec2 relativeVelocity; // of this one as seen from the other, before the impact
};

/// For components that hear of contacts: those of the colliders on their node and, beside a body, of all its colliders.
/// Contacts come after the step, in the creation order of the colliders. Both sides hear of them; everything may be
/// changed or destroyed meanwhile.
class ContactListener {
public:
    virtual void OnCollisionEnter(const Contact&) { }
    virtual void OnTriggerEnter(const Contact&) { }

protected:
    ~ContactListener() = default;
};
