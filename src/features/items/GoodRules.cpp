/*
 * Holds the rules by which goods are listed, found, counted for use and taken apart. Lists are
 * sorted by turning each good into six numbers that are compared from first to last, the higher
 * first; a number is negated where the lower value should lead. How many pieces a use takes comes
 * from NeededCount, and InvitesUse builds on it to tell whether a good is ready. The bag itself is
 * only read here; SortValuables reorders the list it is given.
 */
#include "features/items/GoodRules.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/UnLockType.h"
#include "settings/EquipmentSettings.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/shops/GiftTables.h"
#include "ui/kit/Boxes.h"
#include "util/Jumps.h"
#include "util/goods/Items.h"

namespace {

/// Higher keys come first.
using GoodKey = std::array<int, 6>;

/// Keys need the tables, so each is worked out once.
template <class KeyOf> void SortGoodsBy(GoodList& goods, KeyOf keyOf)
{
    std::vector<std::pair<GoodKey, Ptr<GoodData>>> keyed;
    keyed.reserve(goods.size());
    for (const Ptr<GoodData>& good : goods) {
        keyed.emplace_back(keyOf(*good), good);
    }
    // Only the keys are compared, and the sort is stable, so goods with equal keys keep the order
    // they came in.
    std::ranges::stable_sort(keyed, [](const auto& a, const auto& b) { return a.first > b.first; });
    std::ranges::transform(keyed, goods.begin(), [](const auto& each) { return each.second; });
}

GoodKey EquipKey(const GoodData& good, int sortIndex)
{
    const auto row = good.Equipment();
    // Worn is just 0 or 1 here: worn pieces lead, whichever unit wears them.
    const int worn = good.unitTypeId > 0, quality = row ? row->quality : 0;
    const int part = row ? -row->type : 0, level = row ? row->level : 0;
    switch (sortIndex) {
    case 1:
        return { worn, good.strongLevel, quality, part, level, good.score };
    case 2:
        return { worn, good.score, quality, part, level, good.strongLevel };
    default:
        return { worn, quality, part, level, good.strongLevel, good.score };
    }
}

GoodKey GemKey(const GoodData& good, int sortIndex)
{
    const auto gem = good.GemPropertyData();
    if (!gem) {
        return {};
    }
    // Index 1 puts high grades first. Otherwise gems are grouped by property type, and within a
    // type the low grades lead. The unnamed places of the key are zero and decide nothing.
    return sortIndex == 1 ? GoodKey { gem->grade, gem->property_type } : GoodKey { gem->property_type, -gem->grade };
}

GoodKey ItemKey(const GoodData& good, int sortIndex)
{
    // Needs a good that has an item row; SortedGoods drops those without one before it asks for
    // keys.
    const DataItem& item = *good.ItemData();
    return sortIndex == 1 ? GoodKey { -item.itemtype, item.itemColor } : GoodKey { item.itemColor, -item.itemtype };
}

int LimitBoxCount(size_t place)
{
    const IntLists& limits = GameDefines::SelectLimitBoxParam;
    // The count is the second number of the inner list: with {{7, 10}}, place 0 gives 10 and place
    // 1, being beyond the end, gives 0.
    return place < limits.size() && limits[place].size() > 1 ? limits[place][1] : 0;
}

int NeededGifts(const DataItem& item)
{
    constexpr int kLowestQuality = 3;
    const auto gift = TableSelectableGift::Instance().GetData(item.itemId);
    const int way = gift ? gift->Type : 0;
    if (Util::IsNeedToSelectRandomProp(item.itemtype, way)) {
        const auto& counts = GameDefines::PropPieceUseArr;
        // Colour 3 and below take the first count, and colours past the list take the last: with
        // three counts, colour 5 gives index 2, and so does colour 7.
        return counts[std::min(static_cast<size_t>(std::max(item.itemColor - kLowestQuality, 0)), counts.size() - 1)];
    }
    if (Util::IsNeedToSelectLimitBox(item.itemtype, way)) {
        return LimitBoxCount(0);
    }
    return Util::IsNeedToRandomLimitBox(item.itemtype, way) ? LimitBoxCount(1) : 0;
}

}

bool GoodRules::IsIn(PackType tab, int itemType)
{
    return std::ranges::count(Util::GetItemTypesByPackType(static_cast<int>(tab)), itemType) > 0;
}

GoodList GoodRules::SortedGoods(PackType tab, int sortIndex)
{
    const Ints types = Util::GetItemTypesByPackType(static_cast<int>(tab));
    GoodList goods;
    std::ranges::copy_if(PlayerBag::Instance().goodList, std::back_inserter(goods), [&](const Ptr<GoodData>& good) {
        const auto item = good->ItemData();
        return item && std::ranges::count(types, item->itemtype) > 0;
    });
    // The equipment and stone tabs have keys of their own; every other tab is sorted by colour and
    // item type.
    const auto keyOf = tab == PackType::Equipment ? EquipKey : tab == PackType::Stone ? GemKey : ItemKey;
    SortGoodsBy(goods, [=](const GoodData& good) { return keyOf(good, sortIndex); });
    return goods;
}

void GoodRules::SortValuables(GoodList& goods, int sortIndex)
{
    // Unlike in EquipKey, the unit's id itself leads the key, so the pieces of one unit stay
    // together, higher ids first, and unworn ones with id 0 come after them.
    SortGoodsBy(goods, [=](const GoodData& good) -> GoodKey {
        switch (sortIndex) {
        case 1:
            return { good.unitTypeId, good.strongLevel, good.score, good.Quality(), -good.part() };
        case 2:
            return { good.unitTypeId, good.score, good.Quality(), good.strongLevel, -good.part() };
        default:
            return { good.unitTypeId, good.Quality(), good.score, good.strongLevel, -good.part() };
        }
    });
}

Ptr<GoodData> GoodRules::FindByUid(int uid)
{
    const GoodList& goods = PlayerBag::Instance().goodList;
    const auto found = std::ranges::find_if(goods, [=](const auto& good) { return good->uid == uid; });
    // Null if the bag holds no good with this uid.
    return found == goods.end() ? nullptr : *found;
}

int GoodRules::NeededCount(const DataItem& item)
{
    switch (item.itemtype) {
    case kSelectableGift:
        return NeededGifts(item);
    case GameDefines::EquipPieceItemType:
        return TableEquipPiece::Instance().GetMinComposeCount(static_cast<int>(item.id));
    case kTreasurePiece:
        return TableTreasurePiece::Instance().GetMinComposeCount(static_cast<int>(item.id));
    default:
        // Zero means that no minimum is known for this type of item.
        return 0;
    }
}

void GoodRules::TellOfFullCells(const Ints& won)
{
    // Rewards are matched by item id alone, so an older unclaimed mail with the same piece of
    // equipment counts as well.
    const auto waits = [&](const PlayerSocial::MailData::MailReward& reward) {
        return TableItem::Instance().IsEquip(reward.itemID) && std::ranges::count(won, reward.itemID) > 0;
    };
    const auto holdsSome = [&](const Ptr<PlayerSocial::MailData>& mail) {
        return !mail->HasGetAward && std::ranges::any_of(mail->mailRewards, waits);
    };
    // The words are said once at most, however many mails match, and only while the equipment tab
    // is full.
    if (Util::GetPackFullState(static_cast<int>(PackType::Equipment))
        && std::ranges::any_of(PlayerSocial::Instance().GetMails(false), holdsSome)) {
        Kit::Say(Kit::Words("装备栏满了，放不下的在邮件里"));
    }
}

bool GoodRules::IsLockedGift(int itemId)
{
    // Only listed items can be locked, and they stop being so once the treasure function is
    // unlocked.
    return std::ranges::count(GameDefines::TreasureLockItemIdList, itemId) > 0
        && !Util::IsUnlockFunction(UnLockType::Treasure);
}

bool GoodRules::InvitesUse(const GoodData& good)
{
    const auto item = good.ItemData();
    if (!item || good.count < 1 || IsLockedGift(good.itemId)) {
        return false;
    }
    switch (item->itemtype) {
    case kSelectableGift:
        // The gift's row is asked for first because the needed count can come out as 0 without
        // one, and any count would then pass.
        return TableSelectableGift::Instance().GetData(item->itemId) && good.count >= NeededCount(*item);
    case GameDefines::EquipPieceItemType:
    case kTreasurePiece:
        return good.count >= NeededCount(*item);
    default:
        return item->itemtype == GameDefines::SummonItemType || item->itemtype == kHinted
            || item->itemtype == kEquipBox;
    }
}

int GoodRules::DecomposeReturn(const GoodList& goods)
{
    int stones = 0;
    for (const Ptr<GoodData>& good : goods) {
        // A piece gives back both what its strengthening and what its quality and break level are
        // worth.
        stones += TableEquipmentUpgrade::Instance().GetDevideNum(good)
            + TableEquipBreak::Instance().GetResolveByQualityAndBreakLevel(good->Quality(), good->breakLevel);
    }
    return stones;
}

Ptr<GoodData> GoodRules::GetEquipByPart(const GoodList& worn, int part)
{
    const auto found = std::ranges::find_if(worn, [=](const auto& good) { return good->part() == part; });
    return found == worn.end() ? nullptr : *found;
}

std::vector<std::string> GoodRules::UidsWith(const GoodList& worn, int part, const Ptr<GoodData>& piece)
{
    std::vector<std::string> uids;
    for (const Ptr<GoodData>& good : worn) {
        // The piece worn on this part is left out and the new one goes to the end. With uid 11 on
        // part 1 and 12 on part 2, putting 20 on part 2 gives 11, 20; a null piece just takes 12
        // off and gives 11.
        if (good->part() != part) {
            uids.push_back(ToText(good->uid));
        }
    }
    if (piece) {
        uids.push_back(ToText(piece->uid));
    }
    return uids;
}
