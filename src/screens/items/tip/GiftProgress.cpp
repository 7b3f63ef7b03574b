/*
 * Gives the short text that tells how far the player has come with the thing an item stands for:
 * pieces owned out of those needed, a number owned, or a state such as not owned or complete. The
 * item's type picks the rule, and the helpers compare the player's own data with the table row for
 * the next step. Types without a rule give an empty text.
 */
#include "screens/items/tip/GiftProgress.h"

#include "core/player/PlayerBag.h"
#include "core/player/PropRecords.h"
#include "core/player/TreasureData.h"
#include "features/BeastInfo.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/badges/Badge.h"
#include "features/items/GoodRules.h"
#include "features/shops/stores/ShopPrices.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/room/RoomUnit.h"
#include "settings/EquipmentSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/BeastTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Items.h"

namespace {

constexpr int kOwnedText = 20494, kNotOwnedText = 20232, kAllStarsText = 3318235;

std::string OutOf(int owned, int needed) { return Format("{0}/{1}", owned, needed); }

std::string UnitProgress(const RoomUnit& unit, int owned)
{
    const int needed = unit.PiecesToGrow();
    // Once no more pieces are needed there is no goal to show, so the text gives only the number
    // owned.
    return needed > 0 ? OutOf(owned, needed) : Kit::Words(kOwnedText, owned);
}

std::string PropProgress(int id, int owned)
{
    const auto row = TableProps::Instance().GetData(id);
    const auto props = PlayerBag::Instance().myPropData;
    const auto prop = props ? props->propInfo(id) : nullptr;
    if (!row || !prop) {
        // A prop the player doesn't have yet is measured against the second entry of
        // compound_itemId: 12 owned with an entry of 30 read "12/30". Without that entry the text
        // is empty.
        return row && row->compound_itemId.size() > 1 ? OutOf(owned, row->compound_itemId[1]) : "";
    }
    const auto stars = static_cast<size_t>(prop->stars);
    // The stars reached are the index of the next cost: with five costs, 2 stars read the third,
    // and 5 stars are past the end and count as complete.
    return stars < row->consume.size() ? OutOf(owned, row->consume[stars]) : Kit::Words(kAllStarsText);
}

bool IsTopTreasure(int id)
{
    const auto treasure = TreasureData::Instance().GetMyTreasureData(id);
    // A treasure that the player doesn't own is not at the top.
    return treasure && treasure->level >= TableTreasureLevel::Instance().GetMaxLevel(id);
}

std::string TreasureProgress(int id)
{
    if (IsTopTreasure(id)) {
        return Kit::Words("已满阶");
    }
    if (const auto treasure = TreasureData::Instance().GetMyTreasureData(id)) {
        const auto row = TableTreasureLevel::Instance().GetDataByLevel(id, treasure->level);
        return row ? OutOf(treasure->count, row->costSelfCount) : "";
    }
    const auto skills = TableTreasureSkill::Instance().GetDataByWeapon(id);
    // Must come before skills[0] is read below.
    if (skills.empty()) {
        return {};
    }
    return DisplayRoleTreasure::CanActiveSkill(skills[0]->typeId) ? Kit::Words("可激活技能")
                                                                  : Kit::Words(kNotOwnedText);
}

std::string BeastProgress(int id, int pieces, bool isPiece)
{
    const TableBeastStar& stars = TableBeastStar::Instance();
    const auto& beasts = BeastManager::Instance().beastInfoList;
    const auto beast = std::ranges::find_if(beasts, [=](const auto& each) { return each->typeId == id; });
    if (beast == beasts.end()) {
        // Without the beast, a piece counts towards the cost at star 0, while the whole beast just
        // reads as not owned.
        return isPiece ? OutOf(pieces, stars.GetUpStarPieceCount(id, 0)) : Kit::Words(kNotOwnedText);
    }
    const int star = (*beast)->star;
    // The cost is asked for only below the highest star, since above it there is no next step.
    return star < stars.GetMaxStar() ? OutOf(pieces, stars.GetUpStarPieceCount(id, star)) : Kit::Words(kAllStarsText);
}

}

std::string GiftProgressText(const DataItem& item)
{
    // The last two go on counting from Beast, so BeastPiece is 108 and AnyBadge is 109; a value
    // inserted between them would shift them.
    enum Type { Prop = 36, WholeTreasure = 74, Beast = 107, BeastPiece, AnyBadge };
    constexpr int kBeastPieceOffset = 1000;
    // Two ids are in play: item.id is the item in the bag and is what is counted here, whereas
    // item.itemId is the thing it refers to and is what most helpers look up.
    const int itemId = static_cast<int>(item.id), owned = Util::GetGoodCountByItemId(itemId);
    switch (item.itemtype) {
    case EShopItemType::actorPieces:
        return UnitProgress({ item.itemId, true }, owned);
    case EShopItemType::boardPieces:
        return UnitProgress({ item.itemId, false }, owned);
    case Prop:
        return PropProgress(item.itemId, owned);
    case WholeTreasure:
        return TreasureProgress(item.itemId);
    case GoodRules::kTreasurePiece:
        return IsTopTreasure(item.itemId) ? Kit::Words("已满阶") : OutOf(owned, GoodRules::NeededCount(item));
    case Beast:
        // The pieces of a beast are a different item, found by adding 1000 to the beast's id:
        // beast 7 has its pieces under 1007.
        return BeastProgress(item.itemId, Util::GetGoodCountByItemId(item.itemId + kBeastPieceOffset), false);
    case BeastPiece:
        return BeastProgress(item.itemId, owned, true);
    case GameDefines::DataEquipType:
        // Counts the entries in the bag with this item's own id, one for each good in the list.
        return Kit::Words(kOwnedText, std::ranges::count_if(PlayerBag::Instance().goodList, [=](const auto& good) {
            return good->itemId == itemId;
        }));
    case GameDefines::EquipPieceItemType:
        return OutOf(owned, GoodRules::NeededCount(item));
    case AnyBadge:
        return Kit::Words(kOwnedText, std::ranges::count_if(BadgeManager::Badges, [&](const auto& each) {
            return each.value->TableID == item.itemId;
        }));
    default:
        return {};
    }
}
