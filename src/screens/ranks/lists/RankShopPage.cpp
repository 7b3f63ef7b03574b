/*
 * Shows the goods whose ids `PlayerShops` holds, the player's points, and a button that draws new
 * goods for diamonds. Ids are asked for on showing only when none are held; otherwise the held
 * ones are drawn. A new draw passes through a question and a check of the diamonds before it is
 * sent.
 */
#include "screens/ranks/lists/RankPages.h"

#include "core/events/Shops.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "net/requests/ShopRequests.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"

namespace {

int RedrawPrice()
{
    constexpr int kFirstPrice = 10, kMostDoublings = 20;
    // Doubles with each change: 10 at first, 80 after three. The clamp keeps the shift from being
    // negative and ends the doubling at 10 * 2^20 = 10485760, which still fits an int.
    return kFirstPrice << std::clamp(PlayerShops::Instance().RankShopChangeCounts, 0, kMostDoublings);
}

template <class Table> void ShowUnitTerms(View slot, int id)
{
    // Animals and boards have tables of their own with the same field names, hence the template.
    // An id without a row leaves the slot's texts as they were.
    if (const auto unit = Table::Instance()[static_cast<uint32_t>(id)]) {
        slot["LB_Name"].Text(Kit::Words(unit->name_id));
        slot["level"].Text(Kit::Words("{0}级解锁", unit->unlock_level));
        slot["Unit"].GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(unit->item_id);
    }
}

void ShowRankGoods(View slot, int id)
{
    const auto goods = TableRankShop::Instance()[static_cast<uint32_t>(id)];
    // An id that the shop's table lacks shows the empty slot in place of the goods.
    slot["1_empty"].Show(!goods);
    if (!slot["FR_Goods"].Show(bool(goods)).Shown()) {
        return;
    }
    // Type 1 is looked up among the animals, every other type among the boards.
    const bool isAnimal = goods->itemType == 1;
    Kit::ShowUnit(slot["Unit"], { goods->itemID, isAnimal });
    isAnimal ? ShowUnitTerms<TableAnimals>(slot, goods->itemID) : ShowUnitTerms<TableBoards>(slot, goods->itemID);
    slot["Num"].Text(Format("x{0}", goods->counts));
    slot["price"].Number(goods->price);
}

}

void RankShopPage::OnShow()
{
    RefreshOn({ EID_UpdateRankShop });
    OnClickedRankShop();
}

/// Without goods of its own it asks for the server's.
void RankShopPage::OnClickedRankShop()
{
    if (PlayerShops::Instance().rankShopGoodsIDs.empty()) {
        Send([] { NetManager::RequestUpdateRankShopID("0,0,0", false); });
    }
}

void RankShopPage::UpdateRankShop()
{
    Ui("point").Number(PlayerScores::Instance().RankScore);
    Kit::Fill(Ui("shop_items"), PlayerShops::Instance().rankShopGoodsIDs, &ShowRankGoods);
    Kit::ShowPrice(Ui("BT_fresh"), { Kit::kFreeDiamonds, RedrawPrice() });
    Ui("BT_fresh").Click([this] { OnClickedRefreshShopIDs(); });
}

void RankShopPage::OnClickedRefreshShopIDs()
{
    constexpr int kQuestion = 20048; // language text
    // Taken once, so that the price named in the question is the one checked after the answer,
    // even if the count of changes has moved meanwhile.
    const int price = RedrawPrice();
    const auto draw = [this, price] {
        if (Kit::CanPay({ Kit::kFreeDiamonds, price })) {
            Send([] { PlayerShops::Instance().RefreshRankShopIDs(true); });
        }
    };
    Kit::Ask(Kit::Words(kQuestion, price), { this, draw });
}
