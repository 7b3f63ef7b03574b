/*
 * Draws the pass shop from the token's daily offers. An offer's type leads to its table row, for
 * limits, and to its look, whose node name says which card it fills. One type is chosen at a time:
 * Select stores it and redraws the page, and the chosen offer also fills a larger panel with the
 * button that fits its state. Paying sends the stored type, and the answer comes back to Result.
 */
#include "screens/events/pass/PassPages.h"

#include "features/items/GoodRules.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/Animals.h"
#include "settings/ItemSettings.h"
#include "tables/events/TokenTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"

namespace {

using OfferType = UserTokenDailyObject::Types;

constexpr int kTokens = 623001; // item
constexpr int kBoughtToday = 3306638, kBoughtInAll = 50230100, kNotBought = 450515, kBackTomorrow = 450516,
              kSoldOut = 450517, kFromLevel = 450601, kNeedsLevel = 450602; // texts

struct OfferLook {
    const char* card; // its node
    const char* name;
    const char* icon;
    int item = 0; // none for a chest, which has a quality of its own
    int quality = 0;

    // A look with an item takes its colour from that item, so a change in the item table shows
    // here too; the chests have no item and use their fixed number.
    int Quality() const { return item > 0 ? Util::GetItemColor(item) : quality; }
};
/// By type, from 1.
constexpr OfferLook kOfferLooks[] = {
    { .card = "FR_LegendChest", .name = "史诗宝箱", .icon = "shop-chest-epic", .quality = 6 },
    { .card = "FR_MagicChest", .name = "魔法宝箱", .icon = "icon-chest-magic", .quality = 5 },
    { .card = "FR_SSRPiece", .name = "滚滚碎片", .icon = "portrait-panda", .item = Animals::PieceItem(Species::Panda) },
    { .card = "FR_XRPiece",
        .name = "呼呼碎片",
        .icon = "portrait-dragon",
        .item = Animals::PieceItem(Species::Dragon) },
    { .card = "FR_WashStone", .name = "洗练石", .icon = "icon-washstone", .item = GoodRules::kWashStone },
    { .card = "FR_AdventureTicket", .name = "体力", .icon = "icon-stamina", .item = Kit::kStamina },
    { .card = "FR_FireStoneTicket", .name = "呼叫器", .icon = "icon-headset", .item = GameDefines::PagerId },
    { .card = "FR_HeadFrame", .name = "通行币", .icon = "icon-token", .item = kTokens },
};

// The type must have a row in the table, as the result is dereferenced at once.
const DataUserTokenDailyObject& RowOf(const UserTokenDailyObject& offer)
{
    return *TableUserTokenDailyObject::Instance().FindByType(static_cast<int>(offer.Type));
}

bool IsDaily(const UserTokenDailyObject& offer) { return RowOf(offer).LimitType == 1; }

const OfferLook& LookOf(const UserTokenDailyObject& offer)
{
    // Types count from 1 and the array from 0, so type 3 gives index 2, FR_SSRPiece. The clamp
    // keeps an unknown type inside the array: 0 shows the first look and 12 the eighth.
    return kOfferLooks[std::clamp<int>(static_cast<int>(offer.Type), 1, std::size(kOfferLooks)) - 1];
}

void ShowOffer(View card, const UserTokenDailyObject& offer)
{
    const OfferLook& look = LookOf(offer);
    Kit::ShowIcon(card["Item"], look.icon, look.Quality());
    const auto item = TableItem::Instance().GetData(look.item);
    // Chests look up item 0, so a missing row is allowed for and just hides the mark for pieces.
    card["Item"]["SP_Piece"].Show(item && EShopItemType::IsPieces(item->itemtype));
    card["Item"]["LB_Num"].Show().Text(Format("x{0}", offer.ThingCount));
    card["LB_Offer"].Text(Kit::Words(look.name));
    card["LB_Limit"].Text(Kit::Words(IsDaily(offer) ? kBoughtToday : kBoughtInAll, offer.UsedCount, offer.TotalCount));
}

}

void UI_UserTokenPurchaseView::Refresh()
{
    // Hidden first and shown again by ShowChosen, so the panel stays away when no offer has the
    // chosen type.
    Ui("FR_ShopItemFlag").Hide();
    for (const OfferLook& look : kOfferLooks) {
        // Cards are hidden before the offers are walked; a look without an offer today then leaves
        // no old card behind.
        Ui(look.card).Hide();
    }
    for (const UserTokenDailyObject& offer : Token().DailyObjects) {
        const View card = Ui(LookOf(offer).card).Show();
        const int level = RowOf(offer).LimitLevel;
        ShowOffer(card, offer);
        // Reaching the level is enough: with a limit of 5, level 4 is locked and level 5 is open.
        card["FR_Locked"].Show(Token().TokenLevel < level)["LB_Lock"].Text(Kit::Words(kFromLevel, level));
        card["SP_Seleceted"].Show(offer.Type == _chosen);
        // The type is copied into the handler, since the loop's reference may no longer be valid
        // when the click comes.
        card["BT_Choose"].Click([this, type = offer.Type] { Select(type); });
        if (offer.Type == _chosen) {
            ShowChosen(offer);
        }
    }
}

void UI_UserTokenPurchaseView::Select(OfferType type)
{
    _chosen = type;
    Refresh();
}

void UI_UserTokenPurchaseView::Pay()
{
    Pass().BuyDailyObject(_chosen, Callback<bool>::Of<&UI_UserTokenPurchaseView::Result>(this));
}

void UI_UserTokenPurchaseView::Result(bool bought)
{
    if (!bought) {
        // Success says nothing here; just a refusal gets a message.
        Kit::Say(Kit::Words(kNotBought));
    }
}

void UI_UserTokenPurchaseView::DisplayCountLimit(const UserTokenDailyObject& offer)
{
    Kit::Say(Kit::Words(IsDaily(offer) ? kBackTomorrow : kSoldOut));
}

void UI_UserTokenPurchaseView::ShowChosen(const UserTokenDailyObject& offer)
{
    const View flag = Ui("FR_ShopItemFlag").Show();
    const int level = RowOf(offer).LimitLevel;
    // At most one of the four buttons shows, and the level lock wins over sold out. At level 3
    // with a limit of 5 and 2 of 2 bought, BT_Locked shows and BT_CantBuy doesn't.
    const bool locked = Token().TokenLevel < level, soldOut = offer.UsedCount >= offer.TotalCount;
    const bool forDiamonds = offer.Type == OfferType::UserToken;
    // Pay reads _chosen at the click. It matches the offer drawn here because Refresh calls this
    // method just for the chosen type.
    const Callback<> pay = [this] { Pay(); };
    ShowOffer(flag["FR_ShopItem"], offer);
    flag["BT_Buy"].Show(!locked && !soldOut && !forDiamonds).Click(pay)["LB_Price"].Number(offer.Price);
    Kit::ShowPrice(flag["BT_Diamond"].Show(!locked && !soldOut && forDiamonds), { Kit::kDiamonds, offer.Price }, pay);
    // The offer is captured by value, so the message doesn't depend on the token's list staying as
    // it is.
    flag["BT_CantBuy"].Show(soldOut && !locked).Click([offer] { DisplayCountLimit(offer); });
    flag["BT_Locked"].Show(locked).Click([level] { Kit::Say(Kit::Words(kNeedsLevel, level)); });
}
