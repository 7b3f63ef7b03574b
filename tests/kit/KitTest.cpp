/*
 * Drives one sample window through taps, events and clock steps, and checks what the kit shows,
 * asks of the server and lets go of. The fixture registers two layouts, builds the window and adds
 * SampleScreen, whose tabs tie the buttons to their pages. GoalsPage counts its drawings and
 * openings, so a test can tell a refresh from a new opening. Other tests fill the widgets of the
 * window directly, after selecting the tab on which they stand. The last test needs no client and
 * checks how text from the server is split.
 */
#include "ui/kit/Kit.h"

#include "core/Ticking.h"
#include "core/events/Events.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerWallet.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/widget/Sprite.h"
#include "features/guild/GVGManager.h"
#include "net/requests/GiftRequests.h"
#include "tables/stages/StageLayoutTables.h"
#include "tests/ui/TestClient.h"
#include "util/Time.h"
#include "util/room/FormationJson.h"
#include "util/text/ServerText.h"

namespace {

// The number under which the request of AskServer is found in Sent() and answered by Reply; the
// two must go together.
constexpr int kAsked = 2200;
void AskServer() { NetManager::RequestGetGradeAward(1); }

// FR_Ranks and FR_Rest stand in the window from the start. The goals page is missing here because
// its tab names the layout "KitSamplePage" instead.
constexpr std::string_view kSampleWindow = R"(<screen>
  <region name="an_center">
    <BigWindow title="Kit">
      <SideTabs><Tab name="BT_Goals" text="Goals"/><Tab name="BT_Ranks" text="Ranks"/><Tab name="BT_Rest" text="Rest"/></SideTabs>
      <frame name="FR_Pages" size="940x560" at="0,-16" flow="over">
        <Panel name="FR_Ranks"><LongRows name="Ranks"><RankRow icon="icon-cup"/></LongRows></Panel>
        <frame name="FR_Rest" size="*" flow="over">
          <Formation name="Tree" at="-220,60"/>
          <Shelf name="Packs" size="400x100" at="0,-220" empty="" centered="1"><frame size="88x90"/></Shelf>
          <col at="240,20" gap="14">
            <row gap="14"><UnitCell name="Animal"/><UnitCell name="Board"/><PlayerHead name="Me"/></row>
            <Attribute name="Attack"/><Stars name="Stars"/><Countdown name="Time"/><Price name="Cost"/>
            <PriceBtn name="BT_Buy"/><PriceBtn name="BT_Free" text="Draw" size="280x84"/>
          </col>
        </frame>
      </frame>
    </BigWindow>
    <Celebration name="FR_Won" title="Won"><Items name="Won" pivot="center"/></Celebration>
  </region></screen>)";

constexpr std::string_view kSamplePage = R"(<screen>
  <Panel size="940x560"><Rows name="Goals"><Card gap="*">
    <col align="left" gap="4"><label name="LB_Name" align="left" size="300x"/><Progress name="Progress"/></col>
    <Items name="Awards"/><Claim name="Claim"/>
  </Card></Rows></Panel></screen>)";

class GoalsPage final : public Page {
public:
    void Refresh() override
    {
        ++drawn;
        Kit::Fill(Ui("Goals"), steps, [this](View row, int step, int index) {
            row["LB_Name"].Text("Cut 10 ropes");
            Kit::ShowProgress(row["Progress"], step, 10);
            // The item -5 is unknown and takes no cell, so the row has cells 0 to 2.
            Kit::ShowItems(row["Awards"], { { 80001, 15000 }, { -5, 1 }, { 80004, 20 }, { 80003, 1 } });
            const Callback<> go = index == 1 ? Callback<>([] { }) : nullptr;
            // A step of 10 reaches the goal and one above 20 counts as claimed. So 12 can be
            // claimed, 4 has somewhere to go since it is row 1, 0 is merely unfinished and 30 is
            // done.
            Kit::ShowClaim(row["Claim"], Kit::ClaimOf(step >= 10, step > 20), [this] { Send(AskServer); }, go);
        });
    }

    std::vector<int> steps { 12, 4, 0, 30, 1, 1 };
    int drawn = 0, opened = 0;

private:
    void OnOpen() override { ++opened; }
    // Asked for at each showing, not once at opening, since a hidden page must not redraw.
    void OnShow() override { RefreshOn({ EID_RefreshEvent }); }
};

class SampleScreen final : public Screen<UIID_Setting> {
public:
    void Initialize() override
    {
        tabs = Tabs::On(Ui("FR_Pages"));
        tabs->Add<GoalsPage>(Ui("BT_Goals"), "KitSamplePage");
        // The condition is asked when the tab is tapped, so a test can shut the page later through
        // ranksOpen.
        tabs->Add<Page>(Ui("BT_Ranks"), "FR_Ranks", [this] { return ranksOpen; });
        tabs->Add<Page>(Ui("BT_Rest"), "FR_Rest");
    }

    Ref<Tabs> tabs;
    bool ranksOpen = true;
};

/// The sample screen stands beside the panel stack, for which it is never open.
class KitTest : public TestClient {
protected:
    KitTest()
    {
        UIFactory::Instance().LoadingPanel->SetActive(false);
        LayoutLibrary& layouts = LayoutLibrary::Instance();
        // Both layouts must be registered before the screen is added, because its tabs look them
        // up by name.
        layouts.Put("KitSample", layouts.Read(kSampleWindow, "window"));
        layouts.Put("KitSamplePage", layouts.Read(kSamplePage, "page"));
        screen = BuildLayout("KitSample", Interface::Root()).Add<SampleScreen>();
        ui = screen->GetNode();
        Step(0.5f);
    }

    static void Touch(View view) { Tap(Interface::Root().ToLocal(view.GetNode().WorldPosition())); }
    // Takes the first label found from the node, so a widget such as Progress can be read without
    // naming its label.
    static std::string Read(View label) { return label.GetNode().GetBelow<Label>()->Text(); }
    // The step lets a redraw that waits for the next frame happen before the test looks.
    static void Raise(EventID id)
    {
        EventManager::Instance().SendEvent(id);
        Step();
    }

    Ref<SampleScreen> screen;
    View ui;
};

}

TEST_F(KitTest, RowsShowGoalsAndAnEmptyListSaysSo)
{
    Shot("kit-goals.png");
    EXPECT_EQ(Read(ui["grid/0"]["Progress"]), "12/10");
    EXPECT_EQ(Read(ui["grid/0/Awards/0/LB_Num"]), "x15k");
    EXPECT_FALSE(ui.Optional("grid/0/Awards/3")) << "an unknown item takes no place";
    for (int row = 0; const char* shown : { "BT_Get", "BT_Go", "BT_Unfinish", "BT_Finish" }) {
        // The other three buttons are checked as well: exactly one may show in a row.
        for (const std::string_view part : { "BT_Get", "BT_Go", "BT_Unfinish", "BT_Finish" }) {
            EXPECT_EQ(ui[Format("grid/{0}/Claim", row)][part].Shown(), part == shown) << row << part;
        }
        ++row;
    }
    EXPECT_FALSE(ui["Goals/FR_None"].Shown());
    screen->tabs->Current<GoalsPage>()->steps.clear();
    Raise(EID_RefreshEvent);
    EXPECT_TRUE(ui["Goals/FR_None"].Shown());
    EXPECT_FALSE(ui["Goals"].Optional("grid/0"));
    Shot("kit-empty.png");
}

TEST_F(KitTest, APageListensOnlyWhileItShows)
{
    const Ref<GoalsPage> goals = *screen->tabs->Current<GoalsPage>();
    screen->ranksOpen = false;
    Touch(ui["BT_Ranks"]);
    EXPECT_TRUE(ui["BT_Goals/SP_Selected"].Shown());
    EXPECT_FALSE(ui["BT_Ranks/SP_Selected"].Shown());
    Raise(EID_RefreshEvent);
    // One drawing came from the opening and one from this event. The refused tap has left the
    // goals page in front, so it still listens.
    EXPECT_EQ(goals->drawn, 2);

    Touch(ui["BT_Rest"]);
    Raise(EID_RefreshEvent);
    EXPECT_EQ(goals->drawn, 2);
    ui.Hide().Show();
    Step();
    EXPECT_EQ(screen->tabs->Selected(), 0) << "a closed screen opens on its first tab";
    EXPECT_EQ(goals->drawn, 3);
    EXPECT_FALSE(ui["FR_Rest"].Shown());
}

TEST_F(KitTest, APageOpensAnewWhoseScreenWasClosedUnderAnother)
{
    const Ref<GoalsPage> goals = *screen->tabs->Current<GoalsPage>();
    for (const bool closes : { false, true }) {
        // Opening this id puts a panel over the sample. In the first round the id stays open, so
        // the page merely comes back; in the second it is closed first, and the page must open
        // anew.
        Open(UIID_Setting); // the sample goes by its id
        ui.Hide();
        if (closes) {
            Close(UIID_Setting);
        }
        ui.Show();
        EXPECT_EQ(goals->opened, closes ? 2 : 1);
    }
}

TEST_F(KitTest, ALongListKeepsFewRowsAndReachesItsEnd)
{
    screen->tabs->Select(1);
    const auto fill = [this](int count) {
        Kit::FillLongRows(ui["Ranks"], count, [](View row, int i) {
            Kit::ShowRank(row,
                { .rank = i + 1,
                    .head = { .id = 10000 + i },
                    .name = "[b]Bo",
                    .detail = "Lv. 30",
                    .value = ToText(9000 - i) });
        });
        Step();
    };
    // A row out of view may not exist at all, so Shown() is asked before its node is used.
    const auto inView = [this](int row) {
        const ScrollView& view = *ui["Ranks/Scrollview"].Get<ScrollView>();
        const View found = ui["Ranks"].Optional(Format("grid/{0}", row));
        return found.Shown() && view.Window().Contains(view.MiddleOf(found.GetNode()));
    };
    fill(2000);
    Shot("kit-ranks.png");
    // The name "[b]Bo" is a player's own and must appear as written, so its label reads no tags.
    EXPECT_FALSE(ui["Ranks"]["grid/0/LB_Name"].Get<Label>()->Style().tags);
    Kit::ScrollTo(ui["Ranks"], 1999);
    Step();
    EXPECT_TRUE(inView(1999));
    // Row i has the value 9000 - i, so the last of 2000 shows 7001: a reused row has been filled
    // for its new index.
    EXPECT_EQ(Read(ui["grid/1999/LB_Value"]), "7001");
    EXPECT_LT(ui["Ranks"]["grid"].GetNode().ChildCount(), 12u);
    fill(2000);
    EXPECT_TRUE(inView(1999)) << "a refresh keeps the place";
    // The list stood at row 1999, which is gone now; it must move to the new end instead of
    // showing an empty stretch.
    fill(50);
    EXPECT_TRUE(inView(49));
    fill(2);
    EXPECT_TRUE(inView(0) && inView(1));
    EXPECT_FALSE(inView(2));
}

TEST_F(KitTest, ALongListRefusesWhatMayCaptureTheCallersVariables)
{
    screen->tabs->Select(1);
    // Long lists fill rows later, while they scroll, when the local variables that [&] refers to
    // may be gone. Fill must therefore refuse with an error and not call the function at all.
    Kit::Fill(ui["Ranks"], std::vector { 1, 2 }, [&](View, int) { FAIL(); });
    EXPECT_NE(Errors().find("Kit::FillLong"), std::string::npos);
}

TEST_F(KitTest, ACentredShelfHasAFewInTheMiddleAndManyFromTheLeft)
{
    screen->tabs->Select(2);
    const View packs = ui["Packs"];
    const auto placeOf = [&](std::string_view row, int count) {
        Kit::FillRows(packs, count, [](View, int) { });
        Step();
        return packs.GetNode().ToLocal(packs["grid"][row].GetNode().WorldPosition()).x;
    };
    EXPECT_NEAR(placeOf("1", 3), 0, 1);
    // The shelf is 400 wide and an item 88, so the first one, set against the left edge, has its
    // middle near -200 + 44 = -156.
    EXPECT_NEAR(placeOf("0", 12), -150, 20);
    // Going back from twelve to one must also undo the placing from the left.
    EXPECT_NEAR(placeOf("0", 1), 0, 1);
}

TEST_F(KitTest, AListMakesRowsForNoMoreThanAnybodyWouldRead)
{
    Kit::FillRows(ui["Goals"], 20'000, [](View, int) { });
    EXPECT_LT(ui["Goals"]["grid"].GetNode().ChildCount(), 600u);
}

TEST_F(KitTest, APriceIsRedAndBuysNothingUntilThePlayerCanPay)
{
    screen->tabs->Select(2);
    int bought = 0;
    PlayerWallet::Instance().GuildMedalCounts = 99;
    Kit::ShowPrice(ui["BT_Buy"], { Kit::kGuildMedals, 100 }, [&] { ++bought; });
    const Label& price = *ui["BT_Buy/LB_Price"].Get<Label>();
    // A copy, since the label's colour changes once the player can pay.
    const Color red = price.GetColor();
    GameDefines::APPLE_AUDIT = true; // no guide opens over the button
    Touch(ui["BT_Buy"]);
    EXPECT_EQ(bought, 0);
    PlayerWallet::Instance().GuildMedalCounts = 100;
    Touch(ui["BT_Buy"]);
    EXPECT_EQ(bought, 1);
    // ShowPrice was not called again: the colour has followed the wallet by itself. Having exactly
    // the price is enough.
    EXPECT_GT(price.GetColor().g, red.g);
}

TEST_F(KitTest, ACountdownFollowsTheServersClockAndEndsOnce)
{
    screen->tabs->Select(2);
    int ended = 0;
    const auto end = [&] {
        ++ended;
        EXPECT_TRUE(IsTicking()) << "what it asks for covers nothing";
    };
    // Rounds up to whole minutes: 300 seconds give 359 / 60 = 5, and 0 give 59 / 60 = 0. The few
    // moments that a step takes do not change what is shown.
    Kit::Countdown(ui["Time"], 600, end, [](int seconds) { return ToText((seconds + 59) / 60); });
    // After 300 seconds half is left, after 600 the end is called, and after 900 the label stays
    // at 0 without a second call.
    for (const auto& [shown, ends] : { std::pair { "5", 0 }, { "0", 1 }, { "0", 1 } }) {
        Util::ServerToLocalTimeDelta += TimeSpan::FromSeconds(300).Ticks();
        Step();
        EXPECT_EQ(Read(ui["Time"]), shown);
        EXPECT_EQ(ended, ends);
    }
}

TEST_F(KitTest, UnitsFormationsAndTheCelebration)
{
    screen->tabs->Select(2);
    Kit::ShowFormation(
        ui["Tree"], *Util::GetJosnToFormationData(TableStage_tree::Instance().GetData(20)->right_formation));
    Kit::ShowUnit(ui["Animal"], { .typeId = 10019, .level = 12, .star = 8 });
    Kit::ShowUnit(ui["Board"], { .typeId = 10010, .isAnimal = false, .star = 5 });
    Kit::ShowHead(ui["Me"], { .icon = "portrait-sheep", .frame = 1025, .topRank = 7 });
    Kit::ShowAttribute(ui["Attack"], "Attack", "120", "135");
    Kit::ShowStars(ui["Stars"], 2);
    Kit::Countdown(ui["Time"], 4000);
    Kit::ShowPrice(ui["Cost"], { Kit::kGold, 25000 });
    Kit::ShowPrice(ui["BT_Buy"], { Kit::kDiamonds, 300 });
    Kit::ShowPrice(ui["BT_Free"], {});
    ui["BT_Ranks"].Dot(true);
    Step();
    Shot("kit-rest.png");
    // Eight stars are drawn with three sprites, not eight.
    EXPECT_EQ(ui["Animal/FR_Star"].GetNode().AllBelow<Sprite>(false).size(), 3u);

    int closed = 0;
    Kit::ShowItems(ui["Won"], { { 80001, 500 }, { 80004, 20 } });
    Kit::Celebrate(ui["FR_Won"], [&] { ++closed; });
    // A tap right after the celebration opens must not close it; half a second later the same tap
    // does.
    Tap({ 0, -300 });
    EXPECT_EQ(closed, 0);
    Step(0.5f);
    Shot("kit-celebration.png");
    Tap({ 0, -300 });
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(ui["FR_Won"].Shown());
}

TEST_F(KitTest, AGuardLetsGoHoweverItsRequestEnds)
{
    const auto timeOut = [this] {
        // Marks the package sent last as timed out and hands it back as though the answer had come
        // in.
        sent.back().package->ErrorCode = NetPackage::kTimedOut;
        Net::Instance().OnSocketRespond(*sent.back().package);
    };
    // The failure function is for a refusal, a time-out or a lost line. A reply and a logout let
    // the guard go without it.
    const struct {
        const char* name;
        std::function<void()> end;
        int failures;
    } cases[] = {
        { "reply", [this] { Reply(kAsked); }, 0 },
        { "refusal", [this] { Reply(kAsked, {}, 10000); }, 1 },
        { "time-out", timeOut, 1 },
        { "lost line", [] { Net::Instance().ResetGameServerSocket(); }, 1 },
        { "logout", RootManagers::Logout, 0 },
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        RequestGuard guard;
        int failures = 0;
        EXPECT_TRUE(guard.Send(AskServer, [&] { ++failures; }));
        Net::Instance().CloseBattleSocket();
        // Closing the battle socket has no say over this request, so the guard is still busy and
        // refuses a second one.
        EXPECT_FALSE(guard.Send(AskServer));
        each.end();
        EXPECT_FALSE(guard.Busy());
        EXPECT_EQ(failures, each.failures);
    }
}

TEST_F(KitTest, APageAsksOnceAndAgainAfterItWasHidden)
{
    Touch(ui["grid/0/Claim/BT_Get"]);
    Touch(ui["grid/0/Claim/BT_Get"]);
    EXPECT_EQ(std::ranges::count(Sent(), kAsked), 1);
    Touch(ui["BT_Rest"]);
    Touch(ui["BT_Goals"]);
    Touch(ui["grid/0/Claim/BT_Get"]);
    // The first request was never answered, but hiding the page has let go of it. The count covers
    // what was sent since the last look, so 1 means a new request.
    EXPECT_EQ(std::ranges::count(Sent(), kAsked), 1);
}

TEST_F(KitTest, BlockedClicksComeBackByThemselves)
{
    ClickBlock block;
    block.Hold(*screen, 1);
    Touch(ui["BT_Rest"]);
    EXPECT_EQ(screen->tabs->Selected(), 0);
    Step(1);
    Touch(ui["BT_Rest"]);
    EXPECT_EQ(screen->tabs->Selected(), 2);

    // Without a time the block lasts until its screen is hidden.
    block.Hold(*screen);
    EXPECT_TRUE(ClickBlock::Any());
    ui.Hide();
    EXPECT_FALSE(ClickBlock::Any());
}

TEST_F(KitTest, ASecondTapIsKeptBackWhereTheFirstWasAndNowhereElse)
{
    Touch(ui["BT_Goals"]);
    ClickBlock block;
    block.HoldHere(*screen, 1);
    Step(0.4f); // no longer a double tap
    EXPECT_TRUE(ClickBlock::Any());
    // Something is still blocked, yet this tap goes through because it lands away from the last
    // one.
    Touch(ui["BT_Rest"]);
    EXPECT_EQ(screen->tabs->Selected(), 2);
}

TEST_F(KitTest, LogoutLeavesNothingOfThePlayerInAManager)
{
    GVGManager::Instance().battleCoins = 7;
    RootManagers::Logout();
    EXPECT_EQ(GVGManager::Instance().battleCoins, 0);
}

TEST(ServerText, ABadEntryIsLeftOutAndShiftsNothing)
{
    using Lists = std::vector<std::vector<int>>;
    // An entry needs two numbers. "x,3" has a letter, "5,,7" a gap, "4" is too short, the next is
    // empty and 99999999999 does not fit an int. Closing the gap would wrongly give { 5, 7 }. A
    // comma at the end, as in "8,9,", does no harm.
    EXPECT_EQ(ServerText::Entries("1,2;x,3;5,,7;4;;99999999999,1;8,9,;", 2), (Lists { { 1, 2 }, { 8, 9 } }));
    EXPECT_EQ(ServerText::Numbers("5,,x,7"), (std::vector { 5, 7 }));
    EXPECT_TRUE(ServerText::Numbers(std::string(10'000, ',') + "7").empty()) << "an endless list is cut";
    // With the last argument set, a gap keeps its place as 0, for lists in which the position
    // matters. An empty text still gives no numbers, not a single 0.
    EXPECT_EQ(ServerText::Numbers("5,,7", ',', true), (std::vector { 5, 0, 7 }));
    EXPECT_TRUE(ServerText::Numbers("", ',', true).empty());
}
