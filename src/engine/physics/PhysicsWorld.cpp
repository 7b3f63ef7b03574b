/*
 * Keeps the Box2D world in line with the node tree and runs its steps. Update assigns colliders to
 * bodies, compares nodes with what was last seen of them, and calls Make only when something
 * differs. A step updates, lets Box2D solve, sweeps bullets, writes the results back to the nodes
 * and hands out events last. A body's _seen holds the pose last taken from or written to its node,
 * so a difference means that others moved it; Show builds on this when it places nodes between two
 * steps.
 */
#include "engine/physics/PhysicsWorld.h"

#include "engine/object/Layers.h"
#include "engine/object/World.h"

#include <algorithm>

namespace {

constexpr Affine kIdentity;

bool Same(const Affine& a, const Affine& b)
{
    return a.a == b.a && a.b == b.b && a.c == b.c && a.d == b.d && a.tx == b.tx && a.ty == b.ty;
}

/// The same but for rounding.
bool SameStretch(const Affine& a, const Affine& b)
{
    const float size = std::abs(a.a) + std::abs(a.b) + std::abs(a.c) + std::abs(a.d);
    // The stretch is worked out anew through sines and cosines whenever a node is moved, so its
    // last digits vary. An exact comparison would make all fixtures again for a mere turn. The
    // allowance grows with the size: entries that sum to 2 may differ by 2e-5.
    const float difference = std::abs(a.a - b.a) + std::abs(a.b - b.b) + std::abs(a.c - b.c) + std::abs(a.d - b.d);
    return difference <= size * 1e-5f;
}

// The angle is in degrees; side is -1 when an odd number of mirrorings lies on the way up,
// otherwise 1.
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
    // A node's own mirroring doesn't affect its own angle, only those below it. Under a mirrored
    // parent turned by 30, a child with angle 10 stands at 30 - 10 = 20.
    return { above.angle + above.side * node.Angle(), mirrors ? -above.side : above.side };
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
    // Sorted by serial, so a component that is enabled late or again returns to its place by
    // creation, and the order of enabling doesn't influence the simulation.
    const auto later = std::upper_bound(
        list.begin(), list.end(), &component, [](const T* a, const T* b) { return a->_serial < b->_serial; });
    list.insert(later, &component);
    _changed = true;
}

void PhysicsWorld::Add(Body& body)
{
    Insert(_bodies, body);
    // The new body may now be the nearest one above colliders that had another or none.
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
        // No component points into the world any more, because each removal dropped its fixtures,
        // body and joints first. Only _ground is left to clear.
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
    // Place and angle are kept in _motion after each step, but speeds only here. MakeBody starts
    // the next Box2D body with them.
    const b2Vec2 velocity = body._body->GetLinearVelocity();
    body._motion.velocity = { velocity.x, velocity.y };
    body._motion.spin = body._body->GetAngularVelocity();
    for (b2JointEdge* edge = body._body->GetJointList(); edge;) {
        Joint& joint = *reinterpret_cast<Joint*>(edge->joint->GetUserData().pointer);
        // Step on before letting go: destroying the joint frees the edge too.
        edge = edge->next;
        Let(joint);
    }
    for (b2Fixture* fixture = body._body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
        Collider& collider = ColliderOf(*fixture);
        // Only forgotten, not destroyed one by one, since DestroyBody takes the fixtures with it.
        // Version 0 has them made again.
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
        // The mass is spread over the fixtures, so centre and inertia must be worked out anew
        // without these.
        collider._body->_massChanged = true;
        _changed = true;
    }
    collider._fixtures.clear();
    collider._version = 0;
}

void PhysicsWorld::Let(Joint& joint)
{
    if (joint._joint) {
        // The world is reached through the joint because this function is static.
        joint._joint->GetBodyA()->GetWorld()->DestroyJoint(joint._joint);
        joint._joint = nullptr;
    }
    joint._versions[0] = joint._versions[1] = 0;
}

// --- taking changes over

void PhysicsWorld::Update()
{
    const uint32_t treeVersion = World::Instance().TreeVersion();
    // Finding the body above each collider walks up the tree, so it is done only when the tree or
    // the set of bodies has changed.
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
            // Must come before the new assignment, because it marks the mass of the body that
            // loses the fixtures.
            DropFixtures(*collider);
            collider->_body = body.Get();
            _changed = true;
        }
    }
    _nested.clear();
    for (Body* body : _bodies) {
        body->_nesting = 0;
        for (Maybe<Node> node = body->GetNode().Parent(); node; node = node->Parent()) {
            // Counts the bodies above: in a chain of three they get 0, 1 and 2. Sorting by this
            // puts each body after those it hangs on.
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
    // Kept because PlaceNode needs it whenever it turns a world position into a local one.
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
    const bool moved = !sameParent || node.Position() != seen.position || node.Angle() != seen.angle;
    // The usual case: the node is still where the last step put it.
    if (!moved && node.Scale() == seen.scale) {
        return;
    }
    if (!sameParent) {
        SeeParent(body);
    }
    const Vec2 position = seen.parent * node.Position() * kToPhysics;
    const float degrees = seen.parentTurn + seen.side * node.Angle();
    // A single NaN or infinity spoils the sum, so one test covers all values before they reach
    // Box2D.
    if (!std::isfinite(position.x + position.y + degrees + node.Scale().x + node.Scale().y)) {
        return; // stays where it was
    }
    seen.position = node.Position();
    seen.angle = node.Angle();
    seen.scale = node.Scale();
    // A change of scale alone leaves the body where it is; only its shapes are made again.
    if (moved) {
        body.Put(position, degrees * kRadians);
    }
    // The node's world matrix with its turn taken out again. A root node with angle 30 and scale 2
    // leaves just the scale of 2. The shift is cleared below, as the body's position holds it.
    Affine stretch
        = Affine::Of({}, { 1, 1 }, -degrees) * seen.parent * Affine::Of(node.Position(), node.Scale(), node.Angle());
    stretch.tx = stretch.ty = 0;
    if (!SameStretch(stretch, body._stretch)) {
        body._stretch = stretch;
        // The body itself stays; the new number only makes its fixtures and joints stale.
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
            // Has Box2D ask again whether existing contacts may touch.
            fixture->Refilter();
        }
    }
    const Body* body = collider._body.Get();
    if (body && &body->GetNode() == &node) {
        return;
    }
    Affine place;
    if (body) {
        // Collects the transforms up to the body's node but without it, since that one is in the
        // body's stretch. A node at (1, 0) below one at (5, 0) with scale 2 lies at (7, 0).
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

// --- steps

void PhysicsWorld::Step(float seconds)
{
    Update();
    if (!_world) {
        return;
    }
    _world->Step(seconds, _iterations.velocity, _iterations.position);
    // These pairs come from a rebuild and serve the one step after it.
    _known.clear();
    SweepBullets();
    // Overwrites the places where the step began. Events go out after this, when the nodes already
    // stand at the new places.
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
        const Body::Motion before = body->_motion;
        body->_motion.position = { position.x, position.y };
        body->_motion.angle = body->_body->GetAngle();
        // The step's movement is kept so that Show can go back part of it.
        body->_motion.way = body->_motion.position - before.position;
        body->_motion.turn = body->_motion.angle - before.angle;
    }
    PlaceNodes();
}

void PhysicsWorld::Show(float share)
{
    for (const Shown& shown : _shown) {
        Node* node = shown.body ? &shown.body->GetNode() : nullptr;
        // Puts the exact pose back, as computing it again would round differently. A node that is
        // no longer where the last call left it was moved by others and is left alone.
        if (node && node->Position() == shown.position && node->Angle() == shown.angle) {
            shown.body->_seen = shown.whole;
            node->SetPose(shown.whole.position, shown.whole.angle);
        }
    }
    _shown.clear();
    if (share >= 1) {
        return;
    }
    const auto add = [this](Body& body) {
        const Node& node = body.GetNode();
        const Body::Seen& seen = body._seen;
        const Maybe<Node> parent = node.Parent();
        // Only nodes that still stand where physics put them glide; otherwise a move by others
        // would be overwritten.
        if (body._type != Body::Type::Static && seen.known && node.Position() == seen.position
            && node.Angle() == seen.angle && Same(parent ? parent->Matrix() : kIdentity, seen.parent)) {
            _shown.push_back({ body, seen });
        }
    };
    // All are recorded before any is moved. Moving a parent at once would change its matrix, and
    // the bodies below would fail the comparison above.
    for (Body* body : _bodies) {
        if (body->_nesting == 0) {
            add(*body);
        }
    }
    for (Body* body : _nested) {
        add(*body);
    }
    for (Shown& shown : _shown) {
        if (shown.body->_nesting > 0) {
            SeeParent(*shown.body); // which has just moved
        }
        PlaceNode(*shown.body, share);
        // Lets the next call tell whether others have moved the node meanwhile.
        shown.position = shown.body->_seen.position;
        shown.angle = shown.body->_seen.angle;
    }
}

void PhysicsWorld::PlaceNodes()
{
    for (Body* body : _bodies) {
        if (body->_nesting == 0 && body->_type != Body::Type::Static) {
            PlaceNode(*body);
        }
    }
    // Static bodies are included here: when the node above has moved, theirs needs a new local
    // pose to stay in place in the world.
    for (Body* body : _nested) {
        SeeParent(*body); // which has just moved
        PlaceNode(*body);
    }
}

void PhysicsWorld::PlaceNode(Body& body, float share)
{
    Body::Seen& seen = body._seen;
    // With a share of 0.25, a body that went from 0 to 4 is shown at 4 - 4 * 0.75 = 1.
    const Vec2 position = body._motion.position - body._motion.way * (1 - share);
    const float angle = body._motion.angle - body._motion.turn * (1 - share);
    seen.position = seen.parentInverse * (position / kToPhysics);
    // Undoes the sum in Follow; side is 1 or -1 and so its own inverse. A world angle of 20 below
    // a mirrored parent turned by 30 gives -(20 - 30) = 10. The parent's values in _seen must be
    // up to date.
    seen.angle = seen.side * (angle * kDegrees - seen.parentTurn);
    body.GetNode().SetPose(seen.position, seen.angle);
}

void PhysicsWorld::Rebuild()
{
    Update();
    if (!_world) {
        return;
    }
    // Remembers which pairs touch now, because the new world finds all its contacts afresh.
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
    // What is left are the fixtures on the ground, which belong to no body.
    for (Collider* collider : _colliders) {
        DropFixtures(*collider);
    }
    _world.reset();
    // Called directly, since dropping bodies doesn't set _changed. It also replaces _ground, which
    // pointed into the old world.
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
    // A box with NaN or infinite corners finds nothing. Box2D compares enlarged boxes, so the
    // results are only candidates and need an exact test.
    if (_world && box.IsValid()) {
        _world->QueryAABB(&found, box);
    }
    std::erase_if(
        found.fixtures, [=](b2Fixture* f) { return !(Layers::Mask(ColliderOf(*f).GetNode().Layer()) & layers); });
    // The order in which Box2D's tree reports depends on its history. Sorting by serial gives
    // equal worlds equal answers and keeps the pieces of one collider together.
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
    input.useRadii = false; // Box2D forgets them when the shapes overlap
    b2SimplexCache cache {};
    b2DistanceOutput output;
    b2Distance(&output, &cache, &input);
    b2Vec2 across = output.pointB - output.pointA;
    across.Normalize();
    // The points lie on the cores without their radii. With cores at 0 and 10 and radii 3 and 1,
    // the surfaces are at 3 and 9; their middle is 5 + (3 - 1) / 2 = 6. Where the cores overlap,
    // the direction is zero and nothing is shifted.
    const float shift = (input.proxyA.m_radius - input.proxyB.m_radius) / 2;
    return 0.5f * (output.pointA + output.pointB) + shift * across;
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
    // Set both ways, so that the answer doesn't depend on the order of the layers. Layer numbers
    // must be from 0 to 31.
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
    // Also clears out pairs whose colliders are gone. The same pair goes in either order, so it is
    // never listed twice.
    std::erase_if(_ignored, [&](const auto& pair) {
        return !pair.first || !pair.second || (pair.first == &a && pair.second == &b)
            || (pair.first == &b && pair.second == &a);
    });
    if (ignore) {
        _ignored.emplace_back(&a, &b);
    }
    // One side is enough, since a contact between the two belongs to fixtures of both.
    for (b2Fixture* fixture : a._fixtures) {
        fixture->Refilter();
    }
}
