/*
 * Supplies the shared instances of the gift tables, adjusts their rows when they are read, and
 * answers which gifts a player is offered. The OnReaded methods work on columns that are already
 * filled, scaling money amounts by MONEY_RATE, passing awards through CheckAwardString or working
 * out a group key. Offers are then chosen from these rows by kind, group and level, with the
 * player's state taken from PlayerLevel and Util::IsUnLockHeroCall.
 */
#include "tables/shops/GiftTables.h"
#include "core/Manager.h"
#include "core/player/PlayerLevel.h"
#include "features/UnLockType.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "util/goods/MoneyRate.h"
#include "util/goods/Vip.h"

TableSaleGiftBag& TableSaleGiftBag::Instance() { return Singleton<TableSaleGiftBag>::Instance(); }

TableTrialWeekGift& TableTrialWeekGift::Instance() { return Singleton<TableTrialWeekGift>::Instance(); }

TableOpenServerGift& TableOpenServerGift::Instance() { return Singleton<TableOpenServerGift>::Instance(); }

TableGift& TableGift::Instance() { return Singleton<TableGift>::Instance(); }

TableGroupGift& TableGroupGift::Instance() { return Singleton<TableGroupGift>::Instance(); }

TableHeroStarGift& TableHeroStarGift::Instance() { return Singleton<TableHeroStarGift>::Instance(); }

TablePropgift& TablePropgift::Instance() { return Singleton<TablePropgift>::Instance(); }

TableSelectableGift& TableSelectableGift::Instance() { return Singleton<TableSelectableGift>::Instance(); }

TablePopGiftItem& TablePopGiftItem::Instance() { return Singleton<TablePopGiftItem>::Instance(); }

TableStaticGift& TableStaticGift::Instance() { return Singleton<TableStaticGift>::Instance(); }

TableSuperGift& TableSuperGift::Instance() { return Singleton<TableSuperGift>::Instance(); }

namespace {

// The hundreds of the id are the kind: 101 and 199 are kind 1, 205 is kind 2.
int KindOf(const DataSaleGiftBag& bag) { return static_cast<int>(bag.id / 100); }

}

void DataGroupGift::OnReaded()
{
    awardBanana *= GameDefines::MONEY_RATE;
    // Pointers, so that the loop reaches the row's own members and not copies of them.
    for (Ints* item : { &item1, &item2, &item3, &item4, &item5 }) {
        CheckAwardString(*item);
    }
}

void DataGift::OnReaded()
{
    constexpr int32_t kMoneyText = 362001;
    // counts is money only under this description; with any other Des_id it stays a plain number.
    if (Des_id == kMoneyText) {
        counts *= GameDefines::MONEY_RATE;
    }
}

void DataSelectableGift::OnReaded()
{
    constexpr int32_t kRandomCount = 3; // its entries go on with the bounds of their count
    if (Type == 1 || Type == 2) {
        CheckAwardString(Items);
    } else if (Type == kRandomCount) {
        for (Ints& item : Items) {
            // The size is tested first, because places 2 and 3 are changed; a shorter entry, or
            // one of another item, stays as it is.
            if (item.size() >= 4 && item[0] == kMoneyItem) {
                item[2] *= GameDefines::MONEY_RATE;
                item[3] *= GameDefines::MONEY_RATE;
            }
        }
    }
}

void DataPopGiftItem::OnReaded()
{
    constexpr int32_t kForItems = 5; // these offers are told apart by what they sell
    CheckAwardString(Rewards);
    if (HasNextAward()) {
        CheckAwardString(NextRewards);
    }
    Group = Type;
    // ItemType {2, 7} gives 5 * 1000 + 2 * 100 + 7 = 5207, and {2} gives 5200. A list that is
    // empty or starts with 1 keeps the plain group 5. The second number has to stay below 100 for
    // the groups to remain distinct: {2, 107} would share 5307 with {3, 7}.
    if (Type == kForItems && !ItemType.empty() && ItemType[0] != 1) {
        Group = kForItems * 1000 + ItemType[0] * 100 + (ItemType.size() > 1 ? ItemType[1] : 0);
    }
}

Maybe<const IntLists> TableSuperGift::Get(const DataSuperGift& data, int slot)
{
    const IntLists* awards[] = { &data.Award, &data.Award2, &data.Award3, &data.Award4 };
    // Slots count from 0, so slot 1 is Award2; the range is tested before the array is read.
    return slot >= 0 && slot < 4 ? awards[slot] : nullptr;
}

std::vector<const DataSaleGiftBag*> TableSaleGiftBag::GetListByType(int type, int level) const
{
    const auto heroCall = TableUnlockLevel::Instance()[UnLockType::HeroCall];
    // Bags with tickets for the hero call come with the call itself, which some players have early.
    const auto comesWithHeroCall = [&](const DataSaleGiftBag& bag) {
        // Reads levelLimit[0] without a size test of its own, so it may run only after the filter
        // below has made sure of two entries.
        return heroCall && heroCall->unlockParam == bag.levelLimit[0]
            && std::ranges::any_of(bag.rewardList,
                [](const Ints& reward) { return !reward.empty() && reward[0] == GameDefines::HeroCallItemId; })
            && Util::IsUnLockHeroCall();
    };
    return Where([&](const DataSaleGiftBag& bag) {
        // For a bag with tickets, limits {20, 40} and an unlockParam of 20, a player at level 12
        // gets it only if the hero call is unlocked; at level 41 nobody does. The size test has to
        // stay ahead of the indexing.
        return KindOf(bag) == type && bag.levelLimit.size() > 1 && level <= bag.levelLimit[1]
            && level >= (comesWithHeroCall(bag) ? 1 : bag.levelLimit[0]);
    });
}

bool TableSaleGiftBag::IsHaveRequestData(int type, int id) const
{
    return bool(First([=](const DataSaleGiftBag& bag) { return KindOf(bag) == type && bag.request == id; }));
}

Maybe<const DataOpenServerGift> TableOpenServerGift::GetDataByGroup(int group) const
{
    const auto gifts = _shopDic.Find(group);
    // front() needs at least one gift, so a group that is found must not be empty.
    return gifts ? gifts->front() : nullptr;
}

std::vector<const DataOpenServerGift*> TableOpenServerGift::GetDataListByGroup(int group) const
{
    // A copy, so the erasing below leaves the index whole for later calls at a higher level.
    auto gifts = _shopDic.Get(group);
    // A limitLevel equal to the player's level stays: 10 is kept at level 10 and erased at level
    // 9.
    std::erase_if(
        gifts, [](const DataOpenServerGift* gift) { return gift->limitLevel > PlayerLevel::Instance().Level; });
    return gifts;
}
