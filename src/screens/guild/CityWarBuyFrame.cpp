/*
 * Sells further city war battles for diamonds, at prices read from a list in which each battle
 * already bought today uses up one entry. Open works out how many the player can pay for and
 * starts the counter with that; RefreshGoodsPrice and Buy then read the chosen count. All of them
 * start from BattlePricesLeft, so limit, price and purchase agree.
 */
#include "screens/guild/CityWarBuyFrame.h"

#include "core/player/PlayerWallet.h"
#include "engine/widget/Label.h"
#include "features/guild/GVGManager.h"
#include "net/requests/GuildWarRequests.h"
#include "settings/ModeSettings.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"

#include <algorithm>
#include <numeric>

namespace {

/// Prices of the battles that can still be bought today.
std::span<const int> BattlePricesLeft()
{
    const std::span<const int> prices = GameDefines::GVGBattlePriceList;
    // The clamp keeps subspan within the list: with five prices and seven bought, the result is
    // empty.
    const int bought = std::clamp(GVGManager::Instance().todayBuyCount, 0, static_cast<int>(prices.size()));
    return prices.subspan(static_cast<size_t>(bought));
}

int PriceOfBattles(int count)
{
    const std::span<const int> prices = BattlePricesLeft();
    const size_t counted = std::min(prices.size(), static_cast<size_t>(count));
    return std::accumulate(prices.begin(), prices.begin() + static_cast<ptrdiff_t>(counted), 0);
}

}

void CityWarBuyFrame::Open()
{
    constexpr int kCityWarBattle = 81146; // an item
    const std::span<const int> prices = BattlePricesLeft();
    int affordable = 0;
    for (int64_t sum = 0; const int price : prices) {
        sum += price;
        // With prices 20, 30 and 50 and 60 diamonds, the sums are 20, 50 and 100, so two are
        // affordable.
        affordable += PlayerWallet::Instance().RmbDiamond >= sum ? 1 : 0;
    }
    Begin(affordable);
    if (const Maybe<Label> limit = UIHelp::GetComponent<Label>(GetNode(), "FR_Buy/LB_Limit")) {
        limit->SetText(
            Format(Util::FixedText("今日剩余 {0}/{1}"), prices.size(), GameDefines::GVGBattlePriceList.size()));
        limit->SetColor(prices.empty() ? Color { 1, 0, 0 } : Color());
    }
    ShowGoods(kCityWarBattle, true);
    SetText("FR_Item/LB_Num", "x1");
    SetText("BT_Okay/LB_Button", Util::FixedText("购买"));
}

void CityWarBuyFrame::RefreshGoodsPrice() { SetText("FR_Buy/LB_Count", ToText(PriceOfBattles(Count()))); }

void CityWarBuyFrame::Buy()
{
    // Checked before the money, because PriceOfBattles leaves out battles beyond the list and
    // would quote too little.
    if (static_cast<int>(BattlePricesLeft().size()) < Count()) {
        FloatWord::text(Util::FixedText("今日购买次数已达上限"));
    } else if (Util::RMBDiamondEnough(PriceOfBattles(Count()))) {
        NetManager::RequestGVGBuyBattle(Count());
    }
}
