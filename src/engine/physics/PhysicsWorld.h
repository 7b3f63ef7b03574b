#pragma once
// For this folder's sources only.

#include "engine/physics/Body.h"
#include "engine/physics/Box2D.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"

#include <array>
#include <memory>

/// What stands behind `Physics`: the components that take part and their Box2D world.
///
/// Changes are polled, not announced: `Update` compares each body's node with what the last step left there, which is
/// far cheaper than listening to nodes that move in every step. Box2D's objects are made there too, so nothing is made
/// of a tree that is still being put together.
class PhysicsWorld final : b2ContactListener, b2ContactFilter {
public:
    static PhysicsWorld& Instance();

    void Add(Body& body);
    void Remove(Body& body);
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Add(Joint& joint);
    void Remove(Joint& joint);
    void MarkChanged() { _changed = true; }

    void Step(float seconds);
    /// Moves the nodes to a part of the last step's way, until the next call; the bodies stay at its end. 1 puts the
    /// nodes back exactly. What others have moved stays where they put it.
    void Show(float share);
    /// Takes over what has changed since the last step.
    void Update();
    void Follow(Body& body);
    void Rebuild();
    /// Moves the node to where the body is.
    static void PlaceNode(Body& body, float share = 1);
    static void ApplyMass(Body& body);
    static void Let(Joint& joint); // go

    const b2World* Box2D() const { return _world.get(); }
    /// In creation order. `Update` first, unless a step has just ended.
    std::vector<b2Fixture*> FixturesIn(const b2AABB& box, uint32_t layers = UINT32_MAX) const;
    static Collider& ColliderOf(const b2Fixture& fixture);
    /// The middle of the gap or overlap of two shapes.
    static b2Vec2 Between(const b2Shape& a, const b2Transform& placeA, const b2Shape& b, const b2Transform& placeB);
    Vec2 Gravity() const { return _gravity; }
    void SetGravity(Vec2 gravity);
    void SetIterations(Physics::Iterations iterations) { _iterations = iterations; }
    bool LayersMeet(int a, int b) const { return _meets[static_cast<size_t>(a)] >> b & 1; }
    void SetLayersMeet(int a, int b, bool meet);
    void Ignore(const Collider& a, const Collider& b, bool ignore);

private:
    using Pair = std::pair<uint32_t, uint32_t>; // serials, the lower first

    struct Event {
        Pair order;
        Contact contact;
        bool trigger = false;
    };

    PhysicsWorld();
    ~PhysicsWorld() override = default;

    template <class T> void Insert(std::vector<T*>& list, T& component);
    void FindBodies();
    void SeeParent(Body& body);
    void Follow(Collider& collider);
    void Make();
    void MakeBody(Body& body);
    void MakeFixtures(Collider& collider);
    void MakeJoint(Joint& joint);
    void DropBody(Body& body);
    void DropFixtures(Collider& collider);
    void DropWorldWhenEmpty();
    void TakeBack();
    void PlaceNodes();

    bool MayTouch(const Collider& a, const Collider& b) const;
    bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;
    void BeginContact(b2Contact* contact) override;
    void Report(b2Fixture* a, b2Fixture* b, Event event);
    void SweepBullets();
    void Sweep(b2Fixture* fixture, const b2Sweep& way);
    void HandOut();
    static void Tell(const Contact& contact, bool trigger);

    std::unique_ptr<b2World> _world;
    b2Body* _ground = nullptr; // holds the colliders without a body
    std::vector<Body*> _bodies; // these three in creation order
    std::vector<Collider*> _colliders;
    std::vector<Joint*> _joints;
    std::vector<Body*> _nested; // bodies below others, the uppermost first
    bool _changed = false;
    bool _bodiesChanged = false;
    uint32_t _treeVersion = 0;
    uint32_t _version = 0;
    struct Shown {
        Ref<Body> body;
        Body::Seen whole; // what is to come back
        Vec2 position;
        float angle = 0;
    };
    std::vector<Shown> _shown; // on their way, the uppermost first

    Physics::Iterations _iterations;
    Vec2 _gravity { 0, -4.5f };
    std::array<uint32_t, 32> _meets;
    std::vector<std::pair<Ref<const Collider>, Ref<const Collider>>> _ignored;
    std::vector<Event> _events;
    std::vector<Pair> _known; // pairs whose touch was reported before Box2D notices it
};
