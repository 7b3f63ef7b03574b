/*
 * Builds small screens from layout XML and compares the nodes with places, sizes and texts worked
 * out by hand. Screen() wraps a fragment in a screen element, has LayoutLibrary read it and builds
 * the nodes below the interface's root; Places() turns a node's children into one line of text to
 * compare. Errors logged on the way land in complaints, by which broken layouts are judged.
 * Positions count from the parent's middle, with y upwards.
 */
#include "engine/input/InputComponents.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/object/World.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/WidgetComponents.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class LayoutTest : public testing::Test {
protected:
    void SetUp() override
    {
        AddWidgetComponents();
        AddInputComponents();
        Interface::SetScreen({ 1280, 720 });
        // The sink holds this, so TearDown has to put the former one back before the fixture goes.
        _sink = Log::SetSink([this](Log::Level level, std::string_view line) {
            if (level == Log::Level::Error) {
                complaints.emplace_back(line);
            }
        });
    }
    void TearDown() override
    {
        Log::SetSink(_sink);
        World::Instance().Reset();
        // The screen's size outlives a test, and the one about regions changes it; the next test
        // has to find 1280 x 720 again.
        Interface::SetScreen({ 1280, 720 });
    }
    static Node& Screen(std::string_view inside)
    {
        const std::string xml = Format("<screen name=\"Test\">{0}</screen>", inside);
        return Build(LayoutLibrary::Instance().Read(xml, "test.xml"), &Interface::Root());
    }
    /// "name x,y" for each child.
    static std::string Places(const Node& node)
    {
        std::string places;
        for (size_t i = 0; i < node.ChildCount(); ++i) {
            const Node& child = *node.Child(i);
            // An inactive child gets a minus before its name, and places lose their decimals.
            places += Format("{0}{1}{2} {3:0},{4:0}", i > 0 ? "; " : "", child.Active() ? "" : "-", child.Name(),
                child.Position().x, child.Position().y);
        }
        return places;
    }

    std::vector<std::string> complaints;

private:
    Log::Sink _sink;
};

}

// Children lie in a column with a gap of 12 unless told otherwise. In the first case the frame
// becomes 20 + 12 + 40 = 72 high, so a has its middle at 36 - 10 = 26 and b at -36 + 20 = -16. A
// gap of * shares out what is left: 200 - 3 * 20 = 140 makes two gaps of 70, hence -90, 0 and 90.
// With side, a child leaves the column for a corner: 100 - 10 + 5 = 95.
TEST_F(LayoutTest, PlacesChildren)
{
    const struct {
        const char* xml;
        const char* places;
    } cases[] = {
        { R"(<frame><frame name="a" size="100x20"/><frame name="b" size="50x40"/></frame>)", "a 0,26; b 0,-16" },
        { R"(<frame size="400x200" from="top-left" pad="10"><frame name="a" size="100x20"/></frame>)", "a -140,80" },
        { R"(<frame><row gap="10" align="top"><frame name="a" size="20"/><frame name="b" size="40"/></row></frame>)",
            "a -25,10; b 15,0" },
        { R"(<frame><row gap="*" size="200x20"><frame name="{}" size="20" repeat="3"/></row></frame>)",
            "1 -90,0; 2 0,0; 3 90,0" },
        { R"(<frame><alt><frame name="a" size="20"/><frame name="b" size="20"/></alt></frame>)", "a 0,0; -b 0,0" },
        { R"(<frame size="200x100"><frame name="a" size="20" side="top-right" at="5,5"/><frame name="b" size="20" at="25%,-10"/></frame>)",
            "a 95,45; b 50,-10" },
        { R"(<frame><frame name="back" size="*"/><frame name="a" size="100x50"/><frame name="b" size="*x50"/></frame>)",
            "back 0,0; a 0,31; b 0,-31" },
        { R"(<frame><frame name="x{}" hidden="1" size="10" at="0,{}0" repeat="2..3"/></frame>)", "-x2 0,20; -x3 0,30" },
    };
    for (const auto& test : cases) {
        EXPECT_EQ(Places(*Screen(test.xml).Child(0)), test.places) << test.xml;
    }
    EXPECT_THAT(complaints, IsEmpty());
}

// With two rows the cells fill a column downwards before the next begins. The third cell thus
// starts a new one, at 20 beside a left pivot and at -20 beside a right one.
TEST_F(LayoutTest, AGridsColumnsBeginAtItsPivot)
{
    const std::string cells = R"(><frame name="{}" size="20" repeat="3"/></grid>)";
    for (const auto& [begin, places] : { std::pair(R"(<grid rows="2" pivot="top-left")", "1 0,0; 2 0,-20; 3 20,0"),
             std::pair(R"(<grid rows="2" pivot="top-right")", "1 0,0; 2 0,-20; 3 -20,0") }) {
        const Node& grid = *Screen(begin + cells).Child(0);
        // Lays the cells out on the spot, as the test runs no frame that could do it.
        grid.Get<Grid>()->Reposition();
        EXPECT_EQ(Places(grid), places);
    }
}

// The frame's size comes from the numbers that are fixed: 100 wide and 50 + 12 + 10 = 72 high,
// with the usual gap of 12. After that * and 50% can be worked out.
TEST_F(LayoutTest, SizesFollowTheParentOnceItIsKnown)
{
    const Node& screen = Screen(R"(<frame name="f"><sprite name="back" picture="white" size="*"/>
        <frame size="100x50"/><frame name="half" size="50%x10"/></frame>)");
    EXPECT_EQ(screen.Find("f/back")->Get<Widget>()->Size(), (Vec2 { 100, 72 }));
    EXPECT_EQ(screen.Find("f/half")->Get<Widget>()->Size(), (Vec2 { 50, 10 }));
}

// BigRow is a Row of another size, so what its use says passes through two templates: text reaches
// the label, 300x60 wins over 100x20, and the child takes the slot's place between the label and
// end.
TEST_F(LayoutTest, TemplatesTakeParametersAttributesAndChildren)
{
    const Node& screen = Screen(R"(
        <template name="Row" text="?"><frame size="100x20" flow="row"><label name="LB_{text}" text="{text}"/><slot/><frame name="end" size="5"/></frame></template>
        <template name="BigRow"><Row size="300x60"/></template>
        <BigRow name="mine" text="hi" at="7,8"><frame name="child_{text}" size="5"/></BigRow>)");
    const Node& row = *screen.Find("mine");
    EXPECT_EQ(row.Position(), (Vec2 { 7, 8 }));
    EXPECT_EQ(row.Get<Widget>()->Size(), (Vec2 { 300, 60 }));
    EXPECT_EQ(row.Find("LB_hi")->Get<Label>()->Text(), "hi");
    EXPECT_EQ(row.Child(1)->Name(), "child_{text}"); // the parameter is the template's own
    EXPECT_EQ(row.Child(2)->Name(), "end");
}

// What the frame says about paper and font holds for the label inside it. Of a text that begins
// with # and a number, the number alone is shown, and the node gets a tag.
TEST_F(LayoutTest, LabelsSuitWhatTheyLieOn)
{
    const Node& screen = Screen(R"(<frame on="paper" font="30"><label name="a" text="#1540 Start"/></frame>
        <label name="b" text="Level {0}" align="left" at="10,0"/>)");
    const Node& onPaper = *screen.Child(0)->Find("a");
    EXPECT_EQ(onPaper.Tag(), "replacedLabel");
    EXPECT_EQ(onPaper.Get<Label>()->Text(), "1540");
    EXPECT_EQ(onPaper.Get<Label>()->FontSize(), 30);
    EXPECT_FALSE(onPaper.Get<Label>()->Style().outlined);
    EXPECT_TRUE(screen.Find("b")->Get<Label>()->Style().outlined);
    EXPECT_EQ(screen.Find("b")->Position(), (Vec2 { 10, 0 })); // where the text begins
}

// On 1560 x 720 the left edge is at -780 and a lies at -780 + 40 + 50 = -690, with 40 left free
// for a notch. On 960 x 720 the width stays 1280 units and the height grows to 960, so a lies at
// 480 - 15 = 465.
TEST_F(LayoutTest, RegionsHoldOnToTheirSideAndLeaveRoomForANotch)
{
    const struct {
        Vec2 screen;
        Vec2 topLeft;
        Vec2 right;
    } cases[] = {
        { { 1280, 720 }, { -590, 345 }, { 620, 0 } },
        { { 1560, 720 }, { -690, 345 }, { 720, 0 } },
        { { 960, 720 }, { -590, 465 }, { 620, 0 } },
    };
    for (const auto& test : cases) {
        Interface::SetScreen(test.screen);
        const Node& screen = Screen(R"(<region name="an_tl"><frame name="a" size="100x30"/></region>
            <region name="AN_RIGHT"><frame name="b" size="40"/></region>)");
        EXPECT_EQ(screen.Find("an_tl/a")->WorldPosition(), test.topLeft);
        EXPECT_EQ(screen.Find("AN_RIGHT/b")->WorldPosition(), test.right);
    }
}

// Each case expects exactly one complaint. XML that can't be read gives no nodes; a wrong
// attribute is passed over and its node stays; an unknown element costs its neighbour nothing. The
// line told is where the element begins, as with the label whose txt stands a line further down.
TEST_F(LayoutTest, ABrokenLayoutSaysWhereAndStaysUsable)
{
    const struct {
        const char* xml;
        const char* complaint;
        size_t children;
    } cases[] = {
        { "\n<frame>\n</screen>", "test.xml:3: ", 0 },
        { "\n<Nonsense/><frame/>", "test.xml:2: there is no element, template or component <Nonsense>", 1 },
        { "<label\n txt='a'/>", "test.xml:1: <label> can't have txt=\"a\"", 1 },
        { "<frame><TweenScale style='pingpong'/></frame>", "<TweenScale> can't have style=\"pingpong\"", 1 },
        { "<frame><TweenScale to='1,l'/></frame>", "<TweenScale> can't have to=\"1,l\"", 1 },
        { "<scroll movement='sideways'/>", "<scroll> can't have movement=\"sideways\"", 1 },
        { "<frame at='--5,0'/>", "at can't be --5,0", 1 },
        { "<frame size='20y30'/>", "size can't be 20y30", 1 },
        { "<frame hidden='true'/>", "hidden can't be true", 1 },
        { "<template name='T'><label/></template><T color='blu'/>", "color can't be blu", 1 },
        { "<template name='T' text=''><label text='{txt}'/></template><T/>", "the braces in {txt}", 1 },
        { "<template name='T'><frame><T/></frame></template>\n<T/>", "<T> is empty or uses itself", 1 },
        { "<frame side='topright'/>", "test.xml:1: side can't be topright", 1 },
        { "<label color='blu'/>", "test.xml:1: color can't be blu", 1 },
        { "<row depth='1'><frame/></row>", "test.xml:1: <row> makes no node", 1 },
    };
    for (const auto& test : cases) {
        // Complaints pile up over the whole test, and ElementsAre would also see those of the
        // cases before.
        complaints.clear();
        const Node& screen = Screen(test.xml);
        EXPECT_THAT(complaints, ElementsAre(HasSubstr(test.complaint))) << test.xml;
        EXPECT_EQ(screen.ChildCount(), test.children) << test.xml;
    }
}
