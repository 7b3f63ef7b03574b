/*
 * Drives the wealth bar through a test client: a bar is made under a host node, messages are
 * pushed as if from the server, time is stepped, and the labels and visible cells are read back by
 * path. The cells have numbered names, which is how a state's expected set can be written as a
 * list of integers. Steps matter, because the stamina countdown and the folding list are checked
 * only after time has passed.
 */
#include "core/EventManager.h"
#include "settings/PlayerSettings.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/ShowTheway.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/text/Language.h"

namespace {

class WealthBarTest : public TestClient {
protected:
    PlayerWealthBar& MakeBar(ShowTheway state, bool functions = false)
    {
        Node& host = Node::Make("Host", &Interface::Root());
        return *Util::CreatePlayerWealthBar(host, static_cast<int>(state), false, functions);
    }
    static std::string Cell(std::string_view path) { return Format("Host/PlayerWealthBar/grid/{0}", path); }
    /// The numbers of the cells that show.
    static Ints Shown()
    {
        // std::stoi reads the leading digits, so a cell named 5SP_Banana counts as 5; an active
        // cell without a leading number would throw. The result keeps the order of the grid's
        // children, and the comparisons depend on that order.
        Ints cells;
        const Node& grid = At("Host/PlayerWealthBar/grid");
        for (size_t i = 0; i < grid.ChildCount(); ++i) {
            if (grid.Child(i)->Active()) {
                cells.push_back(std::stoi(grid.Child(i)->Name()));
            }
        }
        return cells;
    }
};

}

TEST_F(WealthBarTest, EachStateShowsItsCells)
{
    using enum ShowTheway;
    // The last case is a number outside the listed states; it falls back to the same cells as End.
    const std::pair<ShowTheway, Ints> cases[] = { { Vit, { 3, 5, 6, 12 } }, { Guild_Shop, { 3, 4, 6 } },
        { BadgeShop, { 5, 6, 39, 40, 41 } }, { ZillionaireShop, { 29, 30, 31 } }, { None, {} }, { End, { 5, 6 } },
        { static_cast<ShowTheway>(99), { 5, 6 } } };
    MeetPlayer();
    PlayerWealthBar& bar = MakeBar(Show_default);
    for (const auto& [state, cells] : cases) {
        bar.SetShowState(static_cast<int>(state));
        EXPECT_EQ(Shown(), cells) << static_cast<int>(state);
    }
    // Cells can also be chosen by name, and a name without a cell is passed over.
    bar.SetShowState(Strings { "19SP_ZiJingShi", "nothing" });
    EXPECT_EQ(Shown(), Ints { 19 });
}

TEST_F(WealthBarTest, AmountsFollowTheServer)
{
    constexpr int kCurrency = 2004, kGold = 10000, kDiamonds = 30000;
    MeetPlayer();
    MakeBar(ShowTheway::Vit);
    // Gold is shortened by cutting, not rounding: 9,999,999 becomes 9999k. The diamonds below are
    // written out in full.
    Push(kCurrency, { { "currency_type", kGold }, { "value", 9'999'999 } });
    Push(kCurrency, { { "currency_type", kDiamonds }, { "value", 123'456 } });
    EXPECT_EQ(Text(Cell("5SP_Banana/LB_Value")), "9999k");
    EXPECT_EQ(Text(Cell("6SP_Diamond/LB_Value")), "123456");
}

TEST_F(WealthBarTest, StaminaIsCountedDownAndAskedForWhenDue)
{
    constexpr int kStamina = 2605, kCost = 2607;
    const std::string time = Cell("12SP_Power/FR_State/LB_Time");
    MeetPlayer(3);
    // With the last gain set to now, nothing is due yet: the countdown shows and no request goes
    // out.
    PlayerData::Instance().lastVitTime = Util::GetCurrentDateTime();
    MakeBar(ShowTheway::Vit);
    Step(1.2f);
    EXPECT_EQ(Text(Cell("12SP_Power/LB_Value")), "[FFFFFFFF]86/120[-]");
    EXPECT_TRUE(Visible(time));
    EXPECT_EQ(std::ranges::count(Sent(), kCost), 0);

    // One second past the interval the countdown stands at 00:00 and the bar asks the server.
    PlayerData::Instance().lastVitTime = Util::GetCurrentDateTime().AddSeconds(-GameDefines::VitAddSecond - 1);
    Step(1.2f);
    EXPECT_EQ(Text(time), Format(Util::GetLanguageStr(530294), "00:00"));
    EXPECT_EQ(Fields(kCost).Get<int>("type"), 3);

    // Full stamina turns the text red and hides the countdown, as there is nothing left to wait
    // for.
    Push(kStamina, { { "vitCount", 120 } });
    Step(1.2f);
    EXPECT_EQ(Text(Cell("12SP_Power/LB_Value")), "[FF0000]120/120[-]");
    EXPECT_FALSE(Visible(time));
}

TEST_F(WealthBarTest, TheListOfFunctionsFoldsOutAndKnowsItsLocks)
{
    const std::string list = "Host/PlayerWealthBar/FR_ListFunction/";
    MeetPlayer(5);
    PlayerWealthBar& bar = MakeBar(ShowTheway::Show_default, true);
    Step(0.4f);
    EXPECT_EQ(At(list + "FR_List").Scale().y, 0);
    Click(list + "BT_List");
    EXPECT_EQ(At(list + "FR_List").Scale().y, 1);
    Shot("wealth-bar.png");
    // At level 5 one function is open, one shows its lock and one is left out altogether.
    EXPECT_FALSE(Visible(list + "FR_List/grid/BT_Book/Lock"));
    EXPECT_TRUE(Visible(list + "FR_List/grid/BT_MagicStone/Lock"));
    EXPECT_FALSE(Visible(list + "FR_List/grid/BT_Beast"));

    // Switching the bar off and on again folds the list that the click had opened.
    bar.GetNode().SetActive(false);
    bar.GetNode().SetActive(true);
    Step(0.4f);
    EXPECT_EQ(At(list + "FR_List").Scale().y, 0);
}
