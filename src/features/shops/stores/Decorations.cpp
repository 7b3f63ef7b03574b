/*
 * Turns the rows of the achievement shop's table into store offers by joining them with the
 * decorations in the player's bag, the stored purchase records and the achievement level. Offers
 * first prunes outdated records, then sorts the rows and builds each offer from what remains.
 * Notice answers from the table and the records without building offers. NewOnes works through a
 * list shared in GameConfige: Begin takes a snapshot of the bag and Collect publishes what was
 * added since, so Begin has to run first.
 */
#include "features/shops/stores/Decorations.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerShops.h"
#include "features/missions/AchievementManager.h"
#include "features/shops/stores/LimitShopItemAdapter.h"
#include "settings/GameConfige.h"
#include "tables/missions/MissionTables.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "util/Witness.h"
#include "util/text/TextTools.h"

namespace {

int DecorationPurchases(const DataAchieveShop& row)
{
    const auto record = PlayerShops::Instance().AchieveShopItems.Get(static_cast<int>(row.id));
    return record ? record->Count : 0;
}

bool OwnsDecoration(const DataAchieveShop& row)
{
    return std::ranges::count(PlayerBag::Instance().decorationList, static_cast<int>(row.id)) > 0;
}

StoreOffer DecorationOffer(const DataAchieveShop& row, int level)
{
    // Row ids double as decoration ids, and the item shown for one lies at a fixed distance: row 5
    // is sold as item 99005.
    constexpr int kFirstItem = 99000;
    const auto id = static_cast<int>(row.id);
    StoreOffer offer { id, kFirstItem + id, 1, { row.cost.at(0), row.cost.at(1) } };
    offer.owned = OwnsDecoration(row);
    offer.left = offer.owned ? 0 : 1;
    offer.limitText = Util::GetResidueDesStr(DecorationPurchases(row), row.limits);
    if (!offer.owned && level < row.unlockLevel) {
        offer.lockMark = Kit::Words("成就等级达到\n[ffd800]{0}级[-]可兑换", row.unlockLevel);
        offer.lockText = Kit::Words("成就等级达到{0}级，可兑换更多奖励", row.unlockLevel);
    }
    // The dot relies on lockText, so this has to stay after the block that fills it.
    offer.dot = !offer.owned && offer.lockText.empty() && Kit::Owned(offer.price.item) >= offer.price.count;
    return offer;
}

/// What can be bought, then what is locked, then what is owned.
bool SortByLock(const DataAchieveShop* a, const DataAchieveShop* b)
{
    // False sorts before true, so owned rows go last; unowned rows of levels 5 and 3 come out as
    // 3, 5.
    return std::pair(OwnsDecoration(*a), a->unlockLevel) < std::pair(OwnsDecoration(*b), b->unlockLevel);
}

}

std::string Decorations::LevelLine()
{
    const AchievementManager::Standing standing = AchievementManager::Instance().GetStanding();
    return Kit::Words("成就等级{0}", standing.level) + Format("  {0}/{1}", standing.points, standing.threshold);
}

StoreOffers Decorations::Offers()
{
    Dict<int, int> periods;
    std::vector<const DataAchieveShop*> sold;
    for (const DataAchieveShop& row : TableAchieveShop::Instance().Values()) {
        // Rows that are not sold get a period too, because Check drops the records of ids it finds
        // no period for.
        periods.Set(static_cast<int>(row.id), row.limits.at(0));
        if (row.unlockLevel > 0) {
            sold.push_back(&row);
        }
    }
    LimitShopItemAdapter::Check(PlayerShops::Instance().AchieveShopItems, periods);
    std::ranges::stable_sort(sold, SortByLock);
    StoreOffers offers;
    for (const int level = PlayerLevel::Instance().AchieveLevel(); const DataAchieveShop* row : sold) {
        offers.push_back(DecorationOffer(*row, level));
    }
    return offers;
}

bool Decorations::Notice()
{
    const int level = PlayerLevel::Instance().AchieveLevel();
    return Witness::Any(TableAchieveShop::Instance().Values(), [level](const DataAchieveShop& row) {
        return row.cost.size() > 1 && row.cost[1] == 0 && DecorationPurchases(row) < row.limits.at(1)
            && row.unlockLevel <= level;
    });
}

void Decorations::GoToAchievements()
{
    constexpr int kAchievements = 2;
    auto param = MakePtr<MissionOrAndAchievePram>();
    param->type = kAchievements;
    OpenScreen(UIID_MissionAndAchieve, param);
}

void Decorations::NewOnes::Begin()
{
    GameConfige::decorationList.clear();
    _currentHaveList = PlayerBag::Instance().decorationList;
}

void Decorations::NewOnes::Collect() const
{
    GameConfige::decorationList = PlayerBag::Instance().decorationList;
    // With 1 and 2 in the snapshot and 1, 2 and 5 in the bag, only 5 stays.
    std::erase_if(GameConfige::decorationList, [this](int id) { return std::ranges::count(_currentHaveList, id) > 0; });
}
