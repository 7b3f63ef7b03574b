/*
 * Draws the row of chests on the shop's main page and sends a click to the right place. Pictures
 * and clicks are set once in `Initialize`; prices, countdowns and dots are redrawn by `Refresh` on
 * each event that may change them. Prices and waiting texts come from `ChestCounter`, so the shelf
 * and the detail page agree. A click opens the chest's details, except for the prayer chest and
 * during the guide.
 */
#include "core/events/Shops.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerWallet.h"
#include "features/shops/stores/MainShop.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/shops/main/ChestCounter.h"
#include "screens/shops/main/ShopDetails.h"
#include "screens/shops/main/ShopSections.h"
#include "screens/shops/main/UI_ShopNew.h"
#include "settings/UnitSettings.h"
#include "tables/room/UnitChestTables.h"
#include "tables/shops/ChestTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kPrayerChest = 0;
// The place in this list is the number of the cell: the fourth entry fills `FR_ChestPerfab_4`.
// `Initialize` and `Refresh` both walk it, so a new order moves clicks and contents together, but
// each entry needs its cell in the layout.
constexpr int chestIdOrderArr[] = { ShopPrices::kMoneyChest, ShopPrices::kRareChest, ShopPrices::kLegendChest,
    ShopPrices::kEpicChest, kPrayerChest, ShopPrices::kHeroChest };

std::string ChestCell(int number) { return Format("FR_ChestPerfab_{0}", number); }

}

void ChestShelf::Initialize()
{
    for (int number = 1; const int id : chestIdOrderArr) {
        const View cell = Ui(ChestCell(number++)).Click([this, id] { OnClickChest(id); });
        if (const auto row = TableUnitChest::Instance().GetData(id)) {
            cell["SP_Icon"].Picture(row->icon);
        }
    }
}

void ChestShelf::OnShow()
{
    RefreshOn({ EID_SecondTicking, EID_GiftPackageChanged, EID_ShopBuySucc, EID_freshPray }); // times run, days turn
}

void ChestShelf::Refresh()
{
    for (int number = 1; const int id : chestIdOrderArr) {
        const View cell = Ui(ChestCell(number++));
        // Handled first and left with `continue`, because this chest has no entry in the price
        // tables and takes neither its name nor its price from the steps below.
        if (id == kPrayerChest) {
            ShowPrayerChest(cell);
            continue;
        }
        if (const auto row = TableUnitChest::Instance().GetData(id)) {
            cell["LB_Name"].Text(Kit::Words(row->name_id));
        }
        if (id == ShopPrices::kMoneyChest) {
            ShowMoneyChest(cell);
        } else if (const auto* chest = ShopPrices::FindChest(id)) {
            ShowChest(cell, *chest);
        } else {
            // What is neither the gold chest nor known to `FindChest` costs one summoning item; in
            // this list that is the hero chest.
            Kit::ShowPrice(cell["BT_Buy"], { GameDefines::HeroCallItemId, 1 });
        }
    }
}

void ChestShelf::ShowMoneyChest(View cell)
{
    const MainShop::MoneyChest chest = MainShop::SuperMoneyChest();
    if (cell["BT_Buy"].Show(!chest.limitReached).Shown()) {
        Kit::ShowPrice(cell["BT_Buy"], { Kit::kGold, *chest.price });
    }
    cell["LB_Limit"].Show(chest.limitReached);
    cell["LB_Countdown"].Text(ChestCounter::WaitText(ShopPrices::kMoneyChest));
    cell["RedPoint"].Show(Util::IsCanBuyShopMoneyBox());
}

void ChestShelf::ShowChest(View cell, const ShopPrices::Chest& chest)
{
    const int opened = PlayerShops::Instance().ChestCountDic.Get(chest.id);
    const auto level = TableUnitChestUp::Instance().GetLevelData(chest.id, opened);
    const int toNext = level ? level->upLevelNeed - opened : 0;
    // The hint shows only close to the next level. If that needs 50 and the display range is 10,
    // it stays hidden at 38 opened, with 12 to go, and appears at 42, with 8. Without a level row
    // `toNext` is 0, and the first test keeps `level` from being read.
    if (cell["FR_Count"].Show(toNext > 0 && level->displayRange >= toNext).Shown()) {
        cell["LB_Count"].Text(Kit::Words("再开启[ffd800]{0}[-]个宝箱可提升暴率", toNext));
    }
    const Kit::Price price = ChestCounter::PriceOf(chest.id, 1);
    Kit::ShowPrice(cell["BT_Buy"], price);
    cell["LB_Countdown"].Text(ChestCounter::WaitText(chest.id));
    // The dot means that one can be had without spending diamonds: it is free, or the seeds
    // suffice.
    cell["RedPoint"].Show(price.count == 0 || (chest.forSeeds && Kit::Owned(price.item) >= price.count));
}

void ChestShelf::ShowPrayerChest(View cell)
{
    const PlayerEvents& player = PlayerEvents::Instance();
    Kit::ShowProgress(cell["FR_Progress"].Show(), player.PrayPercent, 100, "{0}%");
    cell["RedPoint"].Show(player.BShowPrayRedNotice && PlayerWallet::Instance().PrayCoin > 0);
    Kit::ShowPrice(cell["BT_Buy"], { ShopPrices::kPrayerCoins, 1 });
    // The chosen dream's icon replaces the one from `Initialize`; without a matching row the
    // picture stays as it is.
    if (const auto dream = TableDreamChest::Instance().GetData(player.PrayDreamId)) {
        cell["SP_Icon"].Picture(dream->icon);
    }
}

void ChestShelf::OnClickChest(int chestId)
{
    if (chestId == kPrayerChest) {
        OpenScreen(UIID_DreamChest);
    } else if (Util::IsGuiding()) {
        ChestCounter::Buy(*this, ShopPrices::kRareChest, 1);
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickBox1");
    } else {
        Owner<UI_ShopNew>().Details().ShowChest(chestId);
    }
}
