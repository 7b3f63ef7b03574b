/*
 * Runs the recharge shop, with tabs for diamonds, bananas and other goods, and the pop-up for the
 * two cards. OnPanelOpen turns the wished type into a tab, and Refresh fills the list that belongs
 * to the selected one. Diamond packs and cards are ordered through NetManager, while the other
 * goods cost diamonds and go through Util::BuyGO. OnClickVip fills and opens the card pop-up; a
 * change of card state hides it and returns to the diamond tab.
 */
#include "screens/shops/offers/UI_Recharge.h"

#include "core/events/Shops.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameDefines.h"
#include "settings/ShopSettings.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kChestCard = 20025, kAdventureCard = 20098;
constexpr int kCardDaysLeft = 10157;

int DaysLeftOn(int card)
{
    const PlayerVip& player = PlayerVip::Instance();
    // Any other id gives 0 days, so InitDiamonds can ask this for its diamond packs as well as for
    // the cards.
    return card == kChestCard ? player.BaoxiangVIPRestDay() : card == kAdventureCard ? player.MaoxianVIPRestDay() : 0;
}

std::string MoreAbout(const DataRecharge& row) { return row.more_des_id > 0 ? Kit::Words(row.more_des_id) : ""; }

/// They are sold as the shop's rows of the same ids, whose price is the one that is charged.
void ShowGoodsForDiamonds(const View& list, std::vector<const DataRecharge*> rows)
{
    const TableShopItem& shop = TableShopItem::Instance();
    // Rows without a shop entry have to go first, since the cells below read its price unchecked.
    // rows is a copy, so the caller's list stays whole.
    std::erase_if(rows, [&](const DataRecharge* row) { return !shop.GetData(row->id); });
    Kit::Fill(list, rows, [&](View cell, const DataRecharge* row) {
        cell["Icon"].Picture(row->icon);
        cell["LB_Name"].Text(Kit::Words(row->type_str));
        cell["LB_Gain"].Text("x" + Util::PetMoneyConvert(row->gain));
        cell["LB_More"].Text(MoreAbout(*row));
        Kit::ShowPrice(cell["Buy"], { Kit::kDiamonds, shop.GetData(row->id)->price },
            [id = row->id] { Util::BuyGO(TableShopItem::Instance().GetData(id)); });
    });
}

}

void UI_Recharge::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("frame"));
    // Tabs are numbered in the order they are added here, and that order has to agree with the
    // Frame values that SelectFrame and Refresh use.
    for (const std::string_view button : { "BT_rmb", "BT_banana", "BT_others" }) {
        tabs.Add(Ui(button), [this] { Refresh(); });
    }
    Ui("BT_ToRecharge").Click([] { OpenScreen(UIID_Vip); });
}

void UI_Recharge::SelectFrame(Frame frame) { Tabs::On(Ui("frame")).Select(frame); }

void UI_Recharge::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Ui("BT_ToRecharge").Show(!GameDefines::APPLE_AUDIT && !GameDefines::SHIELD_VIP);
    RefreshOn({ EID_CoinFirstBuyNumberChanged });
    Listen(EID_RechargeSwitchToDiamond, { this, [this] { SelectFrame(kDiamondFrame); } });
    Listen<&UI_Recharge::CardStateChanged>(EID_RefreshCardUI);
    // Without such a parameter currentType keeps the value it already had.
    if (const Maybe<OpenRechargePanel> wish = param.As<OpenRechargePanel>()) {
        currentType = wish->type;
    }
    if (currentType == RMB || currentType == Banana) {
        QoDataAnalyticsManager::Instance().OnEvent(
            currentType == RMB ? "Purchase_Diamon_Open" : "Purchase_Banana_Open");
    }
    // Every type without a tab of its own, the two cards included, lands on the diamonds.
    SelectFrame(currentType == Banana                     ? kBananaFrame
            : currentType == Medal || currentType == Seed ? kItemFrame
                                                          : kDiamondFrame);
    if (currentType == ChestVIP || currentType == AdventrueVIP) {
        // The wish for a card is used up here; left in place, it would raise the pop-up again on a
        // later opening that brings no wish.
        currentType = RMB;
        OnClickVip();
    }
    Screen::OnPanelOpen(param);
}

void UI_Recharge::CardStateChanged()
{
    Ui("FR_New").Hide();
    SelectFrame(kDiamondFrame);
}

void UI_Recharge::Refresh()
{
    const int frame = Tabs::On(Ui("frame")).Selected();
    Ui("Gold").Show(frame == kDiamondFrame);
    Ui("Goods").Show(frame != kDiamondFrame);
    switch (frame) {
    case kBananaFrame:
        return InitBananas();
    case kItemFrame:
        return InitItems();
    default:
        return InitDiamonds();
    }
}

void UI_Recharge::InitBananas() { ShowGoodsForDiamonds(Ui("Goods"), TableRecharge::Instance().GetRMBToBananaList()); }

void UI_Recharge::InitItems() { ShowGoodsForDiamonds(Ui("Goods"), TableRecharge::Instance().GetItemsList()); }

void UI_Recharge::InitDiamonds()
{
    constexpr int kChestBadge = 20375, kAdventureBadge = 20376;
    std::vector<const DataRecharge*> rows = TableRecharge::Instance().GetVIPList();
    // Counted before the diamond packs are appended, so it is also the index of the first pack.
    const auto cards = static_cast<int>(rows.size());
    std::ranges::copy(TableRecharge::Instance().GetRMBToDiamondList(), std::back_inserter(rows));
    const auto bought = static_cast<uint32_t>(PlayerShops::Instance().CoinFirstBuyNumber);
    Kit::Fill(Ui("Gold"), rows, [=, this](View cell, const DataRecharge* row, int index) {
        // Packs count their bits from 1: with two cards, the pack at index 2 has bit 2 - 2 + 1 =
        // 1. For a card the result is 0 or less, and it goes unused because isCard is tested
        // before the shift.
        const int id = static_cast<int>(row->id), bit = index - cards + 1, days = DaysLeftOn(id);
        const bool isCard = index < cards;
        cell["SP_Pack"].Picture(row->icon);
        cell["SP_Kind"].Show(!isCard);
        cell["LB_Gain"].Text(isCard ? "" : "x" + Util::PetMoneyConvert(row->gain));
        cell["LB_More"].Text(isCard ? "" : MoreAbout(*row));
        cell["LB_Card"].Text(isCard ? Kit::Words(row->type_str) : "");
        // Cards wear their own badge; a pack wears the double one until its bit in bought is set.
        // A value of 6 has bits 1 and 2 set and hides it on the first two packs. Bits above 31 are
        // never shifted, as that would be undefined for a 32-bit number, and their packs keep the
        // badge.
        cell["double"]
            .Show(isCard || bit > 31 || (bought >> bit & 1) == 0)
            .Text(isCard ? Kit::Words(id == kChestCard ? kChestBadge : kAdventureBadge) : Kit::Words("首充双倍"));
        // A card with at least one day left shows the days in place of its price; packs have 0
        // days and keep theirs.
        cell["BT_Buy"]
            .Text(days >= 1 ? Kit::Words(kCardDaysLeft, days) : Kit::Words(row->cost_language_id))
            .Click([=, this] { isCard ? OnClickVip() : NetManager::BuyRMBItem(id); });
    });
}

void UI_Recharge::OnClickVip()
{
    QoDataAnalyticsManager::Instance().OnEvent("Purchase_Huiyuan_baoxiang_Open");
    QoDataAnalyticsManager::Instance().OnEvent("Purchase_Huiyuan_maoxian_Open");
    for (const auto& [name, card] :
        { std::pair("FR_ChestVip", kChestCard), std::pair("FR_BattleVip", kAdventureCard) }) {
        Ui(name)["LB_Time"].Show(DaysLeftOn(card) >= 1).Text(Kit::Words(kCardDaysLeft, DaysLeftOn(card)));
        Ui(name)["BT_Buy"].Text(PurchaseManager::PriceText(card)).Click([id = card] { NetManager::BuyRMBItem(id); });
    }
    const bool hasChest = DaysLeftOn(kChestCard) > 0, hasAdventure = DaysLeftOn(kAdventureCard) > 0;
    // The frame appears with either card running, its SP_Active only with both.
    Ui("FR_TwoVip").Show(hasChest || hasAdventure)["SP_Active"].Show(hasChest && hasAdventure);
    // Popped up last, when times, prices and handlers are already in place.
    Kit::Pop(Ui("FR_New"));
}
