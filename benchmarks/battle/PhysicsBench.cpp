/*
 * Sets the engine's physics step against Box2D's own for the same bodies, and times the drawing of
 * both formations. The fixture begins a new headless battle for each benchmark and lets it run a
 * little before the timing. Twin then rebuilds the battle's Box2D world without the engine around
 * it; both steps use the same step length, so their times can be compared directly.
 */
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Drawables.h"
#include "tests/battle/HeadlessBattle.h"

#include <benchmark/benchmark.h>

namespace {

constexpr float kStep = 0.01f;

/// Box2D alone with the bodies, shapes and joints of another world.
std::unique_ptr<b2World> Twin(const b2World& from)
{
    auto twin = std::make_unique<b2World>(from.GetGravity());
    // Otherwise bodies at rest could fall asleep, and the twin's later steps would cost next to
    // nothing.
    twin->SetAllowSleeping(false);
    std::map<const b2Body*, b2Body*> bodies;
    std::vector<const b2Body*> oldestFirst;
    for (const b2Body* body = from.GetBodyList(); body; body = body->GetNext()) {
        // Box2D puts each new body at the head of its list, so the walk meets the newest first.
        // Inserting at the front turns that round, and the twin creates its bodies in the original
        // order; the joints below are treated alike.
        oldestFirst.insert(oldestFirst.begin(), body);
    }
    for (const b2Body* body : oldestFirst) {
        b2BodyDef definition;
        definition.type = body->GetType();
        definition.position = body->GetPosition();
        definition.angle = body->GetAngle();
        definition.linearDamping = body->GetLinearDamping();
        definition.angularDamping = body->GetAngularDamping();
        b2Body* copy = bodies[body] = twin->CreateBody(&definition);
        for (const b2Fixture* fixture = body->GetFixtureList(); fixture; fixture = fixture->GetNext()) {
            b2FixtureDef shape;
            shape.shape = fixture->GetShape();
            shape.filter.groupIndex = -1; // nothing of a formation touches
            copy->CreateFixture(&shape);
        }
        // The shapes keep the default density of 0 and add no mass, so mass, centre and inertia
        // are taken over directly.
        b2MassData mass;
        body->GetMassData(&mass);
        copy->SetMassData(&mass);
    }
    std::vector<const b2Joint*> joints;
    for (const b2Joint* joint = from.GetJointList(); joint; joint = joint->GetNext()) {
        joints.insert(joints.begin(), joint);
    }
    for (const b2Joint* joint : joints) {
        const auto join = [&](auto definition) {
            definition.Initialize(bodies[const_cast<b2Joint*>(joint)->GetBodyA()],
                bodies[const_cast<b2Joint*>(joint)->GetBodyB()], joint->GetAnchorA());
            twin->CreateJoint(&definition);
        };
        // Whatever isn't a weld is rebuilt as a revolute joint, so a formation should hold only
        // these two kinds.
        joint->GetType() == e_weldJoint ? join(b2WeldJointDef()) : join(b2RevoluteJointDef());
    }
    return twin;
}

class TwoFormations : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        _battle.emplace().Begin(HeadlessBattle::Formation());
        _battle->Step(2);
    }
    void TearDown(benchmark::State&) override { _battle.reset(); }

private:
    // Empty outside SetUp and TearDown, because Google Benchmark creates the fixture object when
    // the benchmark is registered, long before a battle can be begun.
    std::optional<HeadlessBattle> _battle;
};

}

BENCHMARK_F(TwoFormations, PlainBox2D)(benchmark::State& state)
{
    const std::unique_ptr<b2World> twin = Twin(*PhysicsWorld::Instance().Box2D());
    for (auto _ : state) {
        twin->Step(kStep, 12, 8);
    }
}

/// Should stay below 1.2 times the plain step.
BENCHMARK_F(TwoFormations, PhysicsStep)(benchmark::State& state)
{
    for (auto _ : state) {
        PhysicsWorld::Instance().Step(kStep);
    }
}

/// Building the draw list of both formations; the device only counts.
BENCHMARK_F(TwoFormations, DrawList)(benchmark::State& state)
{
    for (auto _ : state) {
        Camera::DrawAll();
    }
}
