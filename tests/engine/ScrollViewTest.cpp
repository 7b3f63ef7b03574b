/*
 * Drives scrolling lists with simulated fingers, wheel turns and direct calls, then checks where
 * their content stands. Pull presses and moves but leaves the finger down, so a test ends the drag
 * with Up and lets time pass with Frames, which counts in seconds. A drag uses up its first ten
 * units before the content moves, so expected distances are ten short of the finger's path.
 * Scrolled is 0 at the first row, more as later rows come in, and below 0 when pulled past the
 * beginning.
 */
#include "InterfaceFixture.h"

#include "engine/controls/CenterOnChild.h"
#include "engine/controls/ScrollBar.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Button.h"
#include "engine/input/ClickListener.h"
#include "engine/input/DragForward.h"
#include "engine/widget/Grid.h"

namespace {

class ScrollViewTest : public InterfaceFixture {
protected:
    /// A window of 400 × 500 with rows of 100.
    static ScrollView& MakeList(int rows, Node* parent = &Interface::Root(), bool vertical = true)
    {
        Node& node = Node::Make("List", parent);
        DepthGroup& group = node.Add<DepthGroup>();
        group.SetDepth(1);
        group.SetClips(true);
        group.SetClip({}, { 400, 500 });
        ScrollView& view = node.Add<ScrollView>();
        view.SetMovement(vertical ? ScrollView::Movement::Vertical : ScrollView::Movement::Horizontal);
        Node& content = Node::Make("Grid", &node);
        for (int i = 0; i < rows; ++i) {
            // The names count from 0, so tests can find a cell by a path such as "Grid/2" and
            // recognise it in a log.
            MakeTouchable(ToText(i), {}, vertical ? Vec2 { 400, 100 } : Vec2 { 100, 500 }, &content);
        }
        Grid& grid = content.Add<Grid>();
        grid.SetPerLine(vertical ? 1 : 0);
        Frame();
        return view;
    }
    static float Y(const ScrollView& view) { return view.GetNode().Position().y; }
    // y grows upward, so this is how far the content's top stands above the window's. With 50 rows
    // it ends at 5000 - 500 = 4500.
    static float Scrolled(ScrollView& view) { return view.ContentBounds().max.y - view.Window().max.y; }
};

}

TEST_F(ScrollViewTest, ContentFollowsTheFingerAndGlidesOn)
{
    ScrollView& view = MakeList(50);
    std::string log;
    view.onDragStarted.Add([&] { log += "start;"; });
    view.onDragFinished.Add([&] { log += "left;"; });
    view.onStoppedMoving.Add([&] { log += "still;"; });
    int clicks = 0;
    ClickListener::On(*Input::HitAt({})).onClick.Add([&] { ++clicks; });
    EXPECT_NEAR(Scrolled(view), 0, 0.01);
    Pull({}, { 0, 200 }, 10); // 1000 units a second
    EXPECT_NEAR(Scrolled(view), 190, 0.01); // the first ten only start it
    EXPECT_NEAR(view.Speed().y, 1000, 60);
    Up({ 0, 200 });
    Frames(4);
    EXPECT_NEAR(Scrolled(view), 190 + 500, 50); // speed / 2
    EXPECT_EQ(log, "start;left;still;");

    // A tap on a gliding list only stops it.
    Pull({}, { 0, 200 }, 5);
    Up({ 0, 200 });
    Frames(0.1);
    Tap({});
    const float stopped = Y(view);
    Frames(0.5);
    EXPECT_EQ(Y(view), stopped);
    EXPECT_EQ(clicks, 0);

    // A finger that rests before it leaves gives no speed.
    Pull({}, { 0, 100 }, 4);
    Frames(0.2);
    const float rested = Y(view);
    Up({ 0, 100 });
    Frames(0.5);
    EXPECT_NEAR(Y(view), rested, 1);
}

TEST_F(ScrollViewTest, AButtonLetsGoWhenItsListTakesTheFinger)
{
    MakeList(50);
    Node& row = *Input::HitAt({});
    row.Add<Button>();
    Down({});
    Frames(0.2);
    EXPECT_GT(row.Scale().x, 1.04f);
    // 15 is past the ten that start a drag. No Up follows, so the scale returns to 1 while the
    // finger is still down.
    Move({ 0, 15 });
    Frames(0.6);
    EXPECT_EQ(row.Scale().x, 1);
}

TEST_F(ScrollViewTest, BeyondItsEndItResistsAndSpringsBack)
{
    ScrollView& view = MakeList(50);
    Pull({}, { 0, -210 }, 10);
    const float pulled = -Scrolled(view);
    EXPECT_GT(pulled, 60);
    EXPECT_LT(pulled, 120);
    Up({ 0, -210 });
    Frames(1);
    EXPECT_NEAR(Scrolled(view), 0, 0.5);

    // A fling into the end swings over it a little, at any frame rate.
    for (const double frame : { 0.008, 0.05 }) {
        // 0.97 × 4500 = 4365 leaves 135 to the end, and the finger's 290 pass that before it
        // lifts.
        view.SetDragAmount(0, 0.97f);
        Pull({}, { 0, 300 }, 5);
        Up({ 0, 300 });
        float farthest = 0;
        for (int i = 0; i < 200; ++i) {
            Frame(frame);
            farthest = std::max(farthest, Scrolled(view) - 4500);
        }
        EXPECT_GT(farthest, 20);
        EXPECT_LT(farthest, 200);
        EXPECT_NEAR(Scrolled(view), 4500, 0.5);
    }
}

TEST_F(ScrollViewTest, CodeScrollsByShareAndScrollBarsFollow)
{
    ScrollView& view = MakeList(20);
    ScrollBar& bar = view.GetNode().Add<ScrollBar>();
    view.SetDragAmount(0, 0.5f);
    EXPECT_NEAR(Scrolled(view), 750, 0.01);
    // The node moves and the clip moves the opposite way, so the window stays in place while the
    // content passes.
    EXPECT_EQ(view.GetNode().Position(), -view.Group().ClipOffset());
    EXPECT_NEAR(view.DragAmount().y, 0.5f, 1e-4);
    // 20 rows leave 2000 - 500 = 1500 to scroll, so 750 + 150 = 900 is a share of 0.6.
    view.MoveRelative({ 0, 150 });
    EXPECT_NEAR(view.DragAmount().y, 0.6f, 1e-4);
    EXPECT_EQ(bar.Value(), 0); // it came later and knows nothing of the view
    // The result tells whether the content had to be moved back: not at 900 of 1500, but after the
    // jump of 5000.
    EXPECT_FALSE(view.RestrictWithinBounds(true));
    view.MoveRelative({ 0, 5000 });
    EXPECT_TRUE(view.RestrictWithinBounds(true));
    EXPECT_NEAR(view.DragAmount().y, 1, 1e-4);

    // Rows that go away leave no hole.
    Node& grid = *view.GetNode().Find("Grid");
    // Three rows of 100 remain in a window of 500, so the scroll position has to return to 0.
    for (size_t i = 3; i < 20; ++i) {
        grid.Child(i)->SetActive(false);
    }
    grid.Get<Grid>()->RepositionSoon();
    Frames(1);
    EXPECT_NEAR(Scrolled(view), 0, 0.5);
    EXPECT_FALSE(view.CanScroll({ 0, 1 }));
    view.SetPullsWhenFitting(true);
    Pull({ 0, 200 }, { 0, 100 }, 5);
    EXPECT_LT(Scrolled(view), -20);
    Up({ 0, 100 });
    Frames(1);
    EXPECT_NEAR(Scrolled(view), 0, 0.5);
    view.ResetPosition();
    EXPECT_NEAR(Scrolled(view), 0, 0.01);
}

TEST_F(ScrollViewTest, TheWheelDragsAndPulls)
{
    constexpr float kUp = 1, kDown = -1;
    ScrollView& view = MakeList(6); // one row doesn't fit
    int drags = 0;
    std::vector<float> pulls;
    view.onDragStarted.Add([&] { ++drags; });
    // The position is noted as the drag finishes, because the spring has brought the content back
    // before turn returns.
    view.onDragFinished.Add([&] { pulls.push_back(Scrolled(view)); });
    const auto turn = [&](float steps) {
        view.OnWheel(steps);
        Frames(2);
    };
    turn(kUp);
    EXPECT_EQ(drags, 0) << "at the end already";
    turn(kDown);
    turn(kDown);
    EXPECT_EQ(drags, 1);
    EXPECT_TRUE(pulls.empty()) << "not every list loads more";
    view.SetPullsWhenFitting(true);
    turn(kDown);
    ASSERT_EQ(pulls.size(), 1u);
    EXPECT_GT(pulls[0], 120);
    EXPECT_NEAR(Scrolled(view), 100, 0.5);
}

TEST_F(ScrollViewTest, NestedListsEachTakeTheirOwnDirection)
{
    ScrollView& outer = MakeList(20);
    Node& row = *outer.GetNode().Find("Grid/2");
    ScrollView& inner = MakeList(10, &row, false);
    const auto pull = [&](Vec2 by) {
        const Vec2 outerBefore = outer.GetNode().Position();
        const Vec2 innerBefore = inner.GetNode().Position();
        const Vec2 from = inner.GetNode().ToWorld(inner.Window().Center());
        Pull(from, from + by, 5);
        Frames(0.2);
        Up(from + by);
        Frames(0.1);
        return std::pair(outer.GetNode().Position() - outerBefore, inner.GetNode().Position() - innerBefore);
    };
    // Position is relative to the parent, so the inner list reads as unmoved although its row
    // travels 90 with the outer one.
    const auto [outerUp, innerUp] = pull({ 5, 100 });
    EXPECT_NEAR(outerUp.y, 90, 1);
    EXPECT_EQ(innerUp, Vec2());
    const auto [outerAcross, innerAcross] = pull({ -100, 20 });
    EXPECT_EQ(outerAcross, Vec2());
    EXPECT_NEAR(innerAcross.x, -90, 1);
}

TEST_F(ScrollViewTest, ADisabledForwarderKeepsItsCellsFromScrolling)
{
    ScrollView& view = MakeList(20);
    DragForward& forward = view.GetNode().Find("Grid/2")->Add<DragForward>();
    // The order matters: with the forwarder off the list stays put, so row 2 is still in the
    // middle under the finger for the second pass.
    for (const bool forwards : { false, true }) {
        forward.SetEnabled(forwards);
        Pull({}, { 0, 100 }, 5);
        Up({ 0, 100 });
        Frame();
        EXPECT_EQ(Scrolled(view) > 1, forwards);
    }
}

TEST_F(ScrollViewTest, ACarouselStopsWithAChildInItsMiddle)
{
    ScrollView& view = MakeList(8, &Interface::Root(), false);
    Node& grid = *view.GetNode().Find("Grid");
    CenterOnChild& center = grid.Add<CenterOnChild>();
    std::string log;
    center.onCenter.Add([&](Node& child) { log += child.Name() + ";"; });
    center.onFinished.Add([&] { log += "there;"; });
    Frame();
    // The list stands at the origin, so a cell's world x is its distance from the middle.
    const auto offCenter = [&](int child) { return grid.Child(static_cast<size_t>(child))->WorldPosition().x; };
    center.CenterOn(*grid.Child(0), true);
    EXPECT_NEAR(offCenter(0), 0, 0.5);
    log.clear();
    // 250 less the starting ten moves the content by 240, and cell 2 at 200 is the nearest.
    Pull({}, { -250, 0 }, 10);
    Frames(0.2);
    Up({ -250, 0 });
    Frames(1);
    EXPECT_NEAR(offCenter(2), 0, 0.5);
    EXPECT_EQ(log, "2;there;");
    Pull({}, { 45, 0 }, 3); // short, but meant
    Frames(0.2);
    Up({ 45, 0 });
    Frames(1);
    // The content moved 35, less than half a cell, so cell 2 was still the nearest. A short drag
    // goes one cell on in its direction all the same.
    EXPECT_NEAR(offCenter(1), 0, 0.5);
}
