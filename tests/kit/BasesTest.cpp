/*
 * Builds small screens from XML strings, drives the shared page, tab, list, label and badge
 * classes, and reads the result back from nodes or callbacks. Lay puts the nodes below the
 * interface root and Touch taps them there, while DicePage and ShopTabs record what their base
 * classes call. Tables, player data and the server clock live in singletons, so a test sets them
 * before the calls that read them.
 */
#include "core/events/Events.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/Sprite.h"
#include "tables/events/CalendarTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tests/core/TableRows.h"
#include "tests/ui/TestClient.h"
#include "ui/bases/GradeBadge.h"
#include "ui/bases/SubView.h"
#include "ui/bases/TabView.h"
#include "ui/bases/UILabelExpand.h"
#include "ui/bases/UI_TabView.h"
#include "ui/lists/ListKinds.h"
#include "ui/widgets/TableContainer.h"
#include "util/Objects.h"
#include "util/Time.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

class BasesTest : public TestClient {
protected:
    BasesTest() { UIFactory::Instance().LoadingPanel->SetActive(false); }

    // The enclosing screen element lets a test pass several elements side by side, or none.
    static View Lay(std::string_view xml)
    {
        return Build(
            LayoutLibrary::Instance().Read("<screen>" + std::string(xml) + "</screen>", "test"), &Interface::Root());
    }
    static void Touch(View view) { Tap(Interface::Root().ToLocal(view.GetNode().WorldPosition())); }
};

// Defines the Ranks template and the tab buttons; a test appends its own Ranks elements, which
// must come after the template.
constexpr std::string_view kListAndTabs = R"(
  <template name="Ranks"><frame size="300x300" flow="over"><scroll name="Scroll View" size="*">
    <RankActivityScrollViewHandle Prefab="Row" itemSize="280,70"/><Card name="Row" size="280x64" hidden="1"/></scroll></frame></template>
  <frame name="FR_Buttons" flow="row" at="0,300"><TableContainerHandle tabs="."/><Tab name="Tab{}" text="{}" repeat="3"/></frame>)";

struct DicePage final : SubView {
    using SubView::SubView;
    // The same number as in GetCurEventEndTime(48) below; the countdown is checked against the end
    // of that event.
    int SubViewType() const override { return 48; }
    void OnPanelOpen() override
    {
        Listen(EID_RefreshEvent, [this] { ++heard; });
    }
    void OnPanelClose() override { }
    int heard = 0;
};

class ShopTabs final : public UI_TabView {
public:
    EUIResID ResID() const override { return UIID_Setting; }
    void Initialize() override
    {
        // The container starts without buttons. They are made from TabButtonObj, one for each
        // entry of GetTabBtnsByConfig.
        TableContainer = ::TableContainer::ILAddComponent(Ui("Tabs").GetNode(), std::vector<Ref<ToggleButton>>());
        TabButtonObj = Ui("Tab").GetNode();
    }
    std::vector<int> selected;

private:
    void onSelectIndex(int index) override { selected.push_back(index); }
    std::vector<Ptr<TabButtonInfo>> GetTabBtnsByConfig() override
    {
        return { MakePtr<TabButtonInfo>(), MakePtr<TabButtonInfoWithIcon>() };
    }
    void SetTabTitleName(ToggleButton&, const TabButtonInfo&) override { }
};

}

TEST_F(BasesTest, AnActivitysPageCountsDownThroughItsRanking)
{
    const View view = Lay(R"(<label name="LB_Time" hidden="1"/>)");
    DicePage page(nullptr, view, {});
    PlayerLevel::Instance().Level = 60;
    PlayerProfile::Instance().RegisteTimeData = Util::GetCurrentDateTime().AddDays(-3447).Ticks(); // in its last round
    const DateTime end = TableMainActivity::Instance().GetCurEventEndTime(48);
    const auto at = [&](double rest) {
        // Sets the offset so that UtcNow plus it lies `rest` seconds before the end; a negative
        // rest lies after it. It is worked out anew at each call, so the calls do not add up.
        Util::ServerToLocalTimeDelta = (end.AddSeconds(-rest) - DateTime::UtcNow()).Ticks();
        return &page;
    };
    const Label& time = *view["LB_Time"].Get<Label>();
    // The extra half second absorbs the time that the test itself takes, so that 90000 whole
    // seconds, or 25 hours, are still left.
    EXPECT_FALSE(at(90000.5)->UpdateInvertalTime());
    EXPECT_EQ(time.Text(), Util::GetTime03Simple04(90000));
    EXPECT_FALSE(at(7230)->UpdateInvertalTime2());
    EXPECT_EQ(time.Text(), Util::GetTime05(7230));
    EXPECT_TRUE(view["LB_Time"].Shown() && page.Config());

    EXPECT_TRUE(at(-5)->UpdateInvertalTime());
    EXPECT_FALSE(page.Config());
    // Five seconds after the end the first countdown is over, but the second one goes on with
    // another text. It reports its end in the check at 30 days.
    EXPECT_FALSE(page.UpdateInvertalTime2());
    EXPECT_EQ(time.Text(), Util::GetLanguageStr(20450));
    EXPECT_TRUE(at(-30 * 86400)->UpdateInvertalTime2());
    // The clock still stands 30 days past the end; a page without LB_Time must cope with that too.
    EXPECT_TRUE(DicePage(nullptr, Lay(""), {}).UpdateInvertalTime());

    page.Open();
    // Opening twice must not listen twice: the event sent next counts once, and the one after
    // closing not at all.
    page.Open();
    EventManager::Instance().SendEvent(EID_RefreshEvent, nullptr, true);
    page.Close();
    EventManager::Instance().SendEvent(EID_RefreshEvent, nullptr, true);
    EXPECT_EQ(page.heard, 1);
}

TEST_F(BasesTest, ATabbedScreenDrawsItsFirstTabAtEveryOpening)
{
    const View view = Lay(R"(<grid name="Tabs"><Tab name="Tab" text="A" repeat="1..1"/></grid>)");
    ShopTabs& screen = view.GetNode().Add<ShopTabs>();
    screen.selected.clear();
    screen.OnPanelOpen(nullptr);
    Step();
    const View second = *view["Tabs"].GetNode().Child(1);
    Touch(second);
    EXPECT_TRUE(second["SP_Selected"].Shown());
    screen.OnPanelOpen(nullptr);
    // The first opening gives 0 and the tap gives 1. Opening again from the second tab selects 0
    // twice, once more than the first time.
    EXPECT_EQ(screen.selected, (std::vector { 0, 1, 0, 0 }));
}

TEST_F(BasesTest, TabsFillTheirListsWithTheirOwnRows)
{
    std::map<int, int> rowsOfTab;
    // Keeps the highest index plus one, which is the number of rows that a tab has filled.
    const auto fill = [&](ScrollerItem& cell, int tab) { rowsOfTab[tab] = std::max(rowsOfTab[tab], cell.Index + 1); };
    const auto count = [](int tab) { return 3 - tab; };
    const View one = Lay(std::string(kListAndTabs) + R"(<Ranks name="Awards"/>)");
    TabView& awards = one["Awards"].GetNode().Add<TabView>();
    awards.Init(3, fill, count);
    awards.SetSelectIndex(2);
    // Tab 0 is filled by Init with 3 - 0 rows and tab 2 by the selection with 3 - 2. Tab 1 was not
    // opened and has no entry.
    EXPECT_EQ(rowsOfTab, (std::map<int, int> { { 0, 3 }, { 2, 1 } }));

    rowsOfTab.clear();
    const View three = Lay(std::string(kListAndTabs)
        + R"(<Ranks name="FR_PersonalRank"/><Ranks name="FR_ClubRank"/><Ranks name="FR_Leader"/>)");
    TabViews& ranks = three.GetNode().Add<TabViews>();
    ranks.Init(std::array { 1, 1 }, fill);
    // Two numbers without a count do not suit the three lists and must leave an error. The same
    // object can then be set up properly.
    EXPECT_NE(Errors(), "");
    ranks.Init(std::array { 0, 0, 0 }, fill, count);
    ranks.SetSelectIndex(1);
    EXPECT_EQ(rowsOfTab, (std::map<int, int> { { 0, 3 }, { 1, 2 } }));
    EXPECT_TRUE(three["FR_ClubRank"].Shown() && !three["FR_PersonalRank"].Shown());
}

TEST_F(BasesTest, SevenStonesLieInThreeRows)
{
    const View view
        = Lay(R"(<scroll name="List" size="440x400"><frame name="Grid"><Item name="FR_Prefab"/></frame></scroll>)");
    std::map<int, Vec2> places;
    // The position is read inside the callback, so a cell must be put in its place before it is
    // filled.
    view["List"].GetNode().Add<StoneScrollView>().Initialize(
        7, [&](ScrollerItem& cell) { places[cell.Index] = cell.GetNode().Position(); });
    ASSERT_EQ(places.size(), 7u);
    EXPECT_EQ(places[2] - places[0], (Vec2 { 280, 0 }));
    // Three stones to a row: stone 2 ends the first row, 280 to the right of stone 0, and stone 6
    // begins the third, 260 below it.
    EXPECT_EQ(places[6] - places[0], (Vec2 { 0, -260 }));
}

TEST_F(BasesTest, IconsStandInTheGapsOfALabelAndAreUsedAgain)
{
    const View view = Lay(R"(<label name="Task" size="700x120" font="body"/>)")["Task"];
    const auto icons = [&] { return view.GetNode().AllBelow<Sprite>(false); };
    UILabelExpand::UpdateIconAndText(view.Get<Label>(), R"(Win<img="icon-coin">and<img="icon-cup">now <img="a b">)");
    // Each icon tag gives way to six spaces, over which its sprite stands. A name with a blank in
    // it is no icon, so that tag stays as text.
    EXPECT_EQ(view.Get<Label>()->Text(), R"(Win      and      now <img="a b">)");
    ASSERT_EQ(icons().size(), 2u);
    EXPECT_GT(icons()[1]->GetNode().Position().x, icons()[0]->GetNode().Position().x + 56);
    Shot("kit-icons.png");
    UILabelExpand::UpdateIconAndText(view.Get<Label>(), R"(<img="icon-key">)");
    EXPECT_EQ(icons().size(), 1u);
    UILabelExpand::UpdateIconAndText(view.Get<Label>(), "none");
    EXPECT_TRUE(icons().empty());
    // Both icon nodes are still there though no sprite shows: they are hidden and kept for the
    // next text, not destroyed.
    EXPECT_EQ(view.GetNode().ChildCount(), 2u);
}

TEST_F(BasesTest, TheGradeBadgeTellsWhatTheGradeAddsInItsMode)
{
    const View view = Lay(R"(<region name="an_center"><GradeBadge/></region>)");
    RefreshGradeIcon(view, UIID_ArcadeMode);
    EXPECT_FALSE(view["FR_Right"].Shown());

    LoadRows(TableGradeRight::Instance(),
        { { { 0, "1" }, { 2, "7" }, { 3, "0.1" }, { 6, "second {0}" } },
            { { 0, "2" }, { 2, "2" }, { 3, "0.05" }, { 6, "first {0}" } },
            { { 0, "3" }, { 2, "22" }, { 3, "2" }, { 6, "{0} more" } } });
    for (const int right : { 1, 2, 3 }) {
        PlayerLevel::Instance().GradeRightLevels.Set(right, 1);
    }
    // Rows 1 and 2 both serve the arcade mode: 0.1 + 0.05 is shown as 15%, in the wording of row
    // 2. Row 3 serves the boss mode, where the 2 stays a plain number.
    for (const auto& [mode, text] : { std::pair { UIID_CoopeationBoss, "2 more" }, { UIID_ArcadeMode, "first 15%" } }) {
        RefreshGradeIcon(view, mode);
        EXPECT_EQ(view["LB_Right"].Get<Label>()->Text(), text);
    }
    Touch(view["SP_Te"]);
    EXPECT_TRUE(view["FR_RightTips"].GetNode().ActiveInTree());
    Shot("kit-badge.png");
}
