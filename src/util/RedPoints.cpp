/*
 * Compares what the player owns with what the tables ask for, to tell whether a button has
 * something to offer; nothing is spent here. The checks of the first group pass their test to
 * DataCache::Ask under a RedPointType of their own, and those about the formation walk it with
 * AnyInFormation and hand its units to the checks for one unit further down. GetStrongTypeBest
 * builds on the same checks to pick a recommendation. The player's state comes from the shared
 * PlayerData, while the read marks of notices lie in Preferences.
 */
#include "util/RedPoints.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "core/player/PropRecords.h"
#include "core/player/StageRecords.h"
#include "engine/storage/Preferences.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/guild/club/MyGuild.h"
#include "screens/tips/UI_Tips.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/battle/WeaponTables.h"
#include "tables/collections/MagicStoneTables.h"
#include "tables/guild/GuildTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "tables/room/UnitGroupTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/social/TalkTables.h"
#include "tables/stages/StageTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Items.h"
#include "util/goods/Vip.h"
#include "util/room/FormationRules.h"
#include "util/room/Gems.h"
#include "util/room/UnitPower.h"
#include "util/text/FixedText.h"

#include <algorithm>
#include <limits>

namespace {

constexpr int kAnimalPieces = 50000;
constexpr int kBoardPieces = 51000;

PlayerData& Player() { return PlayerData::Instance(); }

/// Calls `test` with each unit of the formation, animals first, until one passes.
template <class F> bool AnyInFormation(F test)
{
    const Ptr<FormationData> formation = Player().GetCurrentPlayerFormation();
    const auto any = [&](const auto& places, bool isActor) {
        return std::any_of(
            places.begin(), places.end(), [&](const auto& place) { return test(*place.value, isActor); });
    };
    return any(formation->actorsDic, true) || any(formation->boardsDic, false);
}

// Callers test the result for null and treat that as a unit the player doesn't have.
Ptr<NewUnitData> Owned(int typeID, bool isActor)
{
    return isActor ? Ptr<NewUnitData>(Player()._newActorDic.Get(typeID))
                   : Ptr<NewUnitData>(Player()._newBoardDic.Get(typeID));
}

/// What the animals' and the boards' rows have in common.
struct UnitFacts {
    // Stays false when the tables have no row for the unit; the numbers below are then 0 and mean
    // nothing.
    bool exists = false;
    int quality = 0;
    int soulId = 0;
    int piecesToChange = 0;
};

UnitFacts Facts(int typeID, bool isActor)
{
    if (isActor) {
        const auto row = TableAnimals::Instance()[static_cast<uint32_t>(typeID)];
        // An animal's row keeps the piece cost in a list, of which the first entry counts, while a
        // board's row has a single number. An empty list gives 0, which CanChange has to allow
        // for.
        const int pieces = row && !row->combine_need_num.empty() ? row->combine_need_num[0] : 0;
        return row ? UnitFacts { true, row->quality, row->soulId, pieces } : UnitFacts();
    }
    const auto row = TableBoards::Instance()[static_cast<uint32_t>(typeID)];
    return row ? UnitFacts { true, row->quality, row->soulId, row->combine_need_num } : UnitFacts();
}

// The original board can't be levelled, starred, changed or given abilities, so those checks leave
// it out. Animals have ids of their own, hence the test of `isActor`.
bool IsPlainBoard(int typeID, bool isActor) { return !isActor && typeID == GameDefines::OriginalBoardId; }

/// The level table counts a hero as its base form.
int LevelQuality(int typeID, bool isActor)
{
    const int quality = Facts(typeID, isActor).quality;
    // A hero of quality 5 is looked up in the level table as quality 4.
    return typeID >= GameDefines::_infiniteID ? quality - 1 : quality;
}

int Pieces(int typeID, bool isActor)
{
    // A unit and its hero form share one piece item, because the remainder drops the hero offset.
    // With an offset of 10000, animals 12 and 10012 both lead to item 50012, and boards with these
    // ids to 51012.
    return Util::GetGoodCountByItemId(typeID % kHeroOffset + (isActor ? kAnimalPieces : kBoardPieces));
}

/// What the next level of a unit costs.
struct LevelCost {
    int64_t money = 0;
    int pieces = 0;

    LevelCost(int level, int quality)
    {
        const TableUnitLevel& levels = TableUnitLevel::Instance();
        const Ints cost = levels.GetLevelUpUnitCost(level, quality);
        money = levels.GetLevelUpBananaCost(level, quality);
        // The second entry of the cost is the number of pieces. Without one the cost becomes the
        // largest int, which keeps the level out of reach instead of making it free.
        pieces = cost.size() > 1 ? cost[1] : std::numeric_limits<int>::max();
    }
};

int AbilityLevel(int id)
{
    const auto row = TableUnitExtraAbility_Level::Instance()[static_cast<uint32_t>(id)];
    // An id without a row counts as level 0, so an ability that isn't open fails a demand for
    // level 1 or more.
    return row ? row->Level : 0;
}

/// The pieces that open an ability.
int FirstAbilityCost(int pos, bool isActor)
{
    const TableUnitExtraAbility_Level& levels = TableUnitExtraAbility_Level::Instance();
    const auto rows = (isActor ? levels.actorDic : levels.boardDic).Get(pos);
    // The first row of a position holds the opening price. A position without rows gets a price
    // that can't be paid.
    return rows.empty() ? std::numeric_limits<int>::max() : rows.front()->CostPiece;
}

Maybe<const DataProps> Prop(int id) { return TableProps::Instance()[static_cast<uint32_t>(id)]; }

/// What the next star of a magic stone costs of its own kind, when there is one.
bool HasStonesForStar(const PropInfo& stone, const DataProps& row)
{
    // The current star count is the index of the next star's cost: with 2 stars, consume[2] pays
    // for the third. At the end of the list there is no further star, and the range test must come
    // before the list is read.
    const auto star = static_cast<size_t>(stone.stars);
    return star < row.consume.size() && Util::GetGoodCountByItemId(row.compound_itemId.at(0)) >= row.consume[star];
}

bool CanImprove(const PropInfo& stone)
{
    const auto row = Prop(stone.propId);
    if (!row) {
        return false;
    }
    const int crystals = Util::GetGoodCountByItemId(GameDefines::MagicCrystalItemId);
    const auto star = static_cast<size_t>(stone.stars);
    // A star costs both stones of the same kind and crystals. If either falls short, a level may
    // still be possible, so the check goes on.
    if (HasStonesForStar(stone, *row) && star < row->magicCrystal.size() && crystals >= row->magicCrystal[star]) {
        return true;
    }
    const TableMagicStoneLevel& levels = TableMagicStoneLevel::Instance();
    // A level costs crystals alone, but the stone must already have the stars that the new level
    // demands.
    return crystals >= levels.GetCost(row->quality, stone.level + 1)
        && stone.stars >= levels.GetNeedStars(stone.level + 1);
}

/// Whether a chapter with so many stars has an award that wasn't claimed.
bool HasAward(int chapter, int stageType, int stars)
{
    const bool isNormal = stageType == 1;
    // The claims are kept by position: entry n belongs to the nth award row of this chapter in the
    // table. A list that is too short means that the remaining awards are unclaimed.
    const auto claimed = (isNormal ? Player().ChapterGiftDic : Player().EliteChapterGiftDic).Get(chapter);
    size_t place = 0;
    const auto open = [&](const auto& table) {
        for (const auto& award : table.Values()) {
            if (award.chapter == chapter) {
                const bool isClaimed = place < claimed.size() && claimed[place] > 0;
                // Counts the chapter's rows whether or not their stars are reached, or the claims
                // would shift. With awards at 8, 16 and 24 stars, claims {1, 0} and 17 stars, the
                // first is claimed and the second makes the answer true.
                ++place;
                if (award.star <= stars && !isClaimed) {
                    return true;
                }
            }
        }
        return false;
    };
    return isNormal ? open(TableChapterStarAward::Instance()) : open(TableHardStarAward::Instance());
}

// Finds the first unit in the formation for which this soul makes the difference to its next
// level, or -1.
int SoulUser(const GoodData& soul)
{
    int user = -1;
    AnyInFormation([&](const NewUnitData& unit, bool isActor) {
        const UnitFacts facts = Facts(unit.typeId, isActor);
        // The soul must belong to the unit, and the unit must be below both the limit of its stars
        // and the general one.
        const bool fits = facts.exists && facts.soulId == soul.itemId && !IsPlainBoard(unit.typeId, isActor)
            && unit.level < std::min(Util::GetMaxLevelByStar(unit.typeId, unit.star), GameDefines::ItemHighestLevel);
        if (!fits) {
            return false;
        }
        const LevelCost cost(unit.level, LevelQuality(unit.typeId, isActor));
        const auto owned = Owned(unit.typeId, isActor);
        const int pieces = owned ? owned->pieceCount : 0;
        // The soul must be both needed and enough. At a cost of 50 pieces, 30 pieces and 20 souls
        // fit; 50 pieces need no soul, and 30 with 10 still fall short.
        if (Player().Money < cost.money || pieces >= cost.pieces || pieces + soul.count < cost.pieces) {
            return false;
        }
        // Boards are shifted by the hero offset so that the caller can tell them from animals in
        // one number. Returning true ends the walk, so a later unit can't overwrite this one.
        user = isActor ? unit.typeId : unit.typeId + kHeroOffset;
        return true;
    });
    return user;
}

// The player's ID is part of the key, so players who share a device have separate read marks.
std::string AnnouncementKey() { return ToText(Player().ID) + "ReadAnnouncement"; }

}

namespace Util {

// --- the whole formation

bool GetBagGemIsComposition()
{
    return DataCache::Ask(RedPointType::BagGemIsComposition, [] {
        const IntLists types = GameDefines::PackTypeSetting();
        const auto& goods = Player().goodList;
        return std::any_of(goods.begin(), goods.end(), [&](const Ptr<GoodData>& good) {
            const bool isGem = std::find(types[1].begin(), types[1].end(), good->type()) != types[1].end();
            // The two gems must lie in the same stack; two stacks of one don't count. Grades 5 to
            // 9 raise the point, both ends included.
            const auto gem = isGem && good->count >= 2 ? good->GemPropertyData() : nullptr;
            return gem && gem->grade >= 5 && gem->grade <= 9;
        });
    });
}

bool FormationNullWearRedPoint()
{
    return DataCache::Ask(RedPointType::FormationNullWear, [] {
        const Ptr<FormationData> formation = Player().GetCurrentPlayerFormation();
        const size_t animals = formation->actorsDic.Size();
        // Fewer than six animals are placed and the player owns more than are placed.
        if (animals <= 5 && animals < Player()._newActorDic.Size()) {
            return true;
        }
        const auto& boards = formation->boardsDic;
        const auto plain = static_cast<size_t>(std::count_if(boards.begin(), boards.end(),
            [](const auto& place) { return place.value->typeId == GameDefines::OriginalBoardId; }));
        // Original boards count as places to fill. With 6 places, 2 of them original, 6 - 2 + 1 =
        // 5, so the player must own at least 6 kinds of board. `plain` can't exceed the size, so
        // the unsigned subtraction doesn't wrap.
        return plain > 0 && boards.Size() - plain + 1 < Player()._newBoardDic.Size();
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
        // The position -1 asks CanObjAbility to try the unit's abilities in turn.
        return AnyInFormation(
            [](const NewUnitData& unit, bool isActor) { return CanObjAbility(isActor, unit.typeId, -1); });
    });
}

bool IsUnitStarOrChange()
{
    return DataCache::Ask(RedPointType::UnitStarOrChange, [] {
        return AnyInFormation([](const NewUnitData& unit, bool isActor) {
            // Ids above the limit are hero forms, which gain stars; a base form can instead change
            // into its hero.
            return unit.typeId > GameDefines::_infiniteID ? CanObjUpStar(unit.typeId, unit.star, unit.level, isActor)
                                                          : CanChange(unit.typeId, unit.level, isActor);
        });
    });
}

bool IsUnitEquipStrong()
{
    return DataCache::Ask(RedPointType::UnitEquipStrong, [] {
        return AnyInFormation([](const NewUnitData& unit, bool) {
            // The equipment list is read only after IsCanEquip has passed, so this order must
            // stay.
            return unit.IsCanEquip() && std::any_of(unit.equipList->begin(), unit.equipList->end(), CanStrongEquip);
        });
    });
}

bool IsShowEquipBreakRedPoint()
{
    return DataCache::Ask(RedPointType::EquipBreak, [] {
        return AnyInFormation([](const NewUnitData& unit, bool) { return IsShowUnitEquipBreakRedPoint(unit); });
    });
}

bool IsActorBadge()
{
    return DataCache::Ask(RedPointType::ActorBadge, [] {
        BadgeManager::Animals owned; // of these it looks at those in the formation or in a team of the city war
        for (const auto& [typeId, animal] : Player()._newActorDic) {
            owned.push_back(animal);
        }
        return BadgeManager::MainRoomNotice(owned);
    });
}

bool IsCanMakeStone()
{
    return DataCache::Ask(RedPointType::MakeStone, [] {
        const auto& rows = TableProps::Instance().Values();
        return std::any_of(rows.begin(), rows.end(), [](const DataProps& row) {
            // The recipe is a pair, the item and how many of it are needed. A stone that the
            // player already has is skipped, and a row without a full pair can't be made.
            return !Player().myPropData->IsContains(static_cast<int>(row.id)) && row.compound_itemId.size() > 1
                && GetGoodCountByItemId(row.compound_itemId[0]) >= row.compound_itemId[1];
        });
    });
}

bool IsCanStarProp()
{
    return DataCache::Ask(RedPointType::StarProp, [] {
        const auto& stones = Player().myPropData->ownPropList;
        // Goes through the owned stones, worn or not, whereas IsCanLevelStone looks at the battle
        // list.
        return std::any_of(stones.begin(), stones.end(), [](const Ptr<PropInfo>& stone) {
            const auto row = Prop(stone->propId);
            return row && HasStonesForStar(*stone, *row);
        });
    });
}

bool IsCanLevelStone()
{
    return DataCache::Ask(RedPointType::LevelStone, [] {
        const auto& props = Player().myPropData;
        // Maps are counted from 1. If the current one lies beyond the list, the answer is no
        // before GetBattleList is asked.
        if (static_cast<int>(props->Map.size()) < props->curMapID) {
            return false;
        }
        const auto stones = props->GetBattleList();
        return std::any_of(stones.begin(), stones.end(), [](const Ptr<PropInfo>& stone) { return CanImprove(*stone); });
    });
}

// --- units

bool CanUpgrade(int typeID, int level, bool isActor)
{
    const auto owned = Owned(typeID, isActor);
    // A unit that isn't owned is judged as one with no stars, and below as one with no pieces.
    if (IsPlainBoard(typeID, isActor) || level >= GetMaxLevelByStar(typeID, owned ? owned->star : 0)
        || level >= GameDefines::ItemHighestLevel) {
        return false;
    }
    const LevelCost cost(level, LevelQuality(typeID, isActor));
    return Player().Money >= cost.money && (owned ? owned->pieceCount : 0) >= cost.pieces;
}

// Adds up the costs of this level and the next one. It compares costs alone; the level limits are
// tested in CanUpgrade.
bool CanOneKeyUpgrade(int typeID, int level, bool isActor)
{
    const auto owned = Owned(typeID, isActor);
    const int quality = LevelQuality(typeID, isActor);
    const LevelCost first(level, quality);
    const LevelCost second(level + 1, quality);
    // The sum needs 64 bits, because a missing cost is the largest int and two of them would
    // overflow.
    return owned && Player().Money >= first.money + second.money
        && owned->pieceCount >= int64_t { first.pieces } + second.pieces;
}

bool CanObjUpStar(int typeID, int star, int level, bool isActor)
{
    const TableStarPower& stars = TableStarPower::Instance();
    // Stars run from 0 up to the number of rows in the star table; at that number there is no next
    // star to pay for.
    if (star < 0 || star >= static_cast<int>(stars.Count()) || typeID < GameDefines::_infiniteID
        || IsPlainBoard(typeID, isActor)) {
        return false;
    }
    const Ints& levels = GameDefines::UpStarLevelRequestArr;
    const auto place = static_cast<size_t>(star);
    // Beyond the end of the list its last entry holds: with levels {10, 20, 30}, a unit of 4 stars
    // needs level 30. The result is at least 1, also for an empty list.
    const int needed = levels.empty() ? 1 : std::max(1, levels[std::min(place, levels.size() - 1)]);
    return level >= needed && Pieces(typeID, isActor) >= stars.GetStarCost(star + 1, Facts(typeID, isActor).quality);
}

bool CanChange(int typeID, int, bool isActor)
{
    if (typeID > GameDefines::_infiniteID || IsPlainBoard(typeID, isActor)) {
        return false;
    }
    // The price of the change stands in the hero's row, while the pieces counted are those both
    // forms share.
    const UnitFacts hero = Facts(typeID + kHeroOffset, isActor);
    const int pieces = Pieces(typeID, isActor);
    // A price of 0 may only mean that the row names none, so at least one piece is required.
    return hero.exists && pieces > 0 && pieces >= hero.piecesToChange
        && Player().Level >= GameDefines::unitChangeLevel();
}

// The star table has one row for each star, so its size is the highest star. CanObjUpStar stops at
// the same number, which is where abilities begin.
bool IsUnitMaxStar(bool isActor, int typeId)
{
    const auto owned = Owned(typeId, isActor);
    return owned && owned->star >= static_cast<int>(TableStarPower::Instance().Count());
}

bool CanObjAbility(bool isActor, int typeID, int pos)
{
    if (IsPlainBoard(typeID, isActor) || !IsUnitMaxStar(isActor, typeID)) {
        return false;
    }
    const int pieces = Pieces(typeID, isActor);
    const auto levels = (isActor ? Player().actorAbilityDic : Player().boardAbilityDic).Find(typeID);
    const auto can = [&](int position) {
        // Without an entry the unit has opened no ability yet, so the opening price is what
        // counts.
        return levels ? CanLevelAbility(*levels, pieces, position, isActor)
                      : pieces >= FirstAbilityCost(position, isActor);
    };
    if (pos >= 1) {
        return can(pos);
    }
    // Three positions are tried for a unit that has no entry yet, otherwise as many as its list
    // has.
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
    // Positions count from 1. A position of 0 wraps to a huge index and is turned away by the size
    // test.
    const auto place = static_cast<size_t>(pos - 1);
    if (place >= arr.size()) {
        return false;
    }
    // The list holds ids of ability rows, and an id below 1 marks an ability that isn't open.
    if (arr[place] < 1) {
        return itemCount >= FirstAbilityCost(pos, isActor);
    }
    const TableUnitExtraAbility_Level& levels = TableUnitExtraAbility_Level::Instance();
    const auto current = levels[static_cast<uint32_t>(arr[place])];
    // NextLevel only tells that there is a further level; its row is the one after BreakID.
    const auto next = current && current->NextLevel > 0 ? levels[current->BreakID + 1] : nullptr;
    // The unit's abilities must grow together. If the next level requests 3 and they stand at 3, 3
    // and 2, the answer is no, however many pieces there are.
    return next && itemCount >= next->CostPiece
        && std::all_of(arr.begin(), arr.end(), [&](int id) { return AbilityLevel(id) >= next->LevelRequest; });
}

int GetCanSoulUseUnitId()
{
    for (const auto& good : Player().goodList) {
        if (good->type() == GameDefines::SoulVigorItemType) {
            // The bag's order decides: the first soul that helps a unit wins, even if a later one
            // would help as well.
            if (const int user = SoulUser(*good); user != -1) {
                return user;
            }
        }
    }
    return -1;
}

// Despite the 5 in the name, the level comes from unitChangeLevel(), the one that CanChange asks
// for too.
bool IsUnitLevel5() { return Player().Level >= GameDefines::unitChangeLevel(); }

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
        // The first number of the second parameter list is the goal. A reached goal whose award
        // waits raises the point at once; claimed ones are counted for the test after the loop.
        if (row && mission->step >= row->paramList.at(1).at(0)) {
            if (!mission->isGetAward) {
                return true;
            }
            ++claimed;
        }
    }
    // With the step's three missions claimed, the animal itself can grow, unless it has reached
    // its last step.
    return claimed >= kMissions && animal->growStep < TableActorGrowth::Instance().GetActorMaxGrowth(typeId);
}

bool IsActorInFormation(int typeID)
{
    const auto& actors = Player().GetCurrentPlayerFormation()->actorsDic;
    return std::any_of(actors.begin(), actors.end(), [=](const auto& place) { return place.value->typeId == typeID; });
}

bool IsBoardInFormation(int typeID)
{
    const auto& boards = Player().GetCurrentPlayerFormation()->boardsDic;
    return std::any_of(boards.begin(), boards.end(), [=](const auto& place) { return place.value->typeId == typeID; });
}

// --- recommendations

bool CanToBeStrong(TobeStrongType type)
{
    // Tells by the player's progress whether a way is open at all, not whether there is something
    // to gain; GetStrongTypeBest tests the latter.
    switch (type) {
    case TobeStrongType::Level:
        return true;
    case TobeStrongType::Star:
        return IsUnitLevel5();
    case TobeStrongType::EquipGet:
    case TobeStrongType::EquipStrong:
        return Player().stageInfo->curHangUpStageID > 1 || IsUnlockFunction(UnLockType::PVEBattle);
    case TobeStrongType::MagicStone:
        return !Player().myPropData->ownPropList.empty() || IsUnlockFunction(UnLockType::MagicStone);
    default:
        return false;
    }
}

TobeStrongType GetStrongTypeBest(int position)
{
    struct Way {
        bool (*test)();
        TobeStrongType type;
    };
    // The order is the priority. Reordering the rows changes which way a position stands for.
    static constexpr Way kWays[]
        = { { IsUnitStarOrChange, TobeStrongType::Star }, { IsUnitLevelUp, TobeStrongType::Level },
              { IsUnitEquipGet, TobeStrongType::EquipGet }, { IsUnitEquipStrong, TobeStrongType::EquipStrong },
              { IsUnitEquipWash, TobeStrongType::EquipWash }, { CheckBetterMagicStone, TobeStrongType::MagicStone } };
    // Tests the one row asked for, so a caller goes through the positions itself. A position of 0
    // or less wraps to a large index and gives None.
    const auto place = static_cast<size_t>(position - 1);
    return place < std::size(kWays) && kWays[place].test() ? kWays[place].type : TobeStrongType::None;
}

// --- stages

std::vector<int> GetNoGetChapterIdList(int curDifficultyID, int stageType)
{
    constexpr int kChapters = 8; // of one difficulty
    std::vector<int> chapters;
    // Difficulties count from 0 and chapters from 1: difficulty 0 covers chapters 1 to 8,
    // difficulty 1 covers 9 to 16.
    for (int chapter = curDifficultyID * kChapters + 1; chapter <= (curDifficultyID + 1) * kChapters; ++chapter) {
        if (HasAward(chapter, stageType, Player().GetChapterSumStar(chapter, stageType))) {
            chapters.push_back(chapter);
        }
    }
    return chapters;
}

bool BHaveNoGetChapterIdList(int stageType)
{
    // The stars are summed by chapter in one pass over the stages, since HasAward needs a
    // chapter's full sum before it can judge.
    Dict<int, int> starsByChapter;
    for (const DataStage& stage : TableStage::Instance().Values()) {
        // Stages from the newbee start id on belong to no award and are left out of the sums.
        if (stage.stageType == stageType && static_cast<int>(stage.id) < GameDefines::_newbeeStageStartID) {
            const auto played = Player().GetStage(static_cast<int>(stage.id));
            int& stars = starsByChapter[stage.chapter];
            for (const int star : played ? played->stars : Ints()) {
                stars += star;
            }
        }
    }
    return std::any_of(starsByChapter.begin(), starsByChapter.end(),
        [=](const auto& chapter) { return HasAward(chapter.key, stageType, chapter.value); });
}

// --- the rest

bool IsPassSilverOne() { return Player().Group() >= 0; }

// Either is enough, so the VIP power opens the call before the usual condition is met.
bool IsUnLockHeroCall() { return IsUnlockFunction(UnLockType::HeroCall) || GetVipPowerValueInt(Power9_HeroCall) > 0; }

bool IsGuildTaskRed()
{
    // A player without a guild has no tasks, and this must be known before the guild is fetched.
    if (!MyGuild::Exists()) {
        return false;
    }
    const auto guild = MyGuild::Get();
    const auto& tasks = TableGuildTask::Instance().Values();
    return std::any_of(tasks.begin(), tasks.end(), [&](const DataGuildTask& task) {
        const auto progress = guild->dic_taskprogress_daily.Find(static_cast<int>(task.id));
        // The target depends on the guild's level, so the same progress may suffice in one guild
        // and not in another. A task without an entry has no progress.
        return progress && *progress >= task.GetTarget(guild->level);
    });
}

bool IsEmotionUnlock(int id)
{
    constexpr int kLongVip = 1000; // days
    const auto emotion = TableEmotion::Instance()[static_cast<uint32_t>(id)];
    const int value = emotion && emotion->UnlockArr.size() > 1 ? emotion->UnlockArr[1] : 0;
    PlayerData& player = Player();
    // The first entry is the kind of condition and the second its value. A missing row or an empty
    // list becomes -1 and ends as locked.
    switch (emotion && !emotion->UnlockArr.empty() ? emotion->UnlockArr[0] : -1) {
    case 0:
        return true;
    case 1:
        return player.AchieveLevel() >= value;
    case 2:
        // Both VIP kinds must be active, with more than 1000 days left; exactly 1000 isn't enough.
        return player.IsBattleVip() && player.IsChestVip() && player.RestAutoChestDays > kLongVip;
    case 3:
        return player.VIPLevelNew >= value;
    case 4:
        return player.Group() >= value;
    default:
        return false;
    }
}

bool IsEmotionUnlock(int id, int playerGrade, int playerAcheveLevel)
{
    const auto emotion = TableEmotion::Instance()[static_cast<uint32_t>(id)];
    if (!emotion || emotion->UnlockArr.empty()) {
        return false;
    }
    const int value = emotion->UnlockArr.size() > 1 ? emotion->UnlockArr[1] : 0;
    const int kind = emotion->UnlockArr[0];
    // The two numbers passed in can decide kinds 1 and 4, and kind 0 is free. The VIP kinds 2 and
    // 3 can't be judged for another player and count as locked.
    return kind == 0 || (kind == 1 && playerAcheveLevel >= value) || (kind == 4 && playerGrade >= value);
}

bool IsUnlockFunctionAndTips(int type, bool isShowUnlockUI)
{
    const auto function = TableUnlockLevel::Instance()[static_cast<uint32_t>(type)];
    // Two cases end here without a message: an unknown function gives false, and an unlocked one
    // gives true.
    if (!function || IsUnlockFunction(type)) {
        return function != nullptr;
    }
    if (isShowUnlockUI) {
        if (const auto tips = UI_Tips::Instance()) {
            tips->ShowFunctionlockUI(*function);
        }
        return false;
    }
    constexpr int kOpensAt = 530182;
    // Without the pop-up, a floating text names the condition, and the panel on gaining experience
    // opens as well.
    FloatWord::text(Format(WordsOf(function->unlock_des, kOpensAt), function->unlockParam));
    auto param = MakePtr<HowOpenParam>();
    param->type = HowType::Exp;
    UIFactory::Instance().PushGamePanel(UIID_How, param);
    return false;
}

bool BGuidingType(int type) { return NewbeeGuide::Instance().IsGuiding(type); }
// A value other than 1, including a key that was never written, counts as unread.
bool IsReadAnnouncement() { return Preferences::GetInt(AnnouncementKey()) == 1; }
void SetNewAnnouncement(int flag) { Preferences::SetInt(AnnouncementKey(), flag); }

bool IsRedNotcie(int id)
{
    const std::string read = Preferences::GetString("ResourceUpdateNotice");
    // The pieces are views into `read`, which therefore has to live until the search is done.
    const auto ids = Text::SplitViews(read, ',');
    // Compares numbers rather than text, so 12 isn't found inside 112.
    return std::any_of(ids.begin(), ids.end(), [=](std::string_view text) { return ParseNumber<int>(text) == id; });
}

}
