/*
 * Turns the components into Box2D objects in one pass: bodies first, then the fixtures that hang
 * on them, then masses, which are summed over the fixtures, and last the joints, which need both
 * bodies. Version numbers decide what is stale: a body gets a new one when it is made or its
 * stretch changes, and a collider or joint that carries another number is made again.
 */
#include "engine/physics/ConvexPieces.h"
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

// Makes Box2D's bodies, fixtures and joints of the components.

namespace {

constexpr float kLeastMass = 0.01f; // Box2D takes 0 for 1
constexpr float kLeastThickness = 2 * b2_linearSlop;

/// A hull that Box2D accepts; it aborts on others.
bool HasArea(const std::vector<b2Vec2>& corners)
{
    float area = 0;
    float longest = 0;
    for (size_t i = 0; i < corners.size(); ++i) {
        const b2Vec2 next = corners[(i + 1) % corners.size()] - corners[0];
        // Triangles fan out from the first corner, so a shape far from the origin doesn't lose its
        // area to rounding.
        area += b2Cross(corners[i] - corners[0], next) / 2;
        longest = std::max(longest, next.Length());
    }
    // A strip of length 2 and height h has area 2h and a longest distance of about 2, so h must
    // exceed the least thickness. No corners give 0 > 0 and fail; mirrored shapes have negative
    // area, hence the abs.
    return std::isfinite(area) && std::abs(area) > longest * kLeastThickness;
}

}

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
        // 0 marks a collider as stale, so one without a body aims at a fixed 1. If the body is at
        // version 7 and the collider at 5, its fixtures are made again.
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
    // Dropping fixtures above has set this again, but the pass has already dealt with it.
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
    // The new number makes this body's colliders and joints stale, and they are made later in the
    // same pass.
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
    // Box2D's body carries only place and angle. Scale, skew and mirroring must go into the
    // corners themselves.
    const Affine frame = owner ? owner->_stretch * collider._place : collider._place;
    const Vec2 scale = frame.Scale();
    // A circle stays round and follows the larger scale: with (2, -3) a radius of 1 counts as 3.
    radius *= std::max(std::abs(scale.x), std::abs(scale.y)) * kToPhysics;

    b2FixtureDef definition;
    definition.friction = collider._friction;
    definition.restitution = collider._bounce;
    definition.isSensor = collider._trigger;
    definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
    const auto add = [&](const b2Shape& shape) {
        definition.shape = &shape;
        // Box2D copies the shape, so the caller's local one may end after this.
        collider._fixtures.push_back(body->CreateFixture(&definition));
    };
    // A single corner stands for a circle; having no area, it yields no pieces below.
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
        // Box2D gives each inertia about the body's origin, so they can simply be added.
        all.I += one.I;
    }
    b2MassData wanted { std::max(body._mass, kLeastMass), b2Vec2_zero, 0 };
    float inertia = 0;
    if (all.mass > 0) {
        wanted.center = (1 / all.mass) * all.center;
        // Moves the inertia from the origin to the centre of mass. With a summed mass of 2 and
        // inertia of 6, a centre at distance 1 and a wanted mass of 10, this is 10 * (3 - 1) = 20.
        inertia = wanted.mass * (all.I / all.mass - wanted.center.LengthSquared());
    }
    if (body._gyration > 0) {
        const Vec2 unit = body._seen.parent.Scale();
        const float radius = body._gyration * std::abs(unit.x) * kToPhysics;
        inertia = wanted.mass * radius * radius;
    }
    // Box2D wants it about the origin again: 20 + 10 * 1 = 30 in the example above. With 0, torque
    // doesn't turn the body.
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
    // Let sets the versions to 0, which no made body has, so a joint let go never passes here.
    if (joint._joint && joint._versions[0] == own->_version && joint._versions[1] == other->_version) {
        return;
    }
    Let(joint);
    // Measured once per connection. Later remakes reuse these ends, so a changed scale or a
    // rebuild doesn't fix the drift of the moment into the joint.
    if (!joint._settled) {
        joint._settled = true;
        joint._otherAnchor = other->GetNode().ToLocal(joint.GetNode().ToWorld(joint._anchor));
        // Kept in radians as if nothing were mirrored: a difference of 0.5 under a mirrored parent
        // is stored as -0.5, and the side turns it back when the joint is made.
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
