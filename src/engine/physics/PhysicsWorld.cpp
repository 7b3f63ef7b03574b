#include "engine/physics/PhysicsWorld.h"

#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "engine/physics/ConvexPieces.h"

#include <algorithm>
#include <numeric>

namespace {

constexpr int kVelocityIterations = 12;
constexpr int kPositionIterations = 8;
constexpr float kLeastMass = 0.01f; // Box2D takes 0 for 1
constexpr float kLeastThickness = 2 * b2_linearSlop;

constexpr Affine kIdentity;

bool Same(const Affine& a, const Affine& b)
{
    return a.a == b.a && a.b == b.b && a.c == b.c && a.d == b.d && a.tx == b.tx && a.ty == b.ty;
}

/// The same but for rounding.
bool SameStretch(const Affine& a, const Affine& b)
{
    const float size = std::abs(a.a) + std::abs(a.b) + std::abs(a.c) + std::abs(a.d);
    const float difference = std::abs(a.a - b.a) + std::abs(a.b - b.b) + std::abs(a.c - b.c) + std::abs(a.d - b.d);
    return difference <= size * 1e-5f;
}

struct Turn {
    float angle = 0;
    float side = 1;
};

/// How far a node is turned in the world, mirroring left out.
Turn TurnOf(const Node& node)
{
    const Maybe<Node> parent = node.Parent();
    const Turn above = parent ? TurnOf(*parent) : Turn();
    const bool mirrors = node.Scale().x * node.Scale().y < 0;
    return { above.angle + above.side * node.Angle(), mirrors ? -above.side : above.side };
}

/// A hull that Box2D accepts; it aborts on others.
bool HasArea(const std::vector<b2Vec2>& corners)
{
    float area = 0;
    float longest = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const b2Vec2 next = corners[(i + 1) % corners.size()] - corners[0];
        area += b2Cross(corners[i] - corners[0], next) / 2;
        longest = std::max(longest, next.Length());
    }
    return std::isfinite(area) && std::abs(area) > longest * kLeastThickness;
}

}

PhysicsWorld& PhysicsWorld::Instance()
{
    static PhysicsWorld world;
    return world;
}

PhysicsWorld::PhysicsWorld() { _meets.fill(UINT32_MAX); }

// --- who takes part

template <class T> void PhysicsWorld::Insert(std::vector<T*>& list, T& component)
{
    const auto later = std::upper_bound(
        list.begin(), list.end(), &component, [](const T* a, const T* b) { return a->_serial < b->_serial; });
    list.insert(later, &component);
    _changed = true;
}

void PhysicsWorld::Add(Body& body)
{
    Insert(_bodies, body);
    _bodiesChanged = true;
}

void PhysicsWorld::Add(Collider& collider)
{
    Insert(_colliders, collider);
    collider._version = 0;
    _bodiesChanged = true;
}

void PhysicsWorld::Add(Joint& joint) { Insert(_joints, joint); }

void PhysicsWorld::Remove(Body& body)
{
    DropBody(body);
    std::erase(_bodies, &body);
    std::erase(_nested, &body);
    _changed = _bodiesChanged = true;
    DropWorldWhenEmpty();
}

void PhysicsWorld::Remove(Collider& collider)
{
    DropFixtures(collider);
    std::erase(_colliders, &collider);
    DropWorldWhenEmpty();
}

void PhysicsWorld::Remove(Joint& joint)
{
    Let(joint);
    std::erase(_joints, &joint);
}

void PhysicsWorld::DropWorldWhenEmpty()
{
    // The next scene starts with a world that remembers nothing, so that it runs like the first.
    if (_bodies.empty() && _colliders.empty()) {
        _world.reset();
        _ground = nullptr;
        _known.clear();
    }
}

void PhysicsWorld::DropBody(Body& body)
{
    if (!body._body) {
        return;
    }
    const b2Vec2 velocity = body._body->GetLinearVelocity();
    body._motion.velocity = { velocity.x, velocity.y };
    body._motion.spin = body._body->GetAngularVelocity();
    for (b2JointEdge* edge = body._body->GetJointList(); edge;) {
        Joint& joint = *reinterpret_cast<Joint*>(edge->joint->GetUserData().pointer);
        edge = edge->next;
        Let(joint);
    }
    for (b2Fixture* fixture = body._body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        Collider& collider = ColliderOf(*fixture);
        collider._fixtures.clear();
        collider._version = 0;
    }
    _world->DestroyBody(body._body);
    body._body = nullptr;
}

void PhysicsWorld::DropFixtures(Collider& collider)
{
    for (b2Fixture* fixture : collider._fixtures) {
        fixture->GetBody()->DestroyFixture(fixture);
    }
    if (!collider._fixtures.empty() && collider._body) {
        collider._body->_massChanged = true;
        _changed = true;
    }
    collider._fixtures.clear();
    collider._version = 0;
}

void PhysicsWorld::Let(Joint& joint)
{
    if (joint._joint) {
        joint._joint->GetBodyA()->GetWorld()->DestroyJoint(joint._joint);
        joint._joint = nullptr;
    }
    joint._versions[0] = joint._versions[1] = 0;
}

// --- taking changes over

void PhysicsWorld::Update()
{
    const uint32_t treeVersion = World::Instance().TreeVersion();
    if (_bodiesChanged || treeVersion != _treeVersion) {
        _treeVersion = treeVersion;
        FindBodies();
    }
    for (Body* body : _bodies) {
        Follow(*body);
    }
    for (Collider* collider : _colliders) {
        Follow(*collider);
    }
    if (_changed) {
        Make();
    }
}

void PhysicsWorld::FindBodies()
{
    _bodiesChanged = false;
    for (Collider* collider : _colliders) {
        const Maybe<Body> body = collider->GetNode().GetAbove<Body>();
        if (collider->_body != body.Get()) {
            DropFixtures(*collider);
            collider->_body = body.Get();
            _changed = true;
        }
    }
    _nested.clear();
    for (Body* body : _bodies) {
        body->_nesting = 0;
        for (Maybe<Node> node = body->GetNode().Parent(); node; node = node->Parent()) {
            body->_nesting += node->Get<Body>() ? 1 : 0;
        }
        if (body->_nesting > 0) {
            _nested.push_back(body);
        }
    }
    std::stable_sort(
        _nested.begin(), _nested.end(), [](const Body* a, const Body* b) { return a->_nesting < b->_nesting; });
}

void PhysicsWorld::SeeParent(Body& body)
{
    const Maybe<Node> parent = body.GetNode().Parent();
    const Turn turn = parent ? TurnOf(*parent) : Turn();
    Body::Seen& seen = body._seen;
    seen.known = true;
    seen.parent = parent ? parent->Matrix() : kIdentity;
    seen.parentInverse = seen.parent.Inverse();
    seen.parentTurn = turn.angle;
    seen.side = turn.side;
}

void PhysicsWorld::Follow(Body& body)
{
    const Node& node = body.GetNode();
    const Maybe<Node> parent = node.Parent();
    Body::Seen& seen = body._seen;
    const bool sameParent = seen.known && Same(parent ? parent->Matrix() : kIdentity, seen.parent);
    if (sameParent && node.Position() == seen.position && node.Angle() == seen.angle && node.Scale() == seen.scale) {
        return;
    }
    if (!sameParent) {
        SeeParent(body);
    }
    const Vec2 position = seen.parent * node.Position() * kToPhysics;
    const float degrees = seen.parentTurn + seen.side * node.Angle();
    if (!std::isfinite(position.x + position.y + degrees + node.Scale().x + node.Scale().y)) {
        return; // stays where it was
    }
    seen.position = node.Position();
    seen.angle = node.Angle();
    seen.scale = node.Scale();
    body._motion.position = position;
    body._motion.angle = degrees * kRadians;
    if (body._body) {
        body._body->SetTransform({ position.x, position.y }, body._motion.angle);
    }
    Affine stretch
        = Affine::Of({}, { 1, 1 }, -degrees) * seen.parent * Affine::Of(node.Position(), node.Scale(), node.Angle());
    stretch.tx = stretch.ty = 0;
    if (!SameStretch(stretch, body._stretch)) {
        body._stretch = stretch;
        body._version = ++_version;
        _changed = true;
    }
}

void PhysicsWorld::Follow(Collider& collider)
{
    const Node& node = collider.GetNode();
    if (node.Layer() != collider._seenLayer) {
        collider._seenLayer = node.Layer();
        for (b2Fixture* fixture : collider._fixtures) {
            fixture->Refilter();
        }
    }
    const Body* body = collider._body.Get();
    if (body && &body->GetNode() == &node) {
        return;
    }
    Affine place;
    if (body) {
        for (const Node* above = &node; above != &body->GetNode(); above = above->Parent().Get()) {
            place = Affine::Of(above->Position(), above->Scale(), above->Angle()) * place;
        }
    } else {
        place = node.Matrix();
    }
    if (!Same(place, collider._place)) {
        collider._place = place;
        collider._version = 0;
        _changed = true;
    }
}

// --- making Box2D's objects

void PhysicsWorld::Make()
{
    _changed = false;
    if (!_world) {
        if (_bodies.empty() && _colliders.empty()) {
            return;
        }
        _world = std::make_unique<b2World>(ToPhysics(_gravity));
        _world->SetAllowSleeping(false);
        _world->SetContactListener(this);
        _world->SetContactFilter(this);
        b2BodyDef ground;
        _ground = _world->CreateBody(&ground);
    }
    for (Body* body : _bodies) {
        if (!body->_body) {
            MakeBody(*body);
        }
    }
    for (Collider* collider : _colliders) {
        const uint32_t wanted = collider->_body ? collider->_body->_version : 1;
        if (collider->_version != wanted) {
            DropFixtures(*collider);
            MakeFixtures(*collider);
            collider->_version = wanted;
        }
    }
    for (Body* body : _bodies) {
        if (body->_massChanged) {
            ApplyMass(*body);
        }
    }
    for (Joint* joint : _joints) {
        MakeJoint(*joint);
    }
    _changed = false;
}

void PhysicsWorld::MakeBody(Body& body)
{
    b2BodyDef definition;
    definition.type = static_cast<b2BodyType>(body._type);
    definition.position = { body._motion.position.x, body._motion.position.y };
    definition.angle = body._motion.angle;
    definition.linearVelocity = { body._motion.velocity.x, body._motion.velocity.y };
    definition.angularVelocity = body._motion.spin;
    definition.linearDamping = body._damping;
    definition.angularDamping = body._spinDamping;
    definition.gravityScale = body._gravityScale;
    definition.bullet = body._bullet;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&body);
    body._body = _world->CreateBody(&definition);
    body._version = ++_version;
    body._massChanged = true;
}

void PhysicsWorld::MakeFixtures(Collider& collider)
{
    Body* owner = collider._body.Get();
    b2Body* body = owner ? owner->_body : _ground;
    if (!body) {
        return;
    }
    std::vector<Vec2> corners;
    float radius = 0;
    collider.Shape(corners, radius);
    const Affine frame = owner ? owner->_stretch * collider._place : collider._place;
    const Vec2 scale = frame.Scale();
    radius *= std::max(std::abs(scale.x), std::abs(scale.y)) * kToPhysics;

    b2FixtureDef definition;
    definition.friction = collider._friction;
    definition.restitution = collider._bounce;
    definition.isSensor = collider._trigger;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
    const auto add = [&](const b2Shape& shape) {
        definition.shape = &shape;
        collider._fixtures.push_back(body->CreateFixture(&definition));
    };
    if (corners.size() == 1) {
        b2CircleShape circle;
        circle.m_p = ToPhysics(frame * corners[0]);
        circle.m_radius = radius;
        if (std::isfinite(radius + circle.m_p.x + circle.m_p.y) && radius > b2_linearSlop) {
            add(circle);
        }
    }
    for (const std::vector<Vec2>& piece : ConvexPieces(std::move(corners), b2_maxPolygonVertices)) {
        std::vector<b2Vec2> points(piece.size());
        std::transform(piece.begin(), piece.end(), points.begin(), [&](Vec2 p) { return ToPhysics(frame * p); });
        if (HasArea(points)) {
            b2PolygonShape polygon;
            polygon.Set(points.data(), static_cast<int>(points.size()));
            add(polygon);
        }
    }
    if (owner) {
        owner->_massChanged = true;
    }
}

void PhysicsWorld::ApplyMass(Body& body)
{
    body._massChanged = false;
    if (!body._body || body._type != Body::Type::Dynamic) {
        return;
    }
    // What the shapes would have at density 1, then all of it at the wanted mass.
    b2MassData all { 0, b2Vec2_zero, 0 };
    for (const b2Fixture* fixture = body._body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        b2MassData one;
        fixture->GetShape()->ComputeMass(&one, 1);
        all.mass += one.mass;
        all.center += one.mass * one.center;
        all.I += one.I;
    }
    b2MassData wanted { std::max(body._mass, kLeastMass), b2Vec2_zero, 0 };
    float inertia = 0;
    if (all.mass > 0) {
        wanted.center = (1 / all.mass) * all.center;
        inertia = wanted.mass * (all.I / all.mass - wanted.center.LengthSquared());
    }
    if (body._gyration > 0) {
        const Vec2 unit = body._seen.parent.Scale();
        const float radius = body._gyration * std::abs(unit.x) * kToPhysics;
        inertia = wanted.mass * radius * radius;
    }
    wanted.I = inertia > 0 ? inertia + wanted.mass * wanted.center.LengthSquared() : 0;
    const b2Vec2 velocity = body._body->GetLinearVelocity(); // Box2D changes it when the centre moves
    body._body->SetMassData(&wanted);
    body._body->SetLinearVelocity(velocity);
}

void PhysicsWorld::MakeJoint(Joint& joint)
{
    Body* const own = joint.GetNode().Get<Body>().Get();
    Body* const other = joint._to.Get();
    if (!own || !other || own == other || !own->_body || !other->_body) {
        Let(joint);
        return;
    }
    if (joint._joint && joint._versions[0] == own->_version && joint._versions[1] == other->_version) {
        return;
    }
    Let(joint);
    if (!joint._settled) {
        joint._settled = true;
        joint._otherAnchor = other->GetNode().ToLocal(joint.GetNode().ToWorld(joint._anchor));
        joint._turn = own->_seen.side * (other->_motion.angle - own->_motion.angle);
    }
    const auto join = [&](auto definition) {
        definition.bodyA = own->_body;
        definition.bodyB = other->_body;
        definition.localAnchorA = ToPhysics(own->_stretch * joint._anchor);
        definition.localAnchorB = ToPhysics(other->_stretch * joint._otherAnchor);
        definition.referenceAngle = own->_seen.side * joint._turn;
        definition.userData.pointer = reinterpret_cast<uintptr_t>(&joint);
        joint._joint = _world->CreateJoint(&definition);
    };
    if (joint.Turns()) {
        join(b2RevoluteJointDef());
    } else {
        join(b2WeldJointDef());
    }
    joint._versions[0] = own->_version;
    joint._versions[1] = other->_version;
}

// --- steps

void PhysicsWorld::Step(float seconds)
{
    Update();
    if (!_world) {
        return;
    }
    _world->Step(seconds, kVelocityIterations, kPositionIterations);
    _known.clear();
    SweepBullets();
    TakeBack();
    HandOut();
}

void PhysicsWorld::TakeBack()
{
    for (Body* body : _bodies) {
        if (body->_type == Body::Type::Static) {
            continue;
        }
        const b2Vec2& position = body->_body->GetPosition();
        body->_motion.position = { position.x, position.y };
        body->_motion.angle = body->_body->GetAngle();
        if (body->_nesting == 0) {
            PlaceNode(*body);
        }
    }
    for (Body* body : _nested) {
        SeeParent(*body); // which has just moved
        PlaceNode(*body);
    }
}

void PhysicsWorld::PlaceNode(Body& body)
{
    Body::Seen& seen = body._seen;
    seen.position = seen.parentInverse * (body._motion.position / kToPhysics);
    seen.angle = seen.side * (body._motion.angle * kDegrees - seen.parentTurn);
    body.GetNode().SetPose(seen.position, seen.angle);
}

void PhysicsWorld::Rebuild()
{
    Update();
    if (!_world) {
        return;
    }
    for (b2Contact* contact = _world->GetContactList(); contact; contact = contact->GetNext()) {
        if (contact->IsTouching()) {
            const Collider& a = ColliderOf(*contact->GetFixtureA());
            const Collider& b = ColliderOf(*contact->GetFixtureB());
            _known.push_back(std::minmax(a._serial, b._serial));
        }
    }
    for (Body* body : _bodies) {
        DropBody(*body);
    }
    for (Collider* collider : _colliders) {
        DropFixtures(*collider);
    }
    _world.reset();
    Make();
}

// --- queries

Collider& PhysicsWorld::ColliderOf(const b2Fixture& fixture)
{
    return *reinterpret_cast<Collider*>(const_cast<b2Fixture&>(fixture).GetUserData().pointer);
}

std::vector<b2Fixture*> PhysicsWorld::FixturesIn(const b2AABB& box, uint32_t layers) const
{
    struct Found final : b2QueryCallback {
        bool ReportFixture(b2Fixture* fixture) override
        {
            fixtures.push_back(fixture);
            return true;
        }
        std::vector<b2Fixture*> fixtures;
    } found;
    if (_world && box.IsValid()) {
        _world->QueryAABB(&found, box);
    }
    std::erase_if(
        found.fixtures, [=](b2Fixture* f) { return !(Layers::Mask(ColliderOf(*f).GetNode().Layer()) & layers); });
    std::stable_sort(found.fixtures.begin(), found.fixtures.end(),
        [](b2Fixture* a, b2Fixture* b) { return ColliderOf(*a)._serial < ColliderOf(*b)._serial; });
    return std::move(found.fixtures);
}

b2Vec2 PhysicsWorld::Between(const b2Shape& a, const b2Transform& placeA, const b2Shape& b, const b2Transform& placeB)
{
    b2DistanceInput input;
    input.proxyA.Set(&a, 0);
    input.proxyB.Set(&b, 0);
    input.transformA = placeA;
    input.transformB = placeB;
    input.useRadii = true;
    b2SimplexCache cache {};
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    return 0.5f * (output.pointA + output.pointB);
}

// --- rules

void PhysicsWorld::SetGravity(Vec2 gravity)
{
    _gravity = gravity;
    if (_world) {
        _world->SetGravity(ToPhysics(gravity));
    }
}

void PhysicsWorld::SetLayersMeet(int a, int b, bool meet)
{
    const auto set = [&](int from, int to) {
        uint32_t& mask = _meets[static_cast<size_t>(from)];
        mask = meet ? mask | Layers::Mask(to) : mask & ~Layers::Mask(to);
    };
    set(a, b);
    set(b, a);
    for (const Collider* collider : _colliders) {
        for (b2Fixture* fixture : collider->_fixtures) {
            fixture->Refilter();
        }
    }
}

void PhysicsWorld::Ignore(const Collider& a, const Collider& b, bool ignore)
{
    std::erase_if(_ignored, [&](const auto& pair) {
        return !pair.first || !pair.second || (pair.first == &a && pair.second == &b)
            || (pair.first == &b && pair.second == &a);
    });
    if (ignore) {
        _ignored.emplace_back(&a, &b);
    }
    for (b2Fixture* fixture : a._fixtures) {
        fixture->Refilter();
    }
}
