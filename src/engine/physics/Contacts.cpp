/*
 * Turns touches into events and tells the listeners of them later. BeginContact notes what Box2D
 * finds and SweepBullets what fast bodies passed through; both go through Report, which drops
 * known pairs and appends to `_events`. HandOut empties that list and calls Tell for each side
 * that may still hear. The sweep needs `_motion` to hold the pose before the step while Box2D
 * already has the one after it.
 */
#include "base/Log.h"
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

// Box2D aborts when anything is made, moved or removed while it steps. So its callbacks only take notes; the listeners
// hear of them after the step.

namespace {

constexpr auto ColliderOf = &PhysicsWorld::ColliderOf;

// Looks for a touching contact between the same two colliders, in either order, since one collider
// can have several fixtures. `except` leaves out the contact being reported; with null none is
// left out.
bool Touching(b2Body* body, const Collider& a, const Collider& b, const b2Contact* except)
{
    for (const b2ContactEdge* edge = body->GetContactList(); edge; edge = edge->next) {
        const Collider& one = ColliderOf(*edge->contact->GetFixtureA());
        const Collider& two = ColliderOf(*edge->contact->GetFixtureB());
        const bool same = (&one == &a && &two == &b) || (&one == &b && &two == &a);
        if (same && edge->contact != except && edge->contact->IsTouching()) {
            return true;
        }
    }
    return false;
}

// Changing sides swaps the colliders and turns both directions round; the points are in the world
// and stay.
Contact Seen(const Contact& contact, bool fromOther)
{
    Contact seen = contact;
    if (fromOther) {
        std::swap(seen.self, seen.other);
        seen.normal = -seen.normal;
        seen.relativeVelocity = -seen.relativeVelocity;
    }
    return seen;
}

}

bool PhysicsWorld::MayTouch(const Collider& a, const Collider& b) const
{
    if (!LayersMeet(a.GetNode().Layer(), b.GetNode().Layer())) {
        return false;
    }
    // An ignored pair counts in both orders, so the answer doesn't depend on which collider comes
    // first.
    return std::none_of(_ignored.begin(), _ignored.end(), [&](const auto& pair) {
        return (pair.first == &a && pair.second == &b) || (pair.first == &b && pair.second == &a);
    });
}

bool PhysicsWorld::ShouldCollide(b2Fixture* a, b2Fixture* b) { return MayTouch(ColliderOf(*a), ColliderOf(*b)); }

void PhysicsWorld::BeginContact(b2Contact* contact)
{
    b2Fixture* a = contact->GetFixtureA();
    b2Fixture* b = contact->GetFixtureB();
    // an outline in pieces touches once
    if (Touching(a->GetBody(), ColliderOf(*a), ColliderOf(*b), contact)) {
        return;
    }
    Event event;
    event.contact.pointCount = contact->GetManifold()->pointCount;
    b2WorldManifold manifold;
    contact->GetWorldManifold(&manifold);
    for (int i = 0; i < event.contact.pointCount; ++i) {
        event.contact.points[i] = FromPhysics(manifold.points[i]);
    }
    // Box2D's normal points from A to B, but Report wants it towards `a`.
    event.contact.normal = { -manifold.normal.x, -manifold.normal.y };
    // Box2D makes no manifold for sensors, so the place comes from the shapes themselves. The
    // count stays 0 to tell Report that the normal is missing too.
    if (event.contact.pointCount == 0) {
        event.contact.points[0] = FromPhysics(
            Between(*a->GetShape(), a->GetBody()->GetTransform(), *b->GetShape(), b->GetBody()->GetTransform()));
    }
    Report(a, b, event);
}

/// Completes an event whose normal points towards `a`.
void PhysicsWorld::Report(b2Fixture* a, b2Fixture* b, Event event)
{
    Collider& first = ColliderOf(*a);
    Collider& second = ColliderOf(*b);
    // The smaller serial comes first: 7 and 3 give (3, 7) whichever fixture is `a`. This pair
    // identifies the touch in `_known` and sorts it in HandOut.
    event.order = std::minmax(first._serial, second._serial);
    if (std::find(_known.begin(), _known.end(), event.order) != _known.end()) {
        return;
    }
    Contact& contact = event.contact;
    event.trigger = first.Trigger() || second.Trigger();
    contact.self = first;
    contact.other = second;
    const b2Vec2 point = { contact.points[0].x * kToPhysics, contact.points[0].y * kToPhysics };
    // Taken at the point of contact, so the spin of both bodies counts as well.
    contact.relativeVelocity = FromPhysics(
        a->GetBody()->GetLinearVelocityFromWorldPoint(point) - b->GetBody()->GetLinearVelocityFromWorldPoint(point));
    if (contact.pointCount == 0) {
        contact.pointCount = 1;
        // Without a manifold the normal is set against the movement: passing at (3, 0) gives (-1,
        // 0), back towards `a`.
        contact.normal = -contact.relativeVelocity.Normalized();
    }
    // The collider created first becomes `self`; with serials 7 and 3 the event is turned round.
    contact = Seen(contact, first._serial > second._serial);
    _events.push_back(event);
}

// --- bullets and triggers

void PhysicsWorld::SweepBullets()
{
    // Box2D stops fast bodies at what is solid, but lets triggers pass unseen.
    for (Body* body : _bodies) {
        if (!body->_bullet || body->_type != Body::Type::Dynamic) {
            continue;
        }
        const b2Vec2 center = body->_body->GetLocalCenter();
        const b2Transform start({ body->_motion.position.x, body->_motion.position.y }, b2Rot(body->_motion.angle));
        b2Sweep way {};
        // b2Sweep moves the centre of mass and turns about it, so both ends of the way are given
        // as centres and not as the body's origin.
        way.localCenter = center;
        way.c0 = b2Mul(start, center);
        way.c = body->_body->GetWorldCenter();
        way.a0 = body->_motion.angle;
        way.a = body->_body->GetAngle();
        for (b2Fixture* fixture = body->_body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            Sweep(fixture, way);
        }
    }
}

void PhysicsWorld::Sweep(b2Fixture* fixture, const b2Sweep& way)
{
    b2Transform start;
    way.GetTransform(&start, 0);
    b2AABB passed;
    b2AABB end;
    fixture->GetShape()->ComputeAABB(&passed, start, 0);
    fixture->GetShape()->ComputeAABB(&end, fixture->GetBody()->GetTransform(), 0);
    passed.Combine(end);

    // The box around both ends of the way only picks candidates; the time of impact decides.
    for (b2Fixture* other : FixturesIn(passed)) {
        const Collider& self = ColliderOf(*fixture);
        const Collider& target = ColliderOf(*other);
        // Two solid fixtures are left to Box2D. A pair that touches now has already had its
        // BeginContact.
        if ((!fixture->IsSensor() && !other->IsSensor()) || other->GetBody() == fixture->GetBody()
            || !MayTouch(self, target) || Touching(fixture->GetBody(), self, target, nullptr)) {
            continue;
        }
        b2TOIInput input;
        input.proxyA.Set(fixture->GetShape(), 0);
        input.proxyB.Set(other->GetShape(), 0);
        input.sweepA = way;
        const b2Transform& place = other->GetBody()->GetTransform();
        // The other body is taken as standing still where the step left it. With a local centre of
        // zero, its origin serves as the centre at both ends.
        input.sweepB = { b2Vec2_zero, place.p, place.p, other->GetBody()->GetAngle(), other->GetBody()->GetAngle(), 0 };
        input.tMax = 1;
        b2TOIOutput output;
        b2TimeOfImpact(&output, &input);
        // Shapes that overlap from the start or never meet end in other states and give no event.
        if (output.state != b2TOIOutput::e_touching) {
            continue;
        }
        b2Transform impact;
        // `t` is a part of the way: from x = 0 to 8, a `t` of 0.25 puts the impact at 2.
        way.GetTransform(&impact, output.t);
        Event event;
        event.contact.points[0] = FromPhysics(Between(*fixture->GetShape(), impact, *other->GetShape(), place));
        const size_t before = _events.size();
        Report(fixture, other, event);
        // Report adds nothing for a pair it already knows, and then back() would be another
        // event's.
        if (_events.size() > before) {
            _known.push_back(_events.back().order); // Box2D may notice it in the next step
        }
    }
}

// --- handing out

void PhysicsWorld::HandOut()
{
    // The list is emptied before any listener runs, so whatever is reported meanwhile waits for
    // the next call and can't disturb this loop.
    std::vector<Event> events = std::exchange(_events, {});
    // Stable, so events of the same pair stay in the order they were reported.
    std::stable_sort(events.begin(), events.end(), [](const Event& a, const Event& b) { return a.order < b.order; });
    for (const Event& event : events) {
        for (const bool fromOther : { false, true }) {
            const Contact contact = Seen(event.contact, fromOther);
            // A listener before this one may have changed everything.
            if (contact.self && contact.other && contact.self->Running() && contact.other->Running()
                && MayTouch(*contact.self, *contact.other)) {
                Tell(contact, event.trigger);
            }
        }
    }
}

void PhysicsWorld::Tell(const Contact& contact, bool trigger)
{
    // Collected before the first call, because a listener may add or remove components while the
    // others wait for their turn. The Ref tells whether the listener beside it still exists.
    std::vector<std::pair<Ref<Component>, ContactListener*>> listeners;
    const auto collect = [&](const Node& node) {
        for (const auto& component : node.Components()) {
            if (auto* listener = dynamic_cast<ContactListener*>(component.get())) {
                listeners.emplace_back(component.get(), listener);
            }
        }
    };
    const Node& node = contact.self->GetNode();
    collect(node);
    const Maybe<Body> body = contact.self->GetBody();
    // A body on the collider's own node has been collected already; its listeners would hear
    // twice.
    if (body && &body->GetNode() != &node) {
        collect(body->GetNode());
    }
    for (const auto& [component, listener] : listeners) {
        // Asked again before each call, since the previous listener may have destroyed or disabled
        // any of them.
        if (component && component->Running() && contact.self && contact.other) {
            Guarded(component->GetNode().Name(),
                [&, heard = listener] { trigger ? heard->OnTriggerEnter(contact) : heard->OnCollisionEnter(contact); });
        }
    }
}
