#include "InterfaceFixture.h"

#include "engine/widget/Anchor.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Table.h"

namespace {

class LayoutTest : public InterfaceFixture {
protected:
    static Node& MakeParent(std::initializer_list<Vec2> sizes)
    {
        Node& parent = Node::Make("Parent", &Interface::Root());
        for (const Vec2 size : sizes) {
            MakeBox("item" + ToText(parent.ChildCount() + 7), { 1, 1 }, size, &parent);
        }
        return parent;
    }
    static std::string Places(const Node& parent)
    {
        std::string places;
        for (size_t i = 0; i < parent.ChildCount(); ++i) {
            const Vec2 place = parent.Child(i)->Position();
            places += Format("{0},{1} ", place.x, place.y);
        }
        return places;
    }
};

}

TEST_F(LayoutTest, GridsFillLinesFromTheirPivot)
{
    const struct {
        Grid::Flow flow;
        int perLine;
        Pivot pivot;
        std::string_view places;
    } cases[] = {
        { Grid::Flow::Across, 0, Pivot::TopLeft, "0,0 10,0 20,0 30,0 40,0 " },
        { Grid::Flow::Across, 2, Pivot::TopLeft, "0,0 10,0 0,-20 10,-20 0,-40 " },
        { Grid::Flow::Down, 3, Pivot::TopLeft, "0,0 0,-20 0,-40 10,0 10,-20 " },
        { Grid::Flow::Across, 2, Pivot::Center, "-5,20 5,20 -5,0 5,0 -5,-20 " },
        { Grid::Flow::Across, 2, Pivot::BottomRight, "-10,40 0,40 -10,20 0,20 -10,0 " },
    };
    for (const auto& c : cases) {
        Node& parent = MakeParent({ {}, {}, {}, {}, {} });
        Grid& grid = parent.Add<Grid>();
        grid.SetCellSize({ 10, 20 });
        grid.SetFlow(c.flow);
        grid.SetPerLine(c.perLine);
        grid.SetPivot(c.pivot);
        grid.Reposition();
        EXPECT_EQ(Places(parent), c.places);
    }
}

TEST_F(LayoutTest, HiddenChildrenTakeNoPlaceAndNamesSortByNumber)
{
    Node& parent = MakeParent({ {}, {}, {}, {} }); // item7 to item10
    parent.Child(1)->SetActive(false);
    parent.Child(3)->SetIndex(0);
    Grid& grid = parent.Add<Grid>();
    grid.SetSorting(Layout::Sorting::Name);
    Frame();
    EXPECT_EQ(Places(parent), "200,0 0,0 1,1 100,0 ");
    grid.SetCompare([](const Node& a, const Node& b) { return a.Name() > b.Name(); });
    grid.RepositionSoon();
    EXPECT_EQ(Places(parent), "200,0 0,0 1,1 100,0 ");
    Frame();
    EXPECT_EQ(Places(parent), "200,0 100,0 1,1 0,0 ");
}

TEST_F(LayoutTest, TablesGiveEachColumnAndRowTheRoomItNeeds)
{
    Node& parent = MakeParent({ { 100, 20 }, { 40, 60 }, { 60, 30 } });
    Table& table = parent.Add<Table>();
    table.SetColumns(2);
    table.SetPadding({ 5, 1 });
    table.Reposition();
    EXPECT_EQ(Places(parent), "55,-11 135,-31 35,-78 ");
    table.SetColumns(1);
    table.SetPadding({});
    table.SetUpward(true);
    table.SetPivot(Pivot::BottomLeft);
    table.Reposition();
    EXPECT_EQ(Places(parent), "50,10 20,50 30,95 ");
    EXPECT_EQ(*Bounds::Below(parent, parent), (Rect { { 0, 0 }, { 100, 110 } }));
}

TEST_F(LayoutTest, AnchorsFollowTheDisplayAndTheirContainer)
{
    Node& node = Node::Make("Corner", &Interface::Root());
    Anchor& anchor = node.Add<Anchor>();
    anchor.SetSide(Pivot::TopRight);
    Frame();
    EXPECT_EQ(node.WorldPosition(), (Vec2 { 640, 360 }));
    Interface::SetScreen({ 1560, 720 });
    anchor.SetOffset({ -40, 0 });
    Frame();
    EXPECT_EQ(node.WorldPosition(), (Vec2 { 740, 360 }));

    Node& container = MakeBox("Container", { 100, 0 }, { 200, 100 });
    Input::GetHooks().anchorContainer = [&]() -> Maybe<Node> { return container; };
    anchor.SetRunsOnlyOnce(false);
    Frame();
    EXPECT_EQ(node.WorldPosition(), (Vec2 { 160, 50 }));
    container.SetPosition({ 0, 0 });
    Frame();
    EXPECT_EQ(node.WorldPosition(), (Vec2 { 60, 50 }));
}
