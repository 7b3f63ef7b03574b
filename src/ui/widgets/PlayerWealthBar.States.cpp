/*
 * Decides which currencies the bar shows for each screen. SetShowState clears the grid, shows the
 * usual pair, applies the state's row from a table and then handles the few states that depend on
 * unlocks, events or the wallet. A second form takes the names of the cells instead and skips
 * table and special cases. Both end in LayOut, which must come after all cells are switched,
 * because the strip's width follows from their number.
 */
#include "ui/widgets/PlayerWealthBar.h"

#include "core/player/GradeType.h"
#include "core/player/PlayerWallet.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Sprite.h"
#include "features/UnLockType.h"
#include "settings/GameDefines.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/ShowTheway.h"
#include "util/goods/Items.h"
#include "util/goods/Vip.h"

namespace {

using enum WealthCell;

/// What a state changes about the usual pair, money and diamonds.
struct State {
    ShowTheway state;
    std::vector<WealthCell> shown;
    // Applied after `shown`, so a cell named in both lists ends up hidden.
    std::vector<WealthCell> hidden = {};
};

// The table is built at the first call and kept, so every call returns the same vector.
// SetShowState relies on this when it compares an iterator from one call with the end from
// another.
const std::vector<State>& States()
{
    static const std::vector<State> states = {
        { ShowTheway::Show_default, { Seed } },
        { ShowTheway::Shop_candy_banana_diamond, { Candy } },
        { ShowTheway::Shop, { Seed } },
        { ShowTheway::Guild, { GuildB } },
        { ShowTheway::UserToken, { Seed, TokenCoin } },
        { ShowTheway::Tower, { Tower } },
        { ShowTheway::Bone, { Bone } },
        { ShowTheway::BreakStone, { LevelStone, Seed } },
        { ShowTheway::Guild_Shop, { Seed, GuildB }, { Banana } },
        { ShowTheway::StrongStone, { Strong } },
        { ShowTheway::WashStone, { Wash } },
        { ShowTheway::Vit, { Seed } },
        { ShowTheway::Magic, { MagicCoin, GoldCur }, { Banana } },
        { ShowTheway::SoulStone, { SoulStone } },
        { ShowTheway::ShopNew, { Seed } },
        { ShowTheway::HoodleCoin, { HoodleCoin, MoFaYuanShi, ZiJingShi }, { Banana } },
        { ShowTheway::XunBaoTicket, { XunBaoTickets }, { Banana } },
        { ShowTheway::CatCoin, { Wish }, { Banana } },
        { ShowTheway::Zillionaire, { Dice, GoldenCat, SilverCat, CopperCat }, { Banana } },
        { ShowTheway::ZillionaireShop, { GoldenCat, SilverCat, CopperCat }, { Banana, Diamond } },
        { ShowTheway::Operation, { Power, Operation } },
        { ShowTheway::XunbaoShop, { LeadWeapon }, { Banana, Diamond } },
        { ShowTheway::GVGBattle, { GVGPoint, GVGGold }, { Banana } },
        { ShowTheway::GVGShop, { GVGGold, RunnesMoon, RunneSun }, { Banana } },
        { ShowTheway::ExchangeBox, { DiaoYuShao }, { Banana, Diamond } },
        { ShowTheway::AchieveShop, { AchievementPoint }, { Banana, Diamond } },
        { ShowTheway::BeastLottery, { BeastPurple, BeastGold } },
        { ShowTheway::BadgeRoom, { GVGCristal, RunnesMoon, RunneSun }, { Banana, Diamond } },
        { ShowTheway::BadgePool, { GVGCristal }, { Banana, Diamond } },
        { ShowTheway::BadgeShop, { RunneStar, RunneSun, RunnesMoon } },
        { ShowTheway::Festival, { Festival1, Festival2, Festival3 }, { Banana, Diamond } },
        { ShowTheway::SpringMonster, { Festival4 }, { Banana } },
        { ShowTheway::Grade, { Grade }, { Banana, Diamond } },
        { ShowTheway::Arena, { PVPTicket, PVPCoin }, { Banana } },
        { ShowTheway::WishShop, { WishStone }, { Banana } },
        { ShowTheway::TreasureStone, { ShenDuan }, { Banana, Diamond } },
        { ShowTheway::None, {}, { Banana, Diamond } },
    };
    return states;
}

}

void PlayerWealthBar::SetShowState(int show)
{
    const Maybe<Node> grid = UIHelp::GetChild(GetNode(), "grid");
    UIHelp::SetAllChildActive(grid, false);
    // Shown before the table is asked, so a state without a row, such as SummonCoin, still has the
    // pair. GVGShop starts with Banana and Diamond, gains GVGGold, RunnesMoon and RunneSun, then
    // loses Banana, which leaves four cells.
    ShowCells({ { Banana, Diamond } }, true);
    const auto state = static_cast<ShowTheway>(show);
    const auto found = std::ranges::find(States(), state, &State::state);
    if (found != States().end()) {
        ShowCells(found->shown, true);
        ShowCells(found->hidden, false);
    }
    switch (state) {
    case ShowTheway::Vit:
        // The row has already shown Seed; Power joins it only once its function is unlocked.
        UIHelp::SetActive(CellNode(Power), Util::IsUnlockFunction(UnLockType::PVEBattle));
        break;
    case ShowTheway::ShopNew:
        UIHelp::SetActive(CellNode(HeroTicket), Util::IsUnLockHeroCall());
        break;
    case ShowTheway::SummonCoin:
        ShowSummonCoins();
        break;
    case ShowTheway::XunBaoTicket:
        ShowDiscount(XunBaoTickets, GradeType::TreasureDiscount);
        break;
    case ShowTheway::GVGBattle:
    case ShowTheway::GVGShop: // exact until the next refresh
        UIHelp::UpdateLabelText(CellNode(GVGGold), "LB_Value", ToText(PlayerWallet::Instance().GVGGold));
        break;
    default:
        break;
    }
    // Runs after the special cases, since these can still add cells that the strip has to cover.
    LayOut();
    RefreshFunctionList();
    OnSyncGoldStoneFree();
}

// Names without a cell in the grid are ignored, and an empty list leaves the grid empty. The
// cells' values are not written here, and the functions' list is left as it is.
void PlayerWealthBar::SetShowState(const std::vector<std::string>& openNameList)
{
    const Maybe<Node> grid = UIHelp::GetChild(GetNode(), "grid");
    UIHelp::SetAllChildActive(grid, false);
    for (const std::string& name : openNameList) {
        if (const Maybe<Node> cell = grid->Find(name)) {
            cell->SetActive(true);
        }
    }
    LayOut();
}

void PlayerWealthBar::ShowCells(std::span<const WealthCell> cells, bool show)
{
    for (const WealthCell cell : cells) {
        UIHelp::SetActive(CellNode(cell), show);
        // Values are written only for cells being shown. A hidden cell may hold an old value until
        // it is shown through here again.
        if (show) {
            WriteCell(cell);
        }
    }
}

/// The coins that the running draw takes.
void PlayerWealthBar::ShowSummonCoins()
{
    constexpr int kXR = 1;
    const auto draw = TableMainActivity::Instance().GetCurData(EEventType::LimitHeroChest);
    // While no draw runs, only the usual pair remains.
    if (!draw) {
        return;
    }
    for (const int type : TableEvent16Chest::Instance().GetChestTypeList(EEventType::LimitHeroChest, draw->Group)) {
        // Type 1 brings the XR coins and every other type the SSR coins. A type that occurs twice
        // just shows the same cell again.
        ShowCells({ { type == kXR ? SummonXR : SummonSSR } }, true);
    }
}

void PlayerWealthBar::LayOut()
{
    // Done here because both forms of SetShowState pass through, so no state or list of names can
    // bring Candy back.
    if (GameDefines::APPLE_AUDIT) {
        UIHelp::SetActive(CellNode(Candy), false);
    }
    const Maybe<Grid> grid = UIHelp::GetComponent<Grid>(GetNode(), "grid");
    const std::vector<Node*> shown = grid->SortedChildren();
    for (const Node* cell : shown) {
        if (const Maybe<Node> ground = cell->Find("bg/SP_ValueBg")) {
            // On the main screen each cell has its own ground; elsewhere one strip lies behind
            // them all. The two are switched in opposite ways so that they never show together.
            ground->SetActive(isAtMain);
        }
    }
    const Maybe<Sprite> strip = UIHelp::GetComponent<Sprite>(GetNode(), "FR_BagPanel/SP_BarBg");
    strip->GetNode().SetActive(!isAtMain);
    // Four cells 150 wide give a strip of 600, and with no cells it shrinks to 0.
    strip->SetWidth(grid->CellSize().x * static_cast<float>(shown.size()));
    grid->Reposition();
}
