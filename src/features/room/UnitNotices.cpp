/*
 * Decides which animals and boards can grow: by level, star, change into a hero, ability or badge.
 * The checks for single units compare table costs with the player's pieces, money and level. The
 * checks for the formation run them through `AnyInFormation` and keep the answer in `DataCache`
 * under their red point. `UnitFacts` and `LevelCost` hide the differences between the animals' and
 * the boards' tables, and a missing row or cost is turned into a value that makes the check fail.
 */
#include "features/room/UnitNotices.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "features/collections/BadgeManager.h"
#include "features/home/NoticeTerms.h"
#include "features/shops/stores/ShopPrices.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/UnitSettings.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitPieces.h"
#include "util/DataCache.h"
#include "util/goods/Items.h"
#include "util/room/FormationRules.h"
#include "util/room/UnitPower.h"

#include <limits>

namespace {

// Null when the player doesn't have the unit; the callers test for that.
Ptr<NewUnitData> Owned(int typeID, bool isActor)
{
    return isActor ? Ptr<NewUnitData>(PlayerUnits::Instance()._newActorDic.Get(typeID))
                   : Ptr<NewUnitData>(PlayerUnits::Instance()._newBoardDic.Get(typeID));
}

/// What the animals' and the boards' rows have in common.
struct UnitFacts {
    // Tells a missing row from one whose numbers are 0. `CanChange` needs this, since 0 pieces
    // would otherwise look affordable.
    bool exists = false;
    int quality = 0;
    int soulId = 0;
    int piecesToChange = 0;
};

UnitFacts Facts(int typeID, bool isActor)
{
    if (isActor) {
        const auto row = TableAnimals::Instance()[static_cast<uint32_t>(typeID)];
        return row ? UnitFacts { true, row->quality, row->soulId, PiecesToCombine(*row) } : UnitFacts();
    }
    const auto row = TableBoards::Instance()[static_cast<uint32_t>(typeID)];
    return row ? UnitFacts { true, row->quality, row->soulId, PiecesToCombine(*row) } : UnitFacts();
}

// The plain board never grows, so the checks for level, star, change, ability and soul turn it
// away.
bool IsPlainBoard(int typeID, bool isActor) { return !isActor && typeID == GameDefines::OriginalBoardId; }

/// The level table counts a hero as its base form.
int LevelQuality(int typeID, bool isActor)
{
    const int quality = Facts(typeID, isActor).quality;
    // A hero of quality 5 is looked up as quality 4.
    return typeID >= GameDefines::_infiniteID ? quality - 1 : quality;
}

int Pieces(int typeID, bool isActor) { return Util::GetGoodCountByItemId(EShopItemType::PieceItem(isActor, typeID)); }

/// What the next level of a unit costs.
struct LevelCost {
    int64_t money = 0;
    int pieces = 0;

    LevelCost(int level, int quality)
    {
        const TableUnitLevel& levels = TableUnitLevel::Instance();
        const Ints cost = levels.GetLevelUpUnitCost(level, quality);
        money = levels.GetLevelUpBananaCost(level, quality);
        // A missing cost becomes the largest number, so that no amount of pieces pays for it.
        pieces = cost.size() > 1 ? cost[1] : std::numeric_limits<int>::max();
    }
};

int AbilityLevel(int id)
{
    const auto row = TableUnitExtraAbility_Level::Instance()[static_cast<uint32_t>(id)];
    // An ability that isn't open has no row here and counts as level 0.
    return row ? row->Level : 0;
}

/// The pieces that open an ability.
int FirstAbilityCost(int pos, bool isActor)
{
    const TableUnitExtraAbility_Level& levels = TableUnitExtraAbility_Level::Instance();
    const auto rows = (isActor ? levels.actorDic : levels.boardDic).Get(pos);
    // The first row of the position is the one that opens it. A position without rows can't be
    // paid.
    return rows.empty() ? std::numeric_limits<int>::max() : rows.front()->CostPiece;
}

/// The first unit to which the soul gives a level, as `GetCanSoulUseUnitId` tells it.
int SoulUser(const GoodData& soul)
{
    const auto uses = [&](const NewUnitData& unit, bool isActor) {
        const UnitFacts facts = Facts(unit.typeId, isActor);
        const bool fits = facts.exists && facts.soulId == soul.itemId && !IsPlainBoard(unit.typeId, isActor)
            && unit.level < std::min(Util::GetMaxLevelByStar(unit.typeId, unit.star), GameDefines::ItemHighestLevel);
        if (!fits) {
            return false;
        }
        const LevelCost cost(unit.level, LevelQuality(unit.typeId, isActor));
        const auto owned = Owned(unit.typeId, isActor);
        const int pieces = owned ? owned->pieceCount : 0;
        // The soul must make the difference. If a level costs 30, a unit with 20 pieces needs a
        // soul of 10 or more, while one with 30 pieces can level without it and is passed over.
        return PlayerWallet::Instance().Money >= cost.money && pieces < cost.pieces
            && pieces + soul.count >= cost.pieces;
    };
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    for (const auto& [place, animal] : formation->actorsDic) {
        if (uses(*animal, true)) {
            return animal->typeId;
        }
    }
    for (const auto& [place, board] : formation->boardsDic) {
        if (uses(*board, false)) {
            // Boards are returned with the offset added and animals without it, so a caller can't
            // treat both results alike.
            return board->typeId + kHeroOffset;
        }
    }
    return -1;
}

}

namespace Util {

// Animals are tested before boards, and boards only if no animal passes. The test is a function
// pointer, so lambdas given to it can't capture; what they need has to come from the unit or the
// singletons.
bool AnyInFormation(bool (*test)(const NewUnitData& unit, bool isActor))
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    const auto any = [&](const auto& places, bool isActor) {
        const auto unitAt = [](const auto& place) { return place.value; };
        return Witness::Any(
            std::views::transform(places, unitAt), [&](const auto& unit) { return test(*unit, isActor); });
    };
    return any(formation->actorsDic, true) || any(formation->boardsDic, false);
}

bool FormationNullWearRedPoint()
{
    return DataCache::Ask(RedPointType::FormationNullWear, [] {
        const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
        const size_t animals = formation->actorsDic.Size();
        // There is room for a sixth animal, and he owns one that isn't placed.
        if (animals <= 5 && animals < PlayerUnits::Instance()._newActorDic.Size()) {
            return true;
        }
        const auto& boards = formation->boardsDic;
        const auto plain = static_cast<size_t>(std::count_if(boards.begin(), boards.end(),
            [](const auto& place) { return place.value->typeId == GameDefines::OriginalBoardId; }));
        // The plain board may stand on several places but counts once among the owned, hence the +
        // 1. With 6 places, 2 of them plain, 4 + 1 = 5: owning 6 boards means that a better one
        // lies idle, owning 5 does not.
        return plain > 0 && boards.Size() - plain + 1 < PlayerUnits::Instance()._newBoardDic.Size();
    });
}

bool IsUnitLevelUp()
{
    return DataCache::Ask(RedPointType::UnitLevelUp, [] {
        return AnyInFormation(
            [](const NewUnitData& unit, bool isActor) { return CanUpgrade(unit.typeId, unit.level, isActor); });
    });
}

bool IsUnitAbility()
{
    return DataCache::Ask(RedPointType::UnitAbility, [] {
        // Position -1 asks for any of the unit's abilities.
        return AnyInFormation(
            [](const NewUnitData& unit, bool isActor) { return CanObjAbility(isActor, unit.typeId, -1); });
    });
}

bool IsUnitStarOrChange()
{
    return DataCache::Ask(RedPointType::UnitStarOrChange, [] {
        return AnyInFormation([](const NewUnitData& unit, bool isActor) {
            // Heroes can only gain stars and base forms can only change, so the id decides which
            // of the two checks applies.
            return unit.typeId > GameDefines::_infiniteID ? CanObjUpStar(unit.typeId, unit.star, unit.level, isActor)
                                                          : CanChange(unit.typeId, unit.level, isActor);
        });
    });
}

bool IsActorBadge()
{
    return DataCache::Ask(RedPointType::ActorBadge, [] {
        BadgeManager::Animals owned; // of these it looks at those in the formation or in a team of the city war
        for (const auto& [typeId, animal] : PlayerUnits::Instance()._newActorDic) {
            owned.push_back(animal);
        }
        return BadgeManager::MainRoomNotice(owned);
    });
}

bool CanUpgrade(int typeID, int level, bool isActor)
{
    const auto owned = Owned(typeID, isActor);
    // A unit that he doesn't own is judged as one without stars and, further down, without pieces.
    if (IsPlainBoard(typeID, isActor) || level >= GetMaxLevelByStar(typeID, owned ? owned->star : 0)
        || level >= GameDefines::ItemHighestLevel) {
        return false;
    }
    const LevelCost cost(level, LevelQuality(typeID, isActor));
    return PlayerWallet::Instance().Money >= cost.money && (owned ? owned->pieceCount : 0) >= cost.pieces;
}

// Asks whether two levels can be paid at once, this one and the next, each at its own price.
bool CanOneKeyUpgrade(int typeID, int level, bool isActor)
{
    const auto owned = Owned(typeID, isActor);
    const int quality = LevelQuality(typeID, isActor);
    const LevelCost first(level, quality);
    const LevelCost second(level + 1, quality);
    // The sum is taken in 64 bits because a missing cost is the largest `int`, and adding to it
    // would overflow.
    return owned && PlayerWallet::Instance().Money >= first.money + second.money
        && owned->pieceCount >= int64_t { first.pieces } + second.pieces;
}

bool CanObjUpStar(int typeID, int star, int level, bool isActor)
{
    const TableStarPower& stars = TableStarPower::Instance();
    // The number of rows in the star table is also the highest star, so a unit that has reached it
    // is done.
    if (star < 0 || star >= static_cast<int>(stars.Count()) || typeID < GameDefines::_infiniteID
        || IsPlainBoard(typeID, isActor)) {
        return false;
    }
    const Ints& levels = GameDefines::UpStarLevelRequestArr;
    const auto place = static_cast<size_t>(star);
    // Stars beyond the list use its last entry: with 3 entries, star 5 takes the third. The level
    // needed is at least 1, also when the list is empty.
    const int needed = levels.empty() ? 1 : std::max(1, levels[std::min(place, levels.size() - 1)]);
    return level >= needed && Pieces(typeID, isActor) >= stars.GetStarCost(star + 1, Facts(typeID, isActor).quality);
}

// The unit's level plays no part, which is why the parameter has no name; the player's level
// decides.
bool CanChange(int typeID, int, bool isActor)
{
    if (typeID > GameDefines::_infiniteID || IsPlainBoard(typeID, isActor)) {
        return false;
    }
    // The price stands in the hero's row, but it is paid with pieces of the base form.
    const UnitFacts hero = Facts(typeID + kHeroOffset, isActor);
    const int pieces = Pieces(typeID, isActor);
    // At least one piece is needed even if the hero's row asks for none.
    return hero.exists && pieces > 0 && pieces >= hero.piecesToChange
        && PlayerLevel::Instance().Level >= GameDefines::unitChangeLevel();
}

bool IsUnitMaxStar(bool isActor, int typeId)
{
    const auto owned = Owned(typeId, isActor);
    return owned && owned->star >= static_cast<int>(TableStarPower::Instance().Count());
}

bool CanObjAbility(bool isActor, int typeID, int pos)
{
    // Abilities start only at the highest star, and an unowned unit never counts as having it.
    if (IsPlainBoard(typeID, isActor) || !IsUnitMaxStar(isActor, typeID)) {
        return false;
    }
    const int pieces = Pieces(typeID, isActor);
    const auto levels
        = (isActor ? PlayerPower::Instance().actorAbilityDic : PlayerPower::Instance().boardAbilityDic).Find(typeID);
    const auto can = [&](int position) {
        // Without an entry none of its abilities is open yet, so each position is judged by its
        // opening price.
        return levels ? CanLevelAbility(*levels, pieces, position, isActor)
                      : pieces >= FirstAbilityCost(position, isActor);
    };
    if (pos >= 1) {
        return can(pos);
    }
    // Three positions are tried as long as there is no entry to give their number.
    const int positions = levels ? static_cast<int>(levels->size()) : 3;
    for (int position = 1; position <= positions; ++position) {
        if (can(position)) {
            return true;
        }
    }
    return false;
}

bool CanLevelAbility(const std::vector<int>& arr, int itemCount, int pos, bool isActor)
{
    // Position 0 wraps to a huge number, so the size test below catches it together with positions
    // past the end.
    const auto place = static_cast<size_t>(pos - 1);
    if (place >= arr.size()) {
        return false;
    }
    // A value below 1 is an ability not opened yet; higher ones are ids of rows in the level
    // table.
    if (arr[place] < 1) {
        return itemCount >= FirstAbilityCost(pos, isActor);
    }
    const TableUnitExtraAbility_Level& levels = TableUnitExtraAbility_Level::Instance();
    const auto current = levels[static_cast<uint32_t>(arr[place])];
    // `NextLevel` only tells that there is a further level; the row itself is found by `BreakID` +
    // 1.
    const auto next = current && current->NextLevel > 0 ? levels[current->BreakID + 1] : nullptr;
    // All abilities of the unit have to keep pace, not just this one: with levels 3, 3 and 2, a
    // request of 3 fails. One that isn't open counts as 0 and blocks it too.
    return next && itemCount >= next->CostPiece
        && std::all_of(arr.begin(), arr.end(), [&](int id) { return AbilityLevel(id) >= next->LevelRequest; });
}

// The first soul in the bag's order that helps a unit decides; -1 means that none does.
int GetCanSoulUseUnitId()
{
    for (const auto& good : PlayerBag::Instance().goodList) {
        if (good->type() == GameDefines::SoulVigorItemType) {
            if (const int user = SoulUser(*good); user != -1) {
                return user;
            }
        }
    }
    return -1;
}

// The level comes from the settings, the same one that `CanChange` asks for, and is the player's,
// not a unit's.
bool IsUnitLevel5() { return PlayerLevel::Instance().Level >= GameDefines::unitChangeLevel(); }

bool GetRedNoticeById(int typeId)
{
    constexpr int kMissions = 3; // of one step of growth
    const Ptr<NewActorData> animal = GetActorData(typeId);
    if (!animal) {
        return false;
    }
    int claimed = 0;
    for (const auto& mission : animal->actorMissionList) {
        const auto row = mission->DataActorGrowthMission();
        if (row && mission->step >= row->paramList.at(1).at(0)) {
            // One finished mission with its award still waiting is enough for the notice.
            if (!mission->isGetAward) {
                return true;
            }
            ++claimed;
        }
    }
    // With all awards taken, the next step of growth is what remains, unless the animal has
    // reached its last one.
    return claimed >= kMissions && animal->growStep < TableActorGrowth::Instance().GetActorMaxGrowth(typeId);
}

bool IsActorInFormation(int typeID)
{
    const auto& actors = PlayerUnits::Instance().GetCurrentPlayerFormation()->actorsDic;
    // The ids must match exactly, so a base id doesn't find the hero made from it.
    return std::any_of(actors.begin(), actors.end(), [=](const auto& place) { return place.value->typeId == typeID; });
}

bool IsBoardInFormation(int typeID)
{
    const auto& boards = PlayerUnits::Instance().GetCurrentPlayerFormation()->boardsDic;
    return std::any_of(boards.begin(), boards.end(), [=](const auto& place) { return place.value->typeId == typeID; });
}

}
