/*
 * Answers questions about the player's items: how many there are, whether so many can be used at
 * once, whether one may be sold on. `IsCanGoodUse` branches on the type in the item table and, for
 * selectable gifts, goes on to the gift table, where a second number tells how the gift is opened.
 * The `IsNeedTo` methods test the same pair of numbers for callers that already hold them. The bag
 * is only read here; using an item up is left to the caller.
 */
#include "util/goods/Items.h"

#include "core/player/PlayerBag.h"
#include "features/UnLockType.h"
#include "settings/ItemSettings.h"
#include "settings/PetSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "util/Time.h"

#include <algorithm>

namespace {

// item types
constexpr int kSelectableGift = 43;
constexpr int kSummon = 50;
constexpr int kUsable = 54;
constexpr int kEquipPiece = 71;
constexpr int kTreasurePiece = 87;

/// How a selectable gift is opened.
enum GiftKind {
    // The values run from 1 to 9 and are compared with numbers from the gift table and from
    // callers, so a new kind belongs at the end; one put in between would shift those after it.
    kSelectGift = 1,
    kSelectGet,
    kPassivityBox,
    kSelectRandomProp,
    kSelectAll,
    kRandomBox,
    kSelectLimitBox,
    kRandomLimitBox,
    kMultipleRandom,
};

// Both numbers must fit: a `selectType` of 7 on an item of another type is no limited box.
bool IsGift(int itemType, int selectType, GiftKind kind) { return itemType == kSelectableGift && selectType == kind; }

/// Whether so many boxes of a limited kind may be opened: its place in the setting.
bool EnoughBoxes(size_t place, int count)
{
    const IntLists& limits = GameDefines::SelectLimitBoxParam;
    // The second number of the row is the least count. A missing or short row keeps the box shut
    // instead of reading past the end.
    return place < limits.size() && limits[place].size() > 1 && count >= limits[place][1];
}

bool IsCanGiftUse(const DataItem& item, int count)
{
    const auto& locked = GameDefines::TreasureLockItemIdList;
    const bool isTreasure = std::find(locked.begin(), locked.end(), static_cast<int>(item.id)) != locked.end();
    // Comes before the kind of gift is looked at, so a locked treasure item stays unusable however
    // many there are.
    if (isTreasure && !Util::IsUnlockFunction(UnLockType::Treasure)) {
        return false;
    }
    const auto gift = TableSelectableGift::Instance()[static_cast<uint32_t>(item.itemId)];
    // A gift without a row counts as kind 0 and falls to the default, usable in any number.
    switch (gift ? gift->Type : 0) {
    case kSelectLimitBox:
        return EnoughBoxes(0, count);
    case kRandomLimitBox:
        return EnoughBoxes(1, count);
    default:
        return true;
    }
}

}

namespace Util {

int GetGoodCountByItemId(int itemId) { return PlayerBag::Instance().goodsCountDic.Get(itemId); }

GoodList GetGoodListByType(int type)
{
    GoodList goods;
    for (const auto& good : PlayerBag::Instance().goodList) {
        if (good->type() == type) {
            // The result shares its records with the bag, so a change to one of them shows in
            // both.
            goods.push_back(good);
        }
    }
    return goods;
}

bool IsCanGoodUse(int itemId, int count)
{
    const auto item = TableItem::Instance()[static_cast<uint32_t>(itemId)];
    if (!item) {
        return false;
    }
    switch (item->itemtype) {
    case kSelectableGift:
        return IsCanGiftUse(*item, count);
    case kSummon:
    case kUsable:
        // `count` isn't looked at for these two types, so even 0 passes.
        return true;
    case kEquipPiece:
        // Pieces can be used once there are enough for the smallest composition they go into.
        return count >= TableEquipPiece::Instance().GetMinComposeCount(itemId);
    case kTreasurePiece:
        return count >= TableTreasurePiece::Instance().GetMinComposeCount(itemId);
    default:
        return false;
    }
}

bool IsUnlockFunction(int type) { return TableUnlockLevel::Instance().IsUnLock(type); }

bool IsCanBoursePut(const Ptr<GoodData>& good)
{
    // No record, or one without a buying time, has nothing to wait for and may be sold. Otherwise
    // the wait is over as soon as the interval is reached exactly.
    return !good || good->buyTime <= 0 || GetDeltaTime(good->buyTime) >= GameDefines::SwopSellIntervalTime;
}

bool IsSelectableGift(int itemType) { return itemType == kSelectableGift; }
bool IsNeedToSelectGift(int itemType, int selectType) { return IsGift(itemType, selectType, kSelectGift); }
bool IsNeedToSelectGet(int itemType, int selectType) { return IsGift(itemType, selectType, kSelectGet); }
bool IsNeedToPassivityBox(int itemType, int selectType) { return IsGift(itemType, selectType, kPassivityBox); }
bool IsNeedToSelectRandomProp(int itemType, int selectType) { return IsGift(itemType, selectType, kSelectRandomProp); }
bool IsNeedToSelectAll(int itemType, int selectType) { return IsGift(itemType, selectType, kSelectAll); }
bool IsNeedToRandomBox(int itemType, int selectType) { return IsGift(itemType, selectType, kRandomBox); }
bool IsNeedToSelectLimitBox(int itemType, int selectType) { return IsGift(itemType, selectType, kSelectLimitBox); }
bool IsNeedToRandomLimitBox(int itemType, int selectType) { return IsGift(itemType, selectType, kRandomLimitBox); }
bool IsMultipleRandomGift(int itemType, int selectType) { return IsGift(itemType, selectType, kMultipleRandom); }

}
