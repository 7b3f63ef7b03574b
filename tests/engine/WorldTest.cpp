/*
 * Drives the node world frame by frame and compares what components, routines and transforms did
 * with what was expected. Components append their steps to one shared string, which Take reads and
 * empties, so that a check sees only what happened since the last one. Nodes live in the single
 * World, which the fixture resets after a test; the log is cleared before the next, as destroying
 * leftovers may write to it. The clock is tested by itself, without a world.
 */
#include "engine/object/World.h"
#include "engine/object/Clock.h"
#include "engine/object/Template.h"

#include <gtest/gtest.h>

namespace {

std::string steps;

class Recorder : public Component {
public:
    std::string mark;
    Ref<Node> friendNode;

    void Describe(Settings& settings) override
    {
        settings("mark", mark);
        settings("friend", friendNode);
    }
    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnFirstFrame() override { Write("first"); }
    void OnFrame() override { Write("frame"); }
    void OnLateFrame() override { Write("late"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }

private:
    // The mark is joined on without a space, so "b" gives "bcreate "; a mark that wants a gap
    // brings its own.
    void Write(std::string_view step) { steps += mark + std::string(step) + " "; }
};

class Thrower : public Component {
public:
    void OnFrame() override { throw std::runtime_error("on purpose"); }
};

// Writes one letter between the different waits, so the log tells how far the routine has come.
Routine Steps(std::string* log)
{
    *log += "a";
    co_await NextFrame();
    *log += "b";
    co_await Seconds(0.5f);
    *log += "c";
    co_await EndOfFrame();
    *log += "d";
}

Routine CloseSelf(Ref<Node> node, bool* after)
{
    co_await NextFrame();
    node->Destroy();
    *after = true; // still runs: a stopped routine ends at its next wait
    co_await NextFrame();
    *after = false;
}

/// Destroys its node in one of its last steps, as a part does that breaks when it is hidden.
class Breaker : public Component {
public:
    bool late = false;
    // With late unset the node is destroyed from here, and OnDestroy then asks for it again from
    // within that destruction. With late set only OnDestroy does.
    void OnDisable() override { late ? void() : GetNode().Destroy(); }
    void OnDestroy() override
    {
        steps += "gone ";
        GetNode().Destroy();
    }
};

/// Leaves its node in one of its last steps.
class Leaver : public Component {
public:
    // Chooses which of the two steps removes the component; the other then does nothing.
    bool late = false;
    void OnDisable() override { late ? void() : Remove(); }
    void OnDestroy() override { late ? Remove() : void(); }
};

class WorldTest : public testing::Test {
protected:
    void SetUp() override { steps.clear(); }
    void TearDown() override { World::Instance().Reset(); }
    static std::string Take() { return std::exchange(steps, {}); }
    static void Frame(double seconds = 0.02) { World::Instance().RunFrame(seconds); }
};

}

TEST_F(WorldTest, StepsComeInOrderAndWaitForTheNodeToBeActive)
{
    Node& parent = Node::Make("Parent");
    parent.SetActive(false);
    Node& node = Node::Make("Child", &parent);
    node.Add<Recorder>();
    Frame();
    // Below an inactive parent a component isn't even created. That waits for the activation and
    // then happens at once, without a frame.
    EXPECT_EQ(Take(), "");
    parent.SetActive(true);
    EXPECT_EQ(Take(), "create enable ");
    Frame();
    EXPECT_EQ(Take(), "first frame late ");
    // Off and on between two frames gives both steps, but no second OnFirstFrame.
    parent.SetActive(false);
    parent.SetActive(true);
    Frame();
    EXPECT_EQ(Take(), "disable enable frame late ");
    const Ref<Node> kept = node;
    parent.Destroy();
    EXPECT_EQ(Take(), "disable destroy ");
    EXPECT_FALSE(kept);
}

TEST_F(WorldTest, ANodeThatDestroysItselfWhileItIsDestroyedGoesOnce)
{
    for (const bool late : { false, true }) {
        const Ref<Node> node = Node::Make("Node");
        // Made last, so it is the one that would go if the nested destruction took a topmost node
        // off the list a second time.
        const Ref<Node> other = Node::Make("Other");
        node->Add<Breaker>().late = late;
        Frame();
        node->Destroy();
        EXPECT_EQ(Take(), "gone ");
        EXPECT_FALSE(node);
        EXPECT_TRUE(other) << "the last of the topmost nodes";
        other->Destroy();
        EXPECT_TRUE(World::Instance().Roots().empty());
        Frame();
    }
    bool ran = false;
    EXPECT_FALSE(StartOnApp(nullptr, CloseSelf({}, &ran)).Running());
    EXPECT_FALSE(ran);
}

TEST_F(WorldTest, WhoGoesDuringTheLastStepsTakesNobodyElsesStepsAlong)
{
    for (const bool late : { false, true }) {
        Node& parent = Node::Make("Parent");
        parent.Add<Leaver>().late = late;
        parent.Add<Recorder>().mark = "parent-";
        // Whoever goes stands before a neighbour that records: Leaver before the parent's
        // Recorder, Breaker before Next. A walk over the lists that lost its place would skip that
        // neighbour.
        Node::Make("Breaker", &parent).Add<Breaker>().late = late;
        Node::Make("Next", &parent).Add<Recorder>().mark = "next-";
        Take();
        parent.Destroy();
        const std::string all = Take();
        // Only the presence of the steps counts; their order is left open.
        for (const char* step : { "parent-disable", "parent-destroy", "gone", "next-disable", "next-destroy" }) {
            EXPECT_NE(all.find(step), std::string::npos) << step << " of " << all;
        }
    }
}

TEST_F(WorldTest, AThrowingComponentDoesNotStopTheFrame)
{
    Node& node = Node::Make("Node");
    // Added before Recorder, whose frame step then shows that the exception ended nothing but this
    // component's turn.
    node.Add<Thrower>();
    node.Add<Recorder>();
    Frame();
    EXPECT_EQ(Take(), "create enable first frame late ");
}

TEST_F(WorldTest, TemplatesAndCopiesKeepReferencesInsideTheTree)
{
    ComponentTable::Instance().Add<Recorder>("Recorder");
    // B names C before C has been read, so the reference can only be resolved once the later node
    // exists.
    const auto from = NodeTemplate::Parse(
        R"(<node name="A" at="1,2"><node name="B"><Recorder mark="b" friend="C"/></node><node name="C" at="3,4"/></node>)",
        "test");
    Node& built = Build(*from);
    // The mark is already in the first step, so settings are applied before OnCreate.
    EXPECT_EQ(Take(), "bcreate benable ");
    EXPECT_EQ(built.Find("B")->Get<Recorder>()->friendNode, built.Find("C").Get());
    // Positions add up along the tree: 1 + 3 and 2 + 4.
    EXPECT_EQ(built.Find("C")->WorldPosition(), (Vec2 { 4, 6 }));
    built.Find("B")->Get<Recorder>()->mark = "changed ";
    const Node& copy = built.Copy(nullptr);
    EXPECT_EQ(Take(), "changed create changed enable ");
    // The copy's B must point at the copy's own C; taking the reference over as it is would lead
    // back into the original.
    EXPECT_EQ(copy.Find("B")->Get<Recorder>()->friendNode, copy.Find("C").Get());
    EXPECT_FALSE(NodeTemplate::Parse("<node><broken", "test"));
}

TEST_F(WorldTest, RoutinesWaitAndEndWithTheirNode)
{
    Node& node = Node::Make("Node");
    Recorder& component = node.Add<Recorder>();
    std::string log;
    const RoutineHandle handle = component.Start(Steps(&log));
    // Start runs up to the first wait at once. The half second later needs two frames, as 0.3
    // isn't enough and 0.6 is, and the end of that same frame brings the "d".
    EXPECT_EQ(log, "a");
    Frame(0.1);
    EXPECT_EQ(log, "ab");
    Frame(0.3);
    EXPECT_EQ(log, "ab");
    Frame(0.3);
    EXPECT_EQ(log, "abcd");
    EXPECT_FALSE(handle.Running());

    component.Start(Steps(&log));
    // Ends the routine after its "a"; otherwise the next frame would add a "b".
    node.SetActive(false);
    Frame(1);
    EXPECT_EQ(log, "abcda");

    bool after = false;
    node.SetActive(true);
    component.Start(CloseSelf(node, &after));
    // The first frame destroys the node and sets the flag; the second would clear it if the
    // routine went on.
    Frame();
    Frame();
    EXPECT_TRUE(after);
}

TEST_F(WorldTest, ParentsMoveWithTheirChildrenAndReparentingKeepsThePlace)
{
    Node& parent = Node::Make("Parent");
    parent.SetPose({ 10, 0 }, 90);
    parent.SetScale({ -2, 2 });
    Node& child = Node::Make("Child", &parent);
    child.SetPosition({ 1, 0 });
    // (1, 0) is scaled to (-2, 0), turned by 90 degrees to (0, -2) and moved to (10, -2).
    EXPECT_NEAR(child.WorldPosition().y, -2, 1e-4);
    child.SetParent(nullptr);
    EXPECT_NEAR(child.Position().x, 10, 1e-4);
    child.SetParent(&parent);
    EXPECT_NEAR(child.Position().x, 1, 1e-4);
    // The parent's mirroring must cancel out on the way out and back; -1 would mean that the child
    // returned flipped.
    EXPECT_NEAR(child.Scale().x * child.Scale().y, 1, 1e-4);
    // Writing back the angle just read must change nothing, even for a mirrored node.
    parent.SetWorldAngle(parent.WorldAngle());
    EXPECT_NEAR(parent.ToWorld({ 1, 0 }).y, -2, 1e-4);
    child.SetWorldPose({ 5, 5 }, 30);
    EXPECT_NEAR(child.WorldPosition().x, 5, 1e-4);
    // The parent doubles lengths, but its mirroring must not turn the child's axis: 2 * sin(30
    // degrees) puts the point 1 above the centre.
    EXPECT_NEAR(child.ToWorld({ 1, 0 }).y - 5, 2 * std::sin(30 * kRadians), 1e-3);
}

TEST(ClockTest, AFasterGameRunsMoreStepsNotLongerOnes)
{
    Clock::Reset();
    Clock::SetScale(2);
    int steps = 0;
    for (int i = 0; i < 10; ++i) {
        // Each call brings 0.016 * 2 = 0.032 seconds, or 3.2 steps of a hundredth. Ten calls make
        // 32 only because the rest is carried over; dropped each time, it would be 30.
        steps += Clock::Advance(0.016);
    }
    EXPECT_EQ(steps, 32);
    // At double speed that third becomes 0.667 seconds, hence 66 whole steps.
    EXPECT_EQ(Clock::Advance(60), 66); // a long frame is cut at a third of a second
    // Zero isn't taken as it is: the scale stays above it, yet so small that a second brings no
    // step.
    Clock::SetScale(0);
    EXPECT_GT(Clock::Scale(), 0);
    EXPECT_EQ(Clock::Advance(1), 0);
    Clock::Reset();
}
