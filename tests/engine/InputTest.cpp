/*
 * Puts fingers on the simulated display and checks which node they hit and which clicks, drags and
 * pinches come of it. Listeners write what they are told into one string in the order of the
 * calls, and Take empties it between steps. Many expectations depend on time, because a click soon
 * after an accepted one is dropped; Tap therefore waits half a second, while other tests bring
 * taps close together on purpose.
 */
#include "InterfaceFixture.h"

#include "engine/input/Button.h"
#include "engine/input/ClickListener.h"
#include "engine/input/DragMove.h"
#include "engine/input/EventTime.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Sprite.h"

namespace {

class InputTest : public InterfaceFixture {
protected:
    static std::string HitAt(Vec2 at)
    {
        const Maybe<Node> hit = Input::HitAt(at);
        return hit ? hit->Name() : "";
    }
    static Node& MakeGroup(std::string_view name, int depth)
    {
        Node& node = Node::Make(name, &Interface::Root());
        node.Add<DepthGroup>().SetDepth(depth);
        return node;
    }
    /// A listener that writes down what it is told.
    ClickListener& Listen(Node& node)
    {
        // ClickListener::On can be asked for the same node again to add more handlers, as the test
        // of the filter does.
        ClickListener& listener = ClickListener::On(node);
        listener.onClick.Add([this](Node& n) { log += n.Name() + " click;"; });
        listener.onPress.Add([this](Node& n, bool down) { log += n.Name() + (down ? " down;" : " up;"); });
        return listener;
    }
    std::string Take() { return std::exchange(log, {}); }

    std::string log;
};

}

TEST_F(InputTest, HitsFollowTheDrawingOrder)
{
    Node& low = MakeGroup("Low", 1);
    Node& high = MakeGroup("High", 2);
    // A group's depth outranks the depths inside it: Front has 9 in the lower group, yet Back with
    // 1 in the higher group covers it. Between equal depths, as with First and Second, the one
    // made later is on top.
    MakeTouchable("Front", {}, { 400, 400 }, &low, 9);
    MakeTouchable("Back", {}, { 300, 300 }, &high, 1);
    MakeTouchable("First", {}, { 200, 200 }, &high, 5);
    Node& second = MakeTouchable("Second", {}, { 200, 200 }, &high, 5);
    // Front reaches to 200 and Back only to 150, so 190 meets Front alone and 140 meets both.
    EXPECT_EQ(HitAt({ 190, 0 }), "Front");
    EXPECT_EQ(HitAt({ 140, 0 }), "Back");
    EXPECT_EQ(HitAt({}), "Second");
    EXPECT_EQ(Input::HitsAt({}).size(), 4u);

    // The check is an extra condition within the area: where it says no, the finger falls through
    // to the next node below.
    second.Get<TouchArea>()->SetHitCheck(&second, [](Vec2 at) { return at.x > 0; });
    EXPECT_EQ(HitAt({ -50, 0 }), "First");
    EXPECT_EQ(HitAt({ 50, 0 }), "Second");
    second.SetActive(false);
    // Centred at -100 and 200 wide, the clip shows x from -200 to 0. At 50 the whole group is cut
    // away and Front is hit, although First lies there.
    high.Get<DepthGroup>()->SetClip({ -100, 0 }, { 200, 400 });
    high.Get<DepthGroup>()->SetClips(true);
    EXPECT_EQ(HitAt({ -50, 0 }), "First");
    EXPECT_EQ(HitAt({ 50, 0 }), "Front");
    // A group that can't be seen can't be touched either.
    high.Get<DepthGroup>()->SetAlpha(0);
    EXPECT_EQ(HitAt({ -50, 0 }), "Front");
}

TEST_F(InputTest, SmallThingsReachIntoTheirBackgroundButNotIntoNeighbours)
{
    MakeTouchable("Window", {}, { 800, 500 }, &Interface::Root(), 0);
    MakeTouchable("Left", { -35, 0 }, { 50, 50 }, &Interface::Root(), 1);
    MakeTouchable("Right", { 35, 0 }, { 50, 50 }, &Interface::Root(), 2);
    // The box ends at y = 25. A finger 13 units beyond still counts for it, one 17 units beyond
    // belongs to the window.
    EXPECT_EQ(HitAt({ 35, 38 }), "Right");
    EXPECT_EQ(HitAt({ 35, 42 }), "Window");
    EXPECT_EQ(HitAt({ -12, 0 }), "Left"); // though the right one is above and would reach here

    Node& large = MakeTouchable("Large", { 0, 150 }, { 300, 100 }, &Interface::Root(), 1);
    large.Add<Button>();
    MakeTouchable("Help", { 150, 200 }, { 40, 40 }, &Interface::Root(), 2);
    // The point is inside Large and 5 units left of Help. As Large has an enabled button it is a
    // neighbour and keeps its own ground; once disabled it counts as background, and Help may
    // reach into it.
    EXPECT_EQ(HitAt({ 125, 180 }), "Large");
    EXPECT_EQ(HitAt({ 175, 225 }), "Help");
    large.Get<Button>()->SetEnabled(false);
    EXPECT_EQ(HitAt({ 125, 180 }), "Help") << "a card of which only a part is pressed";
}

TEST_F(InputTest, AClickIsAPressAndReleaseInOnePlace)
{
    Node& a = MakeTouchable("A", {}, { 100, 100 });
    MakeTouchable("B", { 200, 0 }, { 100, 100 });
    Listen(a);
    Tap({ 10, 10 });
    EXPECT_EQ(Take(), "A down;A up;A click;");
    // Thirty units of movement stay inside the box, so this is still a click. The later pull ends
    // on another node and gives only down and up.
    Pull({}, { 30, 0 }, 3); // a trembling finger
    Up({ 30, 0 });
    Frames(0.5);
    EXPECT_EQ(Take(), "A down;A up;A click;");
    Pull({}, { 200, 0 }, 3);
    Up({ 200, 0 });
    Frame();
    EXPECT_EQ(Take(), "A down;A up;");
    Down({});
    Frame();
    // A cancelled finger still reports "up", so that a pressed look can end, but it never clicks.
    Input::CancelFingers();
    Frame();
    EXPECT_EQ(Take(), "A down;A up;");
    a.Get<TouchArea>()->SetListening(false);
    Tap({});
    EXPECT_EQ(Take(), "");
}

TEST_F(InputTest, HandlersThatThrowOrLostTheirOwnerDoNotStopTheOthers)
{
    const Log::Sink before = Log::SetSink([this](Log::Level, std::string_view) { log += "logged;"; });
    Node& owner = Node::Make("Owner");
    Node& node = MakeTouchable("A", {}, { 100, 100 });
    ClickListener& listener = ClickListener::On(node);
    listener.onClick.Add([](Node&) { throw std::runtime_error("on purpose"); });
    // Bound to an owner that is destroyed before the tap: the handler is skipped silently and logs
    // nothing.
    listener.onClick.Add({ &owner, [this](Node&) { log += "owner;"; } });
    listener.onClick.Add([this](Node& n) {
        log += "last;";
        // The node destroys itself from within its own click, so the listener has to survive until
        // its handlers are done.
        n.Destroy();
    });
    owner.Destroy();
    Tap({});
    EXPECT_EQ(Take(), "logged;last;");
    Log::SetSink(before);
}

TEST_F(InputTest, TapsOfOneLongFrameCountByWhenTheyHappened)
{
    Listen(MakeTouchable("A", {}, { 100, 100 }));
    // All three taps arrive before a single frame of 0.8 s. Judged by the frame they would be
    // simultaneous; by their own times the second comes 0.6 s after the first and counts, the
    // third only 0.1 s later and doesn't.
    for (const double time : { 10.0, 10.6, 10.7 }) { // the last two are a double tap
        Input::HappenedAt(time);
        Down({});
        Input::HappenedAt(time + 0.05);
        Up({});
    }
    Frame(0.8);
    EXPECT_EQ(Take(), "A down;A up;A click;A down;A up;A click;A down;A up;");
}

TEST_F(InputTest, ASecondTapNeverReachesWhatTheFirstHasOpenedBeforeItIsSeen)
{
    Listen(MakeTouchable("below", {}, { 100, 100 }));
    Tap({});
    Listen(MakeTouchable("above", {}, { 100, 100 }, &Interface::Root(), 1));
    Listen(MakeTouchable("beside", { 200, 0 }, { 100, 100 }));
    Pictures& pictures = Pictures::Instance();
    {
        // While this handle lives the pictures count as unfinished, and the end of the block
        // releases it.
        const std::shared_ptr<const void> drawing = pictures.Await();
        Frame();
        ASSERT_FALSE(pictures.ReadyToShow());
        // Drops what the first tap has written, so that the next check sees only the second.
        Take();
        Tap({});
        EXPECT_EQ(Take(), "above down;above up;");
        Tap({ 200, 0 });
        EXPECT_EQ(Take(), "beside down;beside up;beside click;") << "it was there before";
    }
    EXPECT_TRUE(pictures.ReadyToShow());
    Tap({});
    EXPECT_EQ(Take(), "above down;above up;above click;");
}

TEST_F(InputTest, TheGameHearsFiltersAndLimitsClicks)
{
    Listen(MakeTouchable("A", {}, { 100, 100 }));
    Listen(MakeTouchable("B", { 300, 0 }, { 100, 100 }));
    bool loading = false;
    Input::GetHooks().clickReceived = [&] { log += "sound;"; };
    Input::GetHooks().clickAccepted = [&] { log += "accepted;"; };
    Input::GetHooks().clicksBlocked = [&] { return loading; };
    Frames(0.5);
    // Unlike Tap it lets only 0.11 s pass, which brings several taps within the pause after an
    // accepted click.
    const auto quickTap = [](Vec2 at) {
        Down(at);
        Up(at);
        Frame(0.11);
    };
    quickTap({});
    EXPECT_EQ(Take(), "A down;A up;sound;A click;accepted;");
    // These two come 0.11 s and 0.22 s after the accepted click and are dropped; the next comes at
    // 0.33 s and counts. The sound is heard each time.
    quickTap({ 10, 0 }); // the pause counts from the last accepted click, whichever button it was
    quickTap({ 300, 0 });
    EXPECT_EQ(Take(), "A down;A up;sound;B down;B up;sound;");
    quickTap({ 300, 0 });
    EXPECT_EQ(Take(), "B down;B up;sound;B click;accepted;");
    loading = true;
    Frames(0.5);
    quickTap({});
    // A blocked click is still received, so it makes its sound, but neither the handler nor the
    // accepted hook is called.
    EXPECT_EQ(Take(), "A down;A up;sound;");
    loading = false;

    Input::GetHooks().filter = [&](Node& node, std::string_view what) {
        log += Format("{0}?{1};", what, node.Name());
        return node.Name() == "B";
    };
    ClickListener::On(*Input::HitAt({})).onDrag.Add([&](Node&, Vec2) { log += "dragged;"; });
    Frames(0.5);
    quickTap({});
    // The filter is asked before the sound, so a click it refuses is silent, unlike one that comes
    // too early or is blocked.
    EXPECT_EQ(Take(), "A down;A up;OnClick?A;");
    quickTap({ 300, 0 });
    EXPECT_EQ(Take(), "B down;B up;OnClick?B;sound;B click;accepted;");
    quickTap({ 300, 0 });
    EXPECT_EQ(Take(), "B down;B up;sound;") << "a click without effect is no step of a guide";
    Pull({}, { 45, 0 }, 1);
    // The filter is asked about drags as well. It refuses A, so the handler added above never
    // writes "dragged;".
    EXPECT_EQ(Take(), "A down;OnDrag?A;");
}

TEST_F(InputTest, DragsTellWhatTheyCrossAndWhereTheyEnd)
{
    // Twice the usual size, so one unit is two pixels: 210 units less the first ten make 200, or
    // 400 pixels.
    Interface::SetScreen({ 2560, 1440 });
    Node& source = MakeTouchable("Source", {}, { 100, 100 });
    Node& target = MakeTouchable("Target", { 200, 0 }, { 100, 100 });
    Vec2 moved;
    ClickListener::On(source).onDrag.Add([&](Node&, Vec2 pixels) { moved += pixels; });
    ClickListener::On(source).onDragEnd.Add([&](Node&) { log += "end;"; });
    ClickListener::On(target).onDragOver.Add([&](Node&, Node& dragged) { log += "over " + dragged.Name() + ";"; });
    ClickListener::On(target).onDrop.Add([&](Node&, Node& dragged) { log += "drop " + dragged.Name() + ";"; });
    Pull({}, { 210, 0 }, 7);
    EXPECT_EQ(moved, (Vec2 { 400, 0 })); // in pixels, without the first ten units
    Up({ 210, 0 });
    Frame();
    // The finger spends more than one frame on the target, yet "over" comes once. The source hears
    // the end before the target hears the drop.
    EXPECT_EQ(Take(), "over Source;end;drop Source;");
}

TEST_F(InputTest, TwoFingersPinch)
{
    float pinched = 0;
    Input::OnPinch().Add([&](float apart) { pinched += apart; });
    // The ids are neither zero nor consecutive, since nothing may rely on them as indices.
    Down({ -50, 0 }, 4);
    Down({ 50, 0 }, 7);
    Frame();
    EXPECT_TRUE(Input::GetPrimary().pressed && Input::GetPrimary().held);
    EXPECT_EQ(Input::Fingers(), (std::vector { 4, 7 }));
    Move({ -80, 0 }, 4);
    Move({ 60, 0 }, 7);
    Frame();
    // The distance grows from 100 to 140 units.
    EXPECT_NEAR(pinched, 40, 1e-3);
    Down({ 0, 300 }, 9);
    // Leaves fingers 7 and 9, which are much further apart. Measured against the old pair that
    // would be a sudden jump, so a new pair has to start without reporting one.
    Up({ -80, 0 }, 4);
    Frame();
    EXPECT_NEAR(pinched, 40, 1e-3); // the two that are left are another pair
    // The primary finger was the first one down. Its release ends the press, and the remaining
    // fingers don't take its place.
    EXPECT_TRUE(Input::GetPrimary().released && !Input::GetPrimary().held);
}

TEST_F(InputTest, AButtonSinksUnderTheFingerAndSpringsBack)
{
    Node& node = MakeTouchable("Button", {}, { 200, 80 });
    node.Add<Button>();
    Down({});
    Frames(0.2);
    EXPECT_NEAR(node.Scale().x, 1.05f, 0.005f);
    EXPECT_NEAR(node.Scale().y, 0.95f, 0.005f);
    Up({});
    Frames(0.6);
    // Compared exactly: the spring has to finish at the original size, not merely near it.
    EXPECT_EQ(node.Scale(), (Vec2 { 1, 1 }));
}

TEST_F(InputTest, ADraggedMapGlidesOnUntilItsFactorHoldsIt)
{
    Node& map = Node::Make("Map", &Interface::Root());
    // The touched surface is a child of the map and moves along with it, while the finger's
    // positions refer to the display.
    DragMove& drag = MakeTouchable("Surface", {}, { 1000, 600 }, &map).Add<DragMove>();
    drag.target = map;
    drag.factor = { 1, 0.5f };
    Pull({}, { 100, 110 }, 5);
    const Vec2 pulled = map.Position();
    // With factors 1 and 0.5 the pull of 100 by 110 moves the map in the ratio 55 to 100, whatever
    // the start of the drag swallows.
    EXPECT_NEAR(pulled.y / pulled.x, 0.55f, 1e-3);
    Up({ 100, 110 });
    Frames(0.2);
    EXPECT_GT(map.Position().x, pulled.x + 50);
    // A factor of zero also holds a glide already under way, from the next frame on and without
    // any drift.
    drag.factor = {};
    const Vec2 held = map.Position();
    Frames(0.2);
    EXPECT_EQ(map.Position(), held);
}
