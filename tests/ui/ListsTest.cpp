/*
 * Scrolls, taps and refills the lists, the tab bar, the page bar and the object pool, and checks
 * which nodes end up filled and active. The scrolling tests share one window: MakeView builds it,
 * MakeTemplate adds a cell as the pattern, and fill callbacks note each node's number in a map.
 * Numbers reduces that map to what is active, so tests compare places in the list and not nodes. A
 * Frame after each scroll lets the list catch up before the check.
 */
#include "engine/input/ClickListener.h"
#include "engine/widget/Label.h"
#include "tests/engine/InterfaceFixture.h"
#include "ui/lists/CScrollView.h"
#include "ui/lists/DynamicFlexibleSizeScrollView.h"
#include "ui/lists/GameObjectPool.h"
#include "ui/lists/GroupRow.h"
#include "ui/lists/InfiniteScroller.h"
#include "ui/lists/PageView.h"
#include "ui/widgets/TableContainer.h"

#include <algorithm>
#include <set>

namespace {

struct Row : ScrollerItem { };

class RowList : public InfiniteScroller<Row> { };

/// A window of 200 × 500 in which content scrolls.
class ListsTest : public InterfaceFixture {
protected:
    static Node& MakeView()
    {
        Node& view = Node::Make("view", &Interface::Root());
        auto& group = view.Add<DepthGroup>();
        group.SetClips(true);
        group.SetClip({}, { 200, 500 });
        view.Add<ScrollView>().SetContentPivot(Pivot::Top);
        return view;
    }
    static Node& MakeTemplate(Node& view, float height = 100)
    {
        Node& cell = MakeBox("cell", {}, { 200, height }, &view);
        cell.SetActive(false);
        return cell;
    }
    /// What a list has filled and shows, by place from the top.
    static std::set<int> Numbers(const Dict<const Node*, int>& shown)
    {
        // A reused node has its entry overwritten, so it counts under its latest number only. The
        // map keeps bare pointers: its nodes must still exist here.
        std::set<int> numbers;
        for (const auto& [node, number] : shown) {
            if (node->Active()) {
                numbers.insert(number);
            }
        }
        return numbers;
    }
    // Numbers outside the range don't matter, so a list may keep spare rows filled beyond the
    // window.
    static bool Covers(const std::set<int>& numbers, int first, int last)
    {
        for (int i = first; i <= last; ++i) {
            if (!numbers.contains(i)) {
                return false;
            }
        }
        return true;
    }
};

TEST_F(ListsTest, AGroupRowFillsAsManyCellsAsItHasValues)
{
    Node& view = MakeView();
    GroupRow row;
    std::string filled;
    row.ItemCallback = [&](int, GroupEnum, int, Node& cell) { filled += cell.Name() + " "; };
    row.Init(0, GroupEnum::Cell, 3, 60, MakeTemplate(view), view, { .vertical = true });
    row.UpdateIndex(4);
    row.SetPos(400);
    row.UpdateDeltaPos(-50);
    row.SetData(std::vector { 7, 8 });
    // Cells are named by row and column. The second lies at x = 1 × 60 and y = -400 - 50 = -450;
    // the third column has no value, so its cell is off.
    EXPECT_EQ(filled, "4_0 4_1 ");
    EXPECT_EQ(view.Find("4_1")->Position(), (Vec2 { 60, -450 }));
    EXPECT_FALSE(view.Find("4_2")->Active());
}

TEST_F(ListsTest, InfiniteScrollerReusesItsRows)
{
    Node& view = MakeView();
    RowList& list = view.Add<RowList>();
    list.setup.Prefab = MakeTemplate(view);
    list.setup.itemSize = { 200, 100 };
    Dict<const Node*, int> shown;
    list.Initialize(100, [&](Row& row) { shown[&row.GetNode()] = row.Index; });
    // Five rows of 100 fill the window of 500, and two more are kept in reserve.
    EXPECT_EQ(list.Items().size(), 7u);
    EXPECT_TRUE(Covers(Numbers(shown), 0, 6));

    const auto scroll = [&](float way) {
        view.Get<ScrollView>()->MoveRelative({ 0, way });
        Frame();
    };
    // Row 0 ends at 100 but is given up later: it is still there at 140 and gone at 160, when row
    // 7 has come in below.
    scroll(140);
    EXPECT_TRUE(Numbers(shown).contains(0));
    scroll(20);
    EXPECT_FALSE(Numbers(shown).contains(0));
    EXPECT_TRUE(Covers(Numbers(shown), 1, 7));
    // The way is now 140 + 20 + 5000 = 5160, so row 51, from 5100 to 5200, is at the upper edge.
    // Going back 5160 must bring the first rows again.
    scroll(5000);
    EXPECT_TRUE(Covers(Numbers(shown), 51, 57));
    scroll(-5160);
    EXPECT_TRUE(Covers(Numbers(shown), 0, 6));

    list.RefreshItems(3);
    EXPECT_EQ(Numbers(shown), (std::set { 0, 1, 2 }));
    list.SetTotalSize(0);
    EXPECT_TRUE(Numbers(shown).empty());
}

TEST_F(ListsTest, CScrollViewFillsWhatIsInTheWindow)
{
    Node& view = MakeView();
    CScrollView::Setup setup;
    setup.Prefab = MakeTemplate(view);
    setup.Size = { 100, 100 };
    setup.Limit = 2;
    CScrollView& list = CScrollView::ILAddComponent(view, setup);
    Dict<const Node*, int> shown;
    list.SetTotalCount(
        101,
        [&](int index, Node& cell) {
            // Noted before the throw, so cell 1 counts as filled; the others in the window must be
            // filled in spite of it.
            shown[&cell] = index;
            if (index == 1) {
                throw std::runtime_error("one bad cell");
            }
        },
        true);
    Frame();
    EXPECT_TRUE(Covers(Numbers(shown), 0, 9));
    // There are two cells to a line of 100: 2000 is 20 lines, so the window starts at cell 40 and
    // its five lines end at 49.
    view.Get<ScrollView>()->MoveRelative({ 0, 2000 });
    Frame();
    EXPECT_TRUE(Covers(Numbers(shown), 40, 49));
    list.Jump(1000);
    Frame();
    EXPECT_TRUE(Covers(Numbers(shown), 92, 100)); // the last line is half full
    // Only the first callback writes to `shown`, so this relies on it staying in use when an empty
    // one is passed.
    list.SetTotalCount(3, {}, true);
    Frame();
    EXPECT_EQ(Numbers(shown), (std::set { 0, 1, 2 }));
}

TEST_F(ListsTest, FlexibleListKeepsItsItemsTogether)
{
    Node& view = MakeView();
    auto& list = DynamicFlexibleSizeScrollView::ILAddComponent(view, {});
    list.Init(-400, 400, MakeTemplate(view), 8, 10);
    list.onInitItem = [](DFSItemCtrl& item, const Ptr<DFSItemData>& data) {
        item.GetNode().Get<Box>()->SetHeight(80 + static_cast<float>(data->Index % 3) * 40);
        item.SetData(data);
    };
    int asked = 0;
    list.onBottomAction = [&] { ++asked; };
    DynamicFlexibleSizeScrollView::Records records;
    for (int i = 0; i < 40; ++i) {
        records.push_back(MakePtr<DFSItemData>());
        records.back()->Index = i;
    }
    list.ShowAllItems(records, 0, {}, true);
    // The 40 items take 4760 and the 39 gaps of 10 another 390. Less the window of 500, that
    // leaves about 4650 to scroll, or 233 steps of 20, well within the 400.
    for (int i = 0; i < 400; ++i) {
        view.Get<ScrollView>()->MoveRelative({ 0, 20 });
        Frame();
        const auto items = list.GetItemList();
        for (size_t k = 1; k < items.size(); ++k) {
            const auto above = items[k - 1]->GetNode().Get<Box>();
            const auto below = items[k]->GetNode().Get<Box>();
            ASSERT_EQ(items[k]->Data->Index, items[k - 1]->Data->Index + 1);
            // Positions are middles and y grows upwards: the lower edge of one item, less the gap
            // of 10, must meet the upper edge of the next.
            ASSERT_NEAR(above->GetNode().Position().y - above->Height() / 2 - 10,
                below->GetNode().Position().y + below->Height() / 2, 0.1);
        }
        if (list.IsScrollInBottom()) {
            break;
        }
    }
    EXPECT_TRUE(list.IsScrollInBottom());
    // Pushing on at the end must not ask for more a second time.
    for (int i = 0; i < 100; ++i) {
        view.Get<ScrollView>()->MoveRelative({ 0, 20 });
        Frame();
    }
    EXPECT_EQ(asked, 1);
}

TEST_F(ListsTest, TabBarAsksBeforeItChanges)
{
    Node& tabs = Node::Make("tabs", &Interface::Root());
    for (int i = 0; i < 3; ++i) {
        Node& tab = MakeTouchable(Format("tab{0}", i), { static_cast<float>(i) * 100, 0 }, { 80, 40 }, &tabs);
        Node::Make("SP_Selected", &tab);
    }
    TableContainer& bar = TableContainer::ILAddComponent(tabs, { .tabs = tabs });
    std::string said;
    // Each change adds a digit, so the text keeps their order: "10" is tab 1 and then tab 0, with
    // nothing for the refused tab 2.
    bar.OnSelectIndexChanged.Add([&](int index) { said += ToText(index); });
    Tap({ 100, 0 });
    EXPECT_EQ(said, "1");
    EXPECT_EQ(bar.SelectName(), "tab1");
    EXPECT_TRUE(tabs.Find("tab1/SP_Selected")->Active());
    bar.SetSelectIndex(1); // nothing new
    bar.OnSelectIndexChanging = [](int index) { return index != 2; };
    Tap({ 200, 0 });
    EXPECT_EQ(bar.SelectIndex(), 1);
    Tap({ 0, 0 });
    EXPECT_EQ(said, "10");
    EXPECT_FALSE(tabs.Find("tab1/SP_Selected")->Active());
}

TEST_F(ListsTest, PageBarShowsWhereOneIs)
{
    Node& bar = Node::Make("bar", &Interface::Root());
    Node& grid = Node::Make("grid", &bar);
    MakeTouchable("page", {}, { 10, 10 }, &grid).Add<Label>();
    Node& left = MakeTouchable("left", { -300, 0 }, { 50, 50 });
    Node& right = MakeTouchable("right", { 300, 0 }, { 50, 50 });
    PageView pages;
    int picked = -1;
    pages.Init([&](int page) { picked = page; }, grid, left, right);
    const auto texts = [&] {
        std::string text;
        for (size_t i = 0; i < grid.ChildCount(); ++i) {
            text += grid.Child(i)->Active() ? grid.Child(i)->Get<Label>()->Text() + " " : "";
        }
        return text;
    };
    pages.SetPageCount(20);
    EXPECT_EQ(texts(), "1 2 3 ... 20 ");
    Tap({ 300, 0 });
    EXPECT_EQ(texts(), "2 3 4 ... 20 ");
    // Called directly, so it doesn't matter where the button lies. It is the last of five and
    // stands for page 20, which the callback gets as 19, counted from 0.
    ClickListener::On(*grid.Child(4)).onClick(*grid.Child(4));
    EXPECT_EQ(picked, 19);
    EXPECT_EQ(texts(), "16 17 18 19 20 ");
    pages.SetPageCount(2);
    EXPECT_EQ(texts(), "1 2 ");
}

TEST_F(ListsTest, PoolHandsOutTheSameObjectsAgain)
{
    Node& grid = Node::Make("grid", &Interface::Root());
    Node& first = Node::Make("cell", &grid);
    GameObjectPool pool(first);
    EXPECT_FALSE(first.Active());
    Node& a = pool.GetItem();
    Node& b = pool.GetItem();
    // The node given to the pool is its pattern and also the first object it hands out.
    EXPECT_EQ(&a, &first);
    pool.Release();
    EXPECT_FALSE(b.Active());
    EXPECT_EQ((std::set { &pool.GetItem(), &pool.GetItem() }), (std::set { &a, &b }));
    pool.Reset();
    EXPECT_EQ(grid.ChildCount(), 1u);
    EXPECT_EQ(pool.TotalCount(), 1u);
}

}
