/*
 * Fills the shelves that sell diamonds, gold and store products, one cell for each table row. Each
 * function gets its cells from RechargeCell, writes amount and price into them, and returns its
 * right edge so that the next shelf can start there. Diamonds and store products are ordered at
 * the click, while gold is handed to the caller's callback.
 */
#include "core/player/PlayerShops.h"
#include "net/requests/PurchaseRequests.h"
#include "screens/shops/main/ShopSections.h"
#include "screens/shops/main/ShopViews.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

namespace {

/// The cell of that number, copied from the first when it is new.
View RechargeCell(const View& others, std::string_view prefix, int index, float left)
{
    const std::string name = Format("{0}_{1}", prefix, index + 1);
    // Cells are numbered from 1, and the first must be in the layout. Laying out again finds the
    // earlier copies by name and reuses them.
    if (!others.Optional(name)) {
        others[Format("{0}_1", prefix)].GetNode().Copy(&others.GetNode()).SetName(name);
    }
    ShopCells::Place(others[name], index, left);
    return others[name];
}

/// The heap grows with the amount.
void ShowHeap(const View& cell, int index, size_t count)
{
    constexpr int kPieces = 6;
    // Whole-number steps from 1 piece to 6: of 8 cells, index 3 gives 1 + 15 / 7 = 3 and index 7
    // gives 6. The max keeps a lone cell from dividing by zero.
    const int shown = 1 + index * (kPieces - 1) / std::max(static_cast<int>(count) - 1, 1);
    for (int piece = 1; piece <= kPieces; ++piece) {
        cell[Format("SP_Heap_{0}", piece)].Show(piece <= shown);
    }
}

}

float RechargeShelf::LayOutDiamonds(View others, float x)
{
    constexpr size_t kCells = 8;
    auto packs = TableRecharge::Instance().GetRMBToDiamondList();
    packs.resize(std::min(packs.size(), kCells));
    const auto bought = static_cast<uint32_t>(PlayerShops::Instance().CoinFirstBuyNumber);
    for (int index = 0; const DataRecharge* pack : packs) {
        const View cell = RechargeCell(others, "FR_DiamondPerfab", index, x);
        // The increment must stay between the two uses, since the heap counts from 0 and the bits
        // from 1. With CoinFirstBuyNumber at 6, the first two packs lose their double mark and the
        // third keeps it.
        ShowHeap(cell, index++, packs.size());
        cell["double"].Show((bought >> index & 1) == 0); // its bits begin at 1
        cell["LB_Name"].Text(Format("x{0}", pack->gain));
        cell["LB_Price"].Text(Kit::Words(pack->cost_language_id));
        cell.Click([id = static_cast<int>(pack->id)] { NetManager::BuyRMBItem(id); });
    }
    return x + ShopCells::Width(packs.size());
}

float RechargeShelf::LayOutBananas(View others, float x, Callback<int> onClickBanana)
{
    auto packs = TableRecharge::Instance().GetRMBToBananaList();
    // Rows without a shop item go first, so that the lookup below can be dereferenced and the
    // cells stand without gaps.
    std::erase_if(packs, [](const DataRecharge* pack) { return !TableShopItem::Instance().GetData(pack->id); });
    for (int index = 0; const DataRecharge* pack : packs) {
        const DataShopItem& sold = *TableShopItem::Instance().GetData(pack->id);
        const View cell = RechargeCell(others, "FR_BananaPerfab", index, x);
        ShowHeap(cell, index++, packs.size());
        cell["LB_Name"].Text("x" + Util::PetMoneyConvert(pack->gain));
        Kit::ShowPrice(cell["BT_Buy"], { ShopViews::CurrencyOf(sold.pricetype), sold.price });
        cell.Click([onClickBanana, id = static_cast<int>(pack->id)] { onClickBanana(id); });
    }
    return x + ShopCells::Width(packs.size());
}

float RechargeShelf::LayOutStoreList(View others, float x)
{
    const auto products = TableIOSRecharge::Instance().Values();
    for (int index = 0; const DataIOSRecharge& product : products) {
        const View cell = RechargeCell(others, "FR_StorePerfab", index++, x);
        cell["LB_Name"].Text(Kit::Words(product.name));
        cell["LB_Des"].Text(Kit::Words(product.des));
        cell["LB_Price"].Text(Format(" {0}￥", product.price));
        cell.Click([id = static_cast<int>(product.id)] { NetManager::BuyRMBItem(id); });
    }
    // Three products fill two columns, which ends the shelf at x + 2 * 205 + 20 = x + 430.
    return x + ShopCells::Width(products.size());
}
