/*
 * Offers physics to the rest of the engine: settings go on to the one PhysicsWorld, while circle
 * queries are worked out here on Box2D's fixtures. A query first brings the Box2D world up to
 * date, then gathers candidates by bounding box and layer, and finally tests each shape exactly.
 * Install hooks the steps and the gliding of nodes into the world's loop.
 */
#include "engine/physics/Physics.h"

#include "engine/object/World.h"
#include "engine/physics/PhysicsWorld.h"

#include <algorithm>

namespace {

PhysicsWorld& TheWorld() { return PhysicsWorld::Instance(); }

}

namespace Physics {

void Install()
{
    auto& table = ComponentTable::Instance();
    table.Add<Body>("Body");
    table.Add<Circle>("Circle");
    table.Add<BoxCollider>("BoxCollider");
    table.Add<Outline>("Outline");
    table.Add<Hinge>("Hinge");
    table.Add<Fixed>("Fixed");
    World::Instance().SetPhysics(Callback<float>([](float seconds) { TheWorld().Step(seconds); }),
        Callback<float>([](float share) { TheWorld().Show(share); }));
}

Vec2 Gravity() { return TheWorld().Gravity(); }
void SetGravity(Vec2 gravity) { TheWorld().SetGravity(gravity); }
void SetIterations(Iterations iterations) { TheWorld().SetIterations(iterations); }
bool LayersMeet(int a, int b) { return TheWorld().LayersMeet(a, b); }
void SetLayersMeet(int a, int b, bool meet) { TheWorld().SetLayersMeet(a, b, meet); }

void SetLayerMeetsOnly(std::string_view layer, std::initializer_list<std::string_view> others)
{
    const int number = Layers::Number(layer);
    // Clears the layer's own bit too, so it meets itself only when named among the others. Each
    // call changes both layers' masks.
    for (int other = 0; other < 32; ++other) {
        SetLayersMeet(number, other, false);
    }
    for (const std::string_view other : others) {
        SetLayersMeet(number, Layers::Number(other), true);
    }
}

void IgnoreCollision(const Collider& a, const Collider& b, bool ignore) { TheWorld().Ignore(a, b, ignore); }

std::vector<Ref<Collider>> OverlapCircle(Vec2 center, float radius, uint32_t layers)
{
    b2CircleShape circle;
    circle.m_radius = radius * kToPhysics;
    const b2Transform place(ToPhysics(center), b2Rot(0));
    b2AABB box;
    circle.ComputeAABB(&box, place, 0);
    TheWorld().Update();
    std::vector<Ref<Collider>> touched;
    for (const b2Fixture* fixture : TheWorld().FixturesIn(box, layers)) {
        Collider& collider = PhysicsWorld::ColliderOf(*fixture);
        // Fixtures come sorted by collider, so the pieces of one lie side by side and looking at
        // the last entry is enough.
        const bool known = !touched.empty() && touched.back() == &collider; // an outline in pieces counts once
        if (!known && b2TestOverlap(&circle, 0, fixture->GetShape(), 0, place, fixture->GetBody()->GetTransform())) {
            touched.push_back(collider);
        }
    }
    return touched;
}

std::vector<Hit> Cast(Vec2 from, Vec2 to, float radius, uint32_t layers)
{
    b2CircleShape circle;
    circle.m_radius = radius * kToPhysics;
    const b2Vec2 start = ToPhysics(from);
    const b2Vec2 end = ToPhysics(to);
    b2AABB box;
    const b2Vec2 margin { circle.m_radius, circle.m_radius };
    // The box covers the whole way: from (0, 0) to (10, 0) with radius 1 it reaches from (-1, -1)
    // to (11, 1).
    box.lowerBound = b2Min(start, end) - margin;
    box.upperBound = b2Max(start, end) + margin;
    TheWorld().Update();
    std::vector<Hit> hits;
    for (const b2Fixture* fixture : TheWorld().FixturesIn(box, layers)) {
        const b2Transform& place = fixture->GetBody()->GetTransform();
        const float angle = fixture->GetBody()->GetAngle();
        b2TOIInput input;
        input.proxyA.Set(&circle, 0);
        input.proxyB.Set(fixture->GetShape(), 0);
        input.sweepA = { b2Vec2_zero, start, end, 0, 0, 0 };
        // The fixture stands still: its sweep begins and ends at the same place and angle, so only
        // the circle moves.
        input.sweepB = { b2Vec2_zero, place.p, place.p, angle, angle, 0 };
        input.tMax = 1;
        b2TOIOutput output;
        b2TimeOfImpact(&output, &input);
        // Overlapped means that the circle already starts inside the shape; that counts as a hit
        // at 0. Other results are misses.
        if (output.state != b2TOIOutput::e_touching && output.state != b2TOIOutput::e_overlapped) {
            continue;
        }
        // Where the circle stands at the touch. With t = 0.25 on a way from 0 to 8 that is 2.
        const b2Transform there((1 - output.t) * start + output.t * end, b2Rot(0));
        const Vec2 point = FromPhysics(PhysicsWorld::Between(circle, there, *fixture->GetShape(), place));
        const Hit hit { PhysicsWorld::ColliderOf(*fixture), point, output.t };
        if (hits.empty() || !(hits.back().collider == hit.collider)) {
            hits.push_back(hit);
        } else if (hit.way < hits.back().way) {
            hits.back() = hit; // an outline in pieces counts once
        }
    }
    // Stable, so that hits at the same distance stay in creation order.
    std::stable_sort(hits.begin(), hits.end(), [](const Hit& a, const Hit& b) { return a.way < b.way; });
    return hits;
}

void Rebuild() { TheWorld().Rebuild(); }

}
