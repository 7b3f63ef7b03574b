/*
 * Keeps the shop state in line with the server and with the clock. New rank shop offers are drawn
 * here by weight among the units within reach, but only sent as a request; the stored offers stay
 * as they are until the reply. Chest slots, daily counts and group gifts are taken over from the
 * values passed in. Gift packs are thinned out on request, by their time limit and by the player's
 * progress.
 */
#include "core/player/PlayerShops.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/ServerLists.h"
#include "features/Giftpack.h"
#include "net/requests/ShopRequests.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/UnitTables.h"
#include "util/Random.h"
#include "util/Time.h"

#include <limits>
#include <numeric>

namespace {

constexpr int kOffers = 3;
constexpr int kLevelsAhead = 3; // offers may be for units that unlock a little later
constexpr int kGiftPackSteps[] = { 100000, 200000, 300000, 400000 }; // of the tutorial
constexpr int kBattlesBeforeGiftPacks = 5;

int UnlockLevel(const DataRankShop& row)
{
    if (row.itemType == 1) {
        const auto animal = TableAnimals::Instance().GetData(row.itemID);
        // A unit missing from its table gets the highest int, so its row never passes the level
        // filter and can't be offered.
        return animal ? animal->unlock_level : std::numeric_limits<int>::max();
    }
    const auto board = TableBoards::Instance().GetData(row.itemID);
    return board ? board->unlock_level : std::numeric_limits<int>::max();
}

/// The offer on which `draw` falls, when the rates lie one after the other; row 1 for a draw of 0.
int PickOffer(const std::vector<const DataRankShop*>& rows, int draw)
{
    int passed = 0;
    for (const DataRankShop* row : rows) {
        // With rates 10, 20 and 70, draws 1 to 10 take the first row, 11 to 30 the second and 31
        // to 100 the third. A row with rate 0 spans nothing and is never picked.
        if (passed < draw && draw <= passed + row->rate) {
            return static_cast<int>(row->id);
        }
        passed += row->rate;
    }
    return 1;
}

/// One number for each chest slot; what isn't a number is 0, so that the slots keep their places.
template <class T> std::vector<T> ToSlots(std::string_view text)
{
    std::vector<T> slots;
    // "5,,8" gives 5, 0, 8, while an empty text gives no slots at all.
    if (!text.empty()) {
        for (const std::string_view piece : Text::SplitViews(text, ',')) {
            slots.push_back(NumberOr<T>(piece));
        }
    }
    return slots;
}

}

void PlayerShops::RefreshRankShopIDs(bool useMoney)
{
    // A player at level 4 can be offered units that unlock at level 7 or below.
    const auto rows
        = TableRankShop::Instance().Where([most = PlayerLevel::Instance().Level + kLevelsAhead](
                                              const DataRankShop& row) { return UnlockLevel(row) <= most; });
    if (rows.empty()) {
        return; // nothing in reach yet
    }
    // Only rows within reach count, so their rates share the whole range and needn't add up to a
    // fixed total.
    const int sum = std::accumulate(rows.begin(), rows.end(), 0, [](int s, auto* row) { return s + row->rate; });
    std::vector<std::string> ids; // the reply brings them back, and only then they are the player's
    for (int offer = 0; offer < kOffers; ++offer) {
        // Each draw stands alone, so one row can fill several offers.
        ids.push_back(ToText(PickOffer(rows, Util::RandomRange(0, sum))));
    }
    NetManager::RequestUpdateRankShopID(Text::Join(ids, ","), useMoney);
}

void PlayerShops::UpdateUnitChestTimeDataList(std::string_view times, std::string_view ids, int quickCount)
{
    // Both lists are rebuilt from scratch; equal places in them belong to the same chest.
    UnitChestFinishedTimeDataList = ToSlots<int64_t>(times);
    UnitChestIDList = ToSlots<int>(ids);
    UnitChestCount = quickCount;
}

void PlayerShops::CheckGiftPackageListTimeOut()
{
    // A beginner has fewer than 5 battles and a tutorial step still open. With 3 battles but all
    // four steps finished, the packs stay.
    const bool isBeginner = PlayerScores::Instance().SumBattleTimesFromBeginning() < kBattlesBeforeGiftPacks
        && !std::all_of(
            std::begin(kGiftPackSteps), std::end(kGiftPackSteps),
            [](int step) { return PlayerTutorial::Instance().isNewbeeFinished(step); });
    const int64_t now = Util::GetCurrentDateTime().Ticks();
    // Beginners lose all packs; others lose those whose limit has been reached, the current tick
    // included.
    std::erase_if(giftPackList, [=](const auto& pack) { return isBeginner || pack->_限时 <= now; });
}

void PlayerShops::UpdateGroupGifrList(int id, int64_t date)
{
    for (const auto& gift : groupGiftList) {
        if (gift->id == id) {
            // A known gift only gets its new date, so each id keeps one entry.
            gift->timeLimitDate = date;
            return;
        }
    }
    groupGiftList.push_back(MakePtr<GroupGiftData>(id, date));
}

void PlayerShops::RefreshShopDailyItems(DateTime lastPurchaseTime, std::string_view dailyItems)
{
    LastShopDailyPurchaseTime = lastPurchaseTime;
    ShopDailyItemsCount = ServerLists::ToCounts(dailyItems);
}
