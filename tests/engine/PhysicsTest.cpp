/*
 * Runs small physics scenes step by step and compares speeds, places and contacts with values
 * worked out by hand. Make() builds nodes from XML, Steps() runs frames that are one fixed step
 * long at normal speed, and components added to the nodes take notes: Feeler of contacts, Watcher
 * of positions. Nodes and bodies move each other, so several tests change one side and read the
 * other. Gravity and the world are shared between tests, which is why TearDown puts both back.
 */
#include "engine/physics/Physics.h"
#include "engine/object/Clock.h"
#include "engine/object/Template.h"
#include "engine/object/World.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"

#include <gtest/gtest.h>

namespace {

/// Notes what it touches and may do something about it.
class Feeler : public Component, public ContactListener {
public:
    std::function<void(const Contact&)> act;
    std::vector<Contact> collisions;
    std::vector<Contact> triggers;

    void OnCollisionEnter(const Contact& contact) override { Take(collisions, contact); }
    void OnTriggerEnter(const Contact& contact) override { Take(triggers, contact); }

private:
    // Notes the contact before acting on it, since act may throw or destroy nodes and the test
    // still wants the record.
    void Take(std::vector<Contact>& list, const Contact& contact)
    {
        list.push_back(contact);
        if (act) {
            act(contact);
        }
    }
};

/// Notes where nodes are for the rules and for the picture.
class Watcher : public Component {
public:
    Ref<Node> other;
    std::vector<Vec2> known, drawn, drawnOther;

    // Here a node stands where the last whole step left it; by OnLateFrame it has been moved to
    // where it is drawn, which may be between two steps.
    void OnFrame() override { known.push_back(GetNode().WorldPosition()); }
    void OnLateFrame() override
    {
        drawn.push_back(GetNode().WorldPosition());
        drawnOther.push_back(other->WorldPosition());
    }
};

class PhysicsTest : public testing::Test {
protected:
    void SetUp() override { Physics::Install(); }
    void TearDown() override
    {
        World::Instance().Reset();
        Physics::SetGravity({ 0, -4.5f });
    }
    // Frames as long as a fixed step, so that count frames make count steps and the results can be
    // worked out by hand.
    static void Steps(int count)
    {
        for (int i = 0; i < count; ++i) {
            World::Instance().RunFrame(0.01);
        }
    }
    static Node& Make(std::string_view xml) { return Build(*NodeTemplate::Parse(xml, "test")); }
};

}

// Box2D works out a body's mass anew when its type or its shapes change. The changes are spread
// over several steps, and the mass of 2 has to survive them all.
TEST_F(PhysicsTest, TheMassStaysWhateverHappensToTypeShapeAndScale)
{
    // Both are pushed alike; only the one that kept its mass flies like the other.
    Physics::SetGravity({ 0, 0 });
    Node& plain = Make(R"(<node name="A"><Body mass="2" damping="0"/><Circle radius="0.2"/></node>)");
    Node& changed = Make(R"(<node name="B" at="9,0"><Body mass="2" damping="0"/><Circle radius="0.2"/></node>)");
    Body& body = *changed.Get<Body>();
    Steps(1);
    body.SetType(Body::Type::Static);
    Steps(1);
    body.SetType(Body::Type::Kinematic);
    changed.SetScale(3);
    Steps(1);
    body.SetType(Body::Type::Dynamic);
    changed.Get<Circle>()->SetRadius(0.7f);
    changed.Add<BoxCollider>();
    Steps(1);
    changed.Get<BoxCollider>()->Remove();
    Steps(1);
    plain.Get<Body>()->AddForce({ 8, 0 });
    body.AddForce({ 8, 0 });
    Steps(1);
    EXPECT_FLOAT_EQ(body.Velocity().x, 0.04f); // 8 / 2 for 0.01 s
    EXPECT_FLOAT_EQ(plain.Get<Body>()->Velocity().x, 0.04f);

    body.SetMass(0); // as light as can be, not 1 as Box2D takes it
    // A force of 0.01 for 0.01 s gives a speed of 0.01 if the mass is 0.01; with a mass of 1 it
    // would be 0.0001.
    body.SetVelocity({});
    body.AddForce({ 0.01f, 0 });
    Steps(1);
    EXPECT_NEAR(body.Velocity().x, 0.01f, 1e-5f);
}

// The floor's top is at -0.5, so balls rest with their middles at 0. Falling from 1 takes sqrt(2 /
// 4.5) = 0.67 s, well within 100 steps, and all land in the same step. The ball made first, named
// 5, is told first, destroys the other two and throws; the floor must still hear of its one
// contact and the world must go on.
TEST_F(PhysicsTest, ContactsComeAfterTheStepInCreationOrderAndMayDestroyEverything)
{
    Node& floor = Make(R"(<node name="Floor" at="0,-1"><BoxCollider size="20,1" bounce="0"/></node>)");
    // act refers to order and balls, so both have to outlive the steps below.
    std::vector<std::string> order;
    std::vector<Ref<Node>> balls;
    for (const int x : { 5, 0, -5 }) {
        Node& ball = Make(R"(<node name="Ball"><Body damping="0"/><Circle radius="0.5" bounce="0"/></node>)");
        ball.SetPosition({ static_cast<float>(x), 0.5f });
        ball.SetName(ToText(x));
        Feeler& feeler = ball.Add<Feeler>();
        feeler.act = [&](const Contact& contact) {
            order.push_back(contact.self->GetNode().Name());
            EXPECT_NEAR(contact.relativeVelocity.y, -3, 0.1); // sqrt(2 * 4.5 * 1), before the impact
            EXPECT_NEAR(contact.points[0].y, -0.5f, 0.05f);
            EXPECT_FLOAT_EQ(contact.normal.y, 1);
            for (const Ref<Node>& each : balls) {
                if (each && each != &ball) {
                    each->Destroy();
                }
            }
            throw std::runtime_error("on purpose");
        };
        balls.push_back(ball);
    }
    floor.Add<Feeler>();
    for (const Ref<Node>& ball : balls) {
        // Moves the body, not the node, from 0.5 up to 1. If the node's old place counted, the
        // impact would come at sqrt(2 * 4.5 * 0.5) = 2.1 instead of the 3 expected above.
        ball->Get<Body>()->SetPosition({ ball->Position().x, 1 });
    }
    Steps(100);
    EXPECT_EQ(order, std::vector<std::string> { "5" }); // it destroyed the others before their turn
    EXPECT_EQ(floor.Get<Feeler>()->collisions.size(), 1u);
    Steps(50);
    EXPECT_NEAR(balls[0]->Position().y, 0, 0.02f); // the world still runs
}

// At speeds from 20 to 23.9 a shot covers 0.2 to 0.239 in a step, while the wall is 0.02 thick, so
// testing the ends of steps alone would mostly miss it. The 40 speeds vary where those ends fall.
// A solid wall has to stop the shot, a trigger has to report it once and let it pass.
TEST_F(PhysicsTest, AFastShotNeverPassesThroughSolidOrTrigger)
{
    for (const bool trigger : { false, true }) {
        for (int i = 0; i < 40; ++i) {
            Node& wall = Make(R"(<node name="Wall"><Body gravity="0"/><BoxCollider size="0.02,2"/></node>)");
            wall.Get<BoxCollider>()->SetTrigger(trigger);
            Node& shot = Make(R"(<node name="Shot" at="-2,0"><Body bullet="1" damping="0" gravity="0"/>
                <Circle radius="0.03"/></node>)");
            const Feeler& feeler = shot.Add<Feeler>();
            shot.Get<Body>()->SetVelocity({ 20 + static_cast<float>(i) * 0.1f, 0 }); // ten walls thick a step
            // The wall is reached after about 2 / 20 = 0.1 s, ten steps; the others show whether
            // the shot went on.
            Steps(25);
            const auto& contacts = trigger ? feeler.triggers : feeler.collisions;
            ASSERT_EQ(contacts.size(), 1u) << i << " " << trigger;
            EXPECT_NEAR(contacts[0].points[0].x, -0.01f, 0.01f);
            // Compared with the wall's place and not with 0, because the wall has a body too and
            // may be pushed.
            EXPECT_EQ(shot.Position().x > wall.Position().x, trigger);
            wall.Destroy();
            shot.Destroy();
        }
    }
}

// A ball counts as fallen below 0, the middle of the floor, which it can't reach while the floor
// holds it. TestA meets TestB but passes when the pair is ignored, TestC has no rule and lands,
// and TestD is kept from meeting TestB.
TEST_F(PhysicsTest, OnlyLayersThatMeetTouchAndSinglePairsCanBeLeftOut)
{
    Physics::SetLayerMeetsOnly("TestA", { "TestB" });
    Make(R"(<node name="Floor" layer="TestB"><BoxCollider size="20,1"/></node>)");
    struct Case {
        std::string_view layer;
        bool ignored;
        bool falls;
    };
    for (const Case& c : { Case { "TestA", false, false }, Case { "TestA", true, true }, Case { "TestC", false, false },
             Case { "TestD", false, true } }) {
        Physics::SetLayersMeet(Layers::Number("TestD"), Layers::Number("TestB"), false);
        Node& ball = Make(R"(<node name="Ball" at="0,1"><Body/><Circle/></node>)");
        ball.SetLayer(Layers::Number(c.layer));
        // The floor has the only box in the world, so FindComponent gives that one. False is
        // passed on too, which sets the pair expressly in each case.
        Physics::IgnoreCollision(*ball.Get<Circle>(), *World::Instance().FindComponent<BoxCollider>(), c.ignored);
        Steps(150);
        EXPECT_EQ(ball.Position().y < 0, c.falls) << c.layer << c.ignored;
        if (!c.falls) {
            ball.SetLayer(Layers::Number("TestD")); // what already touches lets go too
            Steps(150);
            EXPECT_LT(ball.Position().y, 0) << c.layer;
        }
        ball.Destroy();
    }
}

TEST_F(PhysicsTest, ShapesAndJointsFollowAScaledAndMirroredTree)
{
    Node& root = Make(R"(<node name="Root" at="10,5"><Body type="static"/><Hinge to="Arm"/>
        <node name="Arm" at="0,-2" scale="2,1"><Body damping="0"/><BoxCollider at="1,0" size="2,1"/><Fixed to="Weight"/></node>
        <node name="Weight" at="3,-4"><Body/><Circle radius="0.5"/></node></node>)");
    root.Find("Weight")->Get<Body>()->SetGravityScale(0);
    Physics::SetGravity({ 0, 0 });
    const auto touched = [](Vec2 point) { return Physics::OverlapCircle(point, 0.01f).size(); };
    Steps(1);
    EXPECT_EQ(touched({ 13.9f, 3 }), 1u); // the box reaches from 10 to 14
    root.SetScale({ -0.5f, 0.5f });
    // Ten steps give joints time to pull the arm away from 10,4 if their anchors hadn't followed
    // the new scale.
    Steps(10);
    EXPECT_EQ(touched({ 8.1f, 4 }), 1u);
    EXPECT_EQ(touched({ 10.1f, 4 }), 0u);
    EXPECT_EQ(touched({ 8.5f, 3.2f }), 1u); // the circle
    const Vec2 arm = root.Find("Arm")->WorldPosition();
    EXPECT_NEAR(arm.x, 10, 1e-3f); // no joint pulled
    EXPECT_NEAR(arm.y, 4, 1e-3f);
    EXPECT_NEAR(root.Find("Arm")->Get<Body>()->Angle(), 0, 1e-2f);
}

TEST_F(PhysicsTest, BodiesFollowNodesThatOthersMoveButNotBodiesAboveThem)
{
    Node& group = Make(R"(<node name="Group"><node name="Top"><Body damping="0"/>
        <node name="Below" at="0,1"><Body gravity="0"/></node></node></node>)");
    const Node& top = *group.Find("Top");
    Node& below = *top.Find("Below");
    Steps(100);
    EXPECT_NEAR(top.WorldPosition().y, -2.27f, 0.01f);
    EXPECT_NEAR(below.WorldPosition().y, 1, 1e-4f);
    const Vec2 before = top.WorldPosition();
    group.SetPosition({ 5, 10 });
    EXPECT_NEAR(below.Get<Body>()->Position().y, 11, 1e-4f);
    // Below's place in the world has to stay at 11 under its new parent, also after the next step.
    below.SetParent(&group);
    Steps(1);
    EXPECT_NEAR(top.WorldPosition().x, 5, 1e-4f);
    EXPECT_NEAR(top.WorldPosition().y - 10 - before.y, -0.045f, 1e-3f); // its speed stayed
    EXPECT_NEAR(below.WorldPosition().y, 11, 1e-4f);
}

TEST_F(PhysicsTest, WhatIsDrawnMovesEvenlyWhileRulesSeeWholeSteps)
{
    Physics::SetGravity({ 0, 0 });
    constexpr float kSpeed = 3;
    for (const auto& [rate, scale] : { std::pair { 60, 1.f }, { 90, 1.f }, { 120, 1.f }, { 60, 0.1f } }) {
        // the second one hangs below the first, as the parts of a formation do
        Node& node
            = Make(R"(<node name="A"><Body damping="0"/><node name="B" at="0,2"><Body damping="0"/></node></node>)");
        Node& below = *node.Find("B");
        Watcher& watcher = node.Add<Watcher>();
        watcher.other = below;
        node.Get<Body>()->SetVelocity({ kSpeed, 0 });
        // Needs a speed of its own, because the body above doesn't carry it.
        below.Get<Body>()->SetVelocity({ kSpeed, 0 });
        Clock::SetScale(scale);
        for (int frame = 0; frame < 60; ++frame) {
            World::Instance().RunFrame(1.0 / rate);
        }
        const float way = kSpeed * scale / static_cast<float>(rate);
        // At a scale of 0.1 a frame brings 0.00167 s, so a step comes with every sixth frame, and
        // twelve frames let two steps pass before motion is measured.
        const size_t begin = scale < 1 ? 12 : 3; // before its first step it stands
        for (size_t i = begin; i < watcher.drawn.size(); ++i) {
            EXPECT_NEAR(watcher.drawn[i].x - watcher.drawn[i - 1].x, way, way / 100) << rate << " Hz, frame " << i;
            EXPECT_NEAR(watcher.drawn[i].x, watcher.drawnOther[i].x, 1e-4f);
            const float steps = watcher.known[i].x / (kSpeed * Clock::FixedStep());
            EXPECT_NEAR(steps, std::round(steps), 1e-2f);
        }
        World::Instance().Reset();
    }
}

TEST_F(PhysicsTest, WhatFallsInASceneThatHasEndedHangsStill)
{
    Node& node = Make(R"(<node name="A"><Body/></node>)");
    Steps(50);
    World::Instance().EndScene();
    std::vector<float> drawn;
    World::Instance().SetDrawing([&] { drawn.push_back(node.WorldPosition().y); });
    for (int frame = 0; frame < 30; ++frame) {
        World::Instance().RunFrame(1.0 / 60);
    }
    // The drawing refers to this test's locals, so it is taken out before they go.
    World::Instance().SetDrawing({});
    EXPECT_EQ(std::ranges::count(drawn, drawn[0]), std::ssize(drawn));
}

// Both runs cover the same game time, as 20 * 0.01 and 200 * 0.01 * 0.1 both make 0.2 s. The ends
// are compared exactly, so an in-between place, shown in slow motion, that found its way into a
// body would be noticed.
TEST_F(PhysicsTest, SlowMotionEndsWhereNormalTimeDoes)
{
    const auto swing = [](int frames, float scale) {
        Node& top = Make(R"(<node name="Top"><Body/><node name="Arm" at="1,0"><Body/></node><Hinge to="Arm"/></node>)");
        Node& arm = *top.Find("Arm");
        Clock::SetScale(scale);
        // Stretched so that it makes one whole step at either scale: 0.01 / 0.1 = 0.1 s, slowed
        // down to 0.01 s.
        World::Instance().RunFrame(0.01 / scale);
        for (int i = 0; i < frames; ++i) {
            World::Instance().RunFrame(0.01);
        }
        Clock::SetScale(1);
        arm.SetScale(2); // which moves nothing
        Steps(1);
        const Vec2 end = arm.WorldPosition();
        World::Instance().Reset();
        return std::pair(end.x, end.y);
    };
    EXPECT_EQ(swing(20, 1), swing(200, 0.1f));
}

// Hits come in their order along the way, triggers included. Near stands at 1, so its notch is met
// at 1.00 and its right tip at 1 + 1.2 = 2.20. The cast with a radius of 0.5 goes down at x = 3
// and meets Far when the middles are 1.5 apart, at 4 - 1 / 1.5 = 3.33; without a radius it passes
// Far by.
TEST_F(PhysicsTest, CastsAndOverlapsFindWhatTheyCross)
{
    Make(R"(<node name="Far" at="4,0"><Circle radius="1" trigger="1"/></node>)");
    // an arrow head: not convex, and with more corners than a shape of Box2D takes
    Make(
        R"(<node name="Near" at="1,0"><Outline points="0,0;-1,1;-0.5,1.2;0,1.3;0.5,1.2;1,0.5;1.2,0;1,-0.5;0.5,-1;0,-1.2;-1,-1"/></node>)");
    const auto names = [](const auto& hits) {
        std::string all;
        for (const Physics::Hit& hit : hits) {
            all += hit.collider->GetNode().Name() + Format(" {0:F2} ", hit.point.x);
        }
        return all;
    };
    EXPECT_EQ(names(Physics::Cast({ -2, 0 }, { 8, 0 })), "Near 1.00 Far 3.00 "); // through the notch
    EXPECT_EQ(names(Physics::Cast({ 8, 0 }, { -2, 0 })), "Far 5.00 Near 2.20 ");
    EXPECT_EQ(names(Physics::Cast({ 3, 3 }, { 3, 1 }, 0.5f)), "Far 3.33 ");
    EXPECT_EQ(names(Physics::Cast({ 3, 3 }, { 3, 1 })), "");
    EXPECT_EQ(Physics::OverlapCircle({ 2.6f, 0 }, 0.5f).size(), 2u);
    EXPECT_TRUE(Physics::OverlapCircle({ 0.3f, 0 }, 0.1f).empty()); // in the notch
}
