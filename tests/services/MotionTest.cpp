/*
 * Runs animated and scrolling widgets inside a started game and compares positions, sizes and
 * texts with worked-out numbers. The tests build their own nodes, let game time pass and then read
 * the nodes back. The grids report each cell they fill through callbacks, so the collected text
 * shows which rows were filled and in what order.
 */
#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "screens/tips/UI_Tips.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Page.h"
#include "ui/lists/QoLoopMarqueeGrid.h"
#include "ui/lists/QoLoopScrollGrid.h"
#include "ui/motion/AnimalMovements.h"
#include "ui/motion/CameraScaleCtrl.h"
#include "ui/motion/Highlights.h"
#include "ui/motion/TweenJump.h"
#include "util/Shortcuts.h"
#include "util/goods/ItemLook.h"

class MotionJourney : public Journey { };

TEST_F(MotionJourney, AJumpRisesAndAFingerWaits)
{
    StartAsVeteran();
    Node& ball = Node::Make("ball", &Interface::Root());
    TweenJump::Begin(ball, 1, { 100, 0 }, 80).SetProgress(0.5f);
    // Halfway along a parabola, 80 * 0.5 * 0.5 gives 20, so the peak is a quarter of the 80 passed
    // in.
    EXPECT_EQ(ball.Position(), (Vec2 { 50, 20 }));
    TweenJump::Begin(ball, 0, { 7, 7 }, 80);
    EXPECT_EQ(ball.Position(), (Vec2 { 7, 7 }));

    At("BT_Mail").Add<FingerRun>();
    Wait(5);
    EXPECT_FALSE(Shows("BT_Mail/Finger_normal"));
    Wait(1.5f);
    EXPECT_TRUE(Shows("BT_Mail/Finger_normal"));
}

TEST_F(MotionJourney, AZoomStopsAtThePanelsEdge)
{
    StartAsVeteran();
    Node& panel = Node::Make("panel", &Interface::Root());
    Node& target = Node::Make("3", &panel);
    target.SetPosition({ 630, 10 });
    CameraScaleCtrl& zoom = panel.Add<CameraScaleCtrl>();
    zoom.mUIPanel = panel;
    zoom.mPanelSize = { 1280, 720 };
    zoom.LookAt(target);
    Wait(1);
    // The view doubles: 10 * -2 gives -20, but 630 * -2 would be -1260, past the panel's edge, so
    // x stops at half the width, -640.
    EXPECT_NEAR(panel.Position().x, -640, 0.1);
    EXPECT_NEAR(panel.Position().y, -20, 0.1);
    zoom.mLookAnim = { 0, 1, 0, 0, 5, 1, 0, 0 }; // flat
    zoom.ResetView();
    Wait(0.1f);
    EXPECT_EQ(panel.Scale().x, 1);
    EXPECT_NEAR(panel.Position().x, 0, 0.1);
}

TEST_F(MotionJourney, AGroupedGridUsesItsRowsAgain)
{
    StartAsVeteran();
    Node& view = Node::Make("view", &Interface::Root());
    view.Add<DepthGroup>();
    view.Add<ScrollView>();
    auto& grid = Node::Make("grid", &view).Add<QoLoopMarqueeGrid2>();
    grid.CellTemplate = grid.HeadTemplate = Node::Make("cell", &view);
    grid.CellCountPerLine = 2;
    grid.CellSize = grid.HeadSize = { 100, 100 };
    grid.BottomRight = { 200, -400 };
    std::string filled;
    grid.OnHeadUpdateCallback = [&](int, const std::string& name, Node&) { filled += name; };
    grid.OnCellUpdateCallback
        = [&](int, const std::string&, int, int value, Node&) { filled += std::to_string(value); };
    grid.SetData("a", { 1, 2, 3, 4, 5 });
    grid.SetData("b", std::vector(1000, 7));
    grid.SetData("c", { 9 });
    grid.AfterSetData();
    grid.Reflesh();
    // The view is 400 high, enough for four rows, yet six are filled: a, 12, 34, 5, b and 77. The
    // other 998 values of b wait until they are scrolled to.
    EXPECT_EQ(filled, "a12345b77");
    // The rows are 50700 high in all: three heads, 3 + 500 + 1 lines of cells, 100 each. Less the
    // view's 400 that leaves 50300, the very end, where the last rows are 77, c and 9.
    view.SetPosition({ 0, 50300 });
    grid.OnFrame();
    EXPECT_TRUE(filled.ends_with("7c9")) << filled;
    // Far fewer nodes than the 1006 values, so rows that left the view must serve again.
    EXPECT_LT(grid.GetNode().ChildCount(), 20u);
}

TEST_F(MotionJourney, AMarqueeGoesRoundItsValues)
{
    StartAsVeteran();
    Node& grid = Node::Make("Grid", &Interface::Root());
    Node::Make("TV_Prefab", &grid);
    QoLoopMarqueeGrid& marquee = grid.Add<QoLoopMarqueeGrid>();
    std::string shown;
    marquee.OnCellUpdateCallback = [&](int, int value, Node&) { shown += ToText(value); };
    marquee.CellRowCount = 2; // fewer than there are rows
    marquee.CellCountPerLine = 2;
    marquee.Init();
    marquee.SetData({ 1, 2, 3, 4, 5 });
    marquee.AfterSetData();
    marquee.Reflesh();
    EXPECT_EQ(shown, "1234");
    Wait(3);
    // Two more rows have come in: one ends the list with 5, and the next starts again at 1.
    EXPECT_EQ(shown, "1234512");
}

TEST_F(MotionJourney, ALeftEdgeKeepsClearOfTheNotch)
{
    StartAsVeteran({ .width = 1560 });
    const Node& screen = Build(LayoutLibrary::Instance().Read(R"(<screen name="Notched">
        <sprite name="Strip" picture="ui-card" size="400x60" at="0,0"><UI_ViewScreenFit/></sprite></screen>)",
                                   "test"),
        &Interface::Root());
    Wait(1);
    const Node& strip = *screen.FindDeep("Strip");
    const Rect box = strip.Get<Widget>()->LocalBox();
    // A centred strip 400 wide runs from -200 to 200. Only its left edge moves in, by 80, so the
    // strip gets narrower instead of sliding.
    EXPECT_FLOAT_EQ(strip.Position().x + box.min.x, -120);
    EXPECT_FLOAT_EQ(strip.Position().x + box.max.x, 200);
}

TEST_F(MotionJourney, AGlowHasItsItemsQualityAndAGlassGrowsWithItsSprite)
{
    StartAsVeteran();
    const Node& screen = Build(LayoutLibrary::Instance().Read(R"(<screen name="Shiny">
        <sprite name="Icon" picture="ui-card" size="200x150">
          <QoGlassTools glassSpriteName="white" InitialSize="100,100" glassInitialSize="40,20" offset="10,10"/>
        </sprite></screen>)",
                                   "test"),
        &Interface::Root());
    Node& icon = *screen.FindDeep("Icon");
    icon.Add<ItemLightRun>().Init(80001);
    Wait(1);
    // The icon is 2 times as wide and 1.5 times as high as InitialSize, so 40x20 becomes 80x30 and
    // the offset 10,10 becomes 20,15.
    EXPECT_EQ(icon.Find("glass")->Get<Widget>()->Size(), Vec2(80, 30));
    EXPECT_EQ(icon.Find("glass")->Position(), Vec2(20, 15));
    const Node& qualities = *icon.Find("ItemLightUpPrefab(Clone)/offset_x/offset_y/offset_z");
    ASSERT_GE(qualities.ChildCount(), 6u);
    for (size_t i = 0; i < qualities.ChildCount(); ++i) {
        // Children count from 0 and colours from 1, so exactly the child before the colour's
        // number is lit.
        EXPECT_EQ(qualities.Child(i)->Active(), static_cast<int>(i) + 1 == Util::GetItemColor(80001)) << i;
    }
}

TEST_F(MotionJourney, AStrollerKeepsToItsHillAndTalksWhenTapped)
{
    StartAsVeteran();
    const View hill = Node::Make("Hill", &UI_Tips::Instance()->GetNode());
    Node& animal = Kit::PageNode(hill, "WalkingAnimal").Show()["Stroller"].GetNode();
    animal.Get<AnimalMovements>()->InitAnimal(10001, 0, 0, "", {}, {}, 501, 300);
    float furthest = 0;
    for (int second = 0; second < 30; ++second) {
        Wait(1);
        // The hill is a circle of radius 1800 around (0, -1800). At x = 700, for example, y has to
        // be about -142.
        EXPECT_NEAR((animal.Position() + Vec2 { 0, 1800 }).Length(), 1800, 0.1);
        furthest = std::max(furthest, std::abs(animal.Position().x));
    }
    EXPECT_GT(furthest, 100);
    EXPECT_LE(furthest, 700);

    // Halted and put on the hilltop, so that the tap finds it where it stands.
    animal.Get<AnimalMovements>()->fMoveSpeed = 0;
    animal.SetPosition({});
    Tap("Stroller");
    EXPECT_NE(Read("Stroller/LB_Talk"), "");
    Shot("stroller");
    Wait(3.5f);
    EXPECT_FALSE(Shows("Stroller/TalkFrame"));
}
