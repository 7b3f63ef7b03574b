/*
 * Decides which of the player's treasures and treasure skills can be activated, levelled or given
 * a star, and what they add to his power. The checks start from a treasure's type and go through
 * `Held`, which gives a level 0 treasure for a missing one, so they need no null test. They then
 * find the table row of its level or star and compare its cost with what he has. `bNotice` joins
 * them for the red point.
 */
#include "features/role/TreasureRules.h"

#include "core/player/PlayerWallet.h"
#include "core/player/TreasureData.h"
#include "features/UnLockType.h"
#include "features/role/RolePower.h"
#include "tables/role/TreasureTables.h"
#include "util/DataCache.h"
#include "util/Witness.h"
#include "util/goods/Items.h"

namespace {

/// Nothing unless it is active.
Maybe<const DataTreasureLevel> LevelRowOf(const Treasure& treasure)
{
    return treasure.level > 0 ? TableTreasureLevel::Instance().GetDataByLevel(treasure.typeID, treasure.level)
                              : nullptr;
}

/// The row of its star, while its level allows a further one.
Maybe<const DataTreasureStar> GrowingStarOf(const Treasure& treasure)
{
    const auto level = LevelRowOf(treasure);
    // The comparison is strict: with a `maxStar` of 3, star 2 still has a row here and star 3 has
    // none.
    return level && treasure.star < level->maxStar
        ? TableTreasureStar::Instance().GetDataByStar(treasure.typeID, treasure.star)
        : nullptr;
}

// A treasure he lacks has level 0, so even `level` 0 demands that each linked one is active. A
// skill without a row fails.
bool AllLinkedAbove(int skillType, int level)
{
    const auto skill = TableTreasureSkill::Instance().GetDataBySkill(skillType);
    return skill
        && std::ranges::all_of(skill->weaponList, [=](int type) { return TreasureRules::Held(type).level > level; });
}

}

Treasure TreasureRules::Held(int typeId)
{
    const Ptr<Treasure> held = TreasureData::Instance().TreasureDic.Get(typeId);
    return held ? *held : Treasure { .typeID = typeId };
}

int TreasureRules::GetTreasurePower(int typeId)
{
    return RolePower::OfTreasure(RolePower::Own(), TreasureData::Instance().GetOwnTreasureList(), Held(typeId));
}

int TreasureRules::GetTreasureSystemPower()
{
    // `Share` clears both bonuses on its own copy before it measures, so the result is their joint
    // worth; it can be negative, hence the floor of 0.
    return std::max(
        0, RolePower::Share(RolePower::Own(), &FormationData::treasureDic, &FormationData::treasureSkillList));
}

bool TreasureRules::CanActiveWeapon(int weaponID) { return Held(weaponID).level < 1 && Held(weaponID).count > 0; }

bool TreasureRules::CanLeveUpWeapon(int weaponID)
{
    const auto row = LevelRowOf(Held(weaponID));
    // A level row without an `otherCost` offers no further level, however many copies he holds.
    return row && row->otherCost > 0 && Held(weaponID).count >= row->costSelfCount
        && Util::GetGoodCountByItemId(kRefiningStone) >= row->otherCost;
}

// Only the first positive cost of the row counts, and its place gives the item: costs of 0, 0, 4
// give 75003 and 4. Without one the amount is 0.
std::pair<int, int> TreasureRules::TemperingCost(const Treasure& treasure)
{
    constexpr int kFirstMaterial = 75001;
    const auto row = TableTreasureStar::Instance().GetDataByStar(treasure.typeID, treasure.star);
    for (int i = 0; row && i < std::ssize(row->upProgressCost); ++i) {
        if (const int cost = row->upProgressCost[static_cast<size_t>(i)]; cost > 0) {
            return { kFirstMaterial + i, cost };
        }
    }
    return { kFirstMaterial, 0 };
}

bool TreasureRules::CanUpStarProgress(int weaponID, int count)
{
    const Treasure treasure = Held(weaponID);
    const auto [item, cost] = TemperingCost(treasure);
    // Full progress ends the tries; from there `CanUpStar` takes over, so the two are never true
    // together for the same state.
    return GrowingStarOf(treasure) && treasure.starProgress < kFullProgress
        && Util::GetGoodCountByItemId(item) >= count * cost;
}

bool TreasureRules::CanUpStar(int weaponID)
{
    const auto row = GrowingStarOf(Held(weaponID));
    return row && Held(weaponID).starProgress >= kFullProgress
        && Util::GetGoodCountByItemId(kStarStone) >= row->upStarCost;
}

bool TreasureRules::CanActiveSkill(int SkillID)
{
    return !TreasureData::Instance().SkillDic.Contains(SkillID) && AllLinkedAbove(SkillID, 0);
}

bool TreasureRules::CanUpLevelSkill(int SkillID)
{
    const auto level = TreasureData::Instance().SkillDic.Find(SkillID);
    const auto row = level ? TableTreasureSkill::Instance().GetDataByLevel(SkillID, *level) : nullptr;
    // The linked treasures must be ahead of the skill: at skill level 2 each needs level 3 or
    // more.
    return row && row->cost > 0 && PlayerWallet::Instance().Money >= row->cost && AllLinkedAbove(SkillID, *level);
}

bool TreasureRules::HasNews(int weaponID)
{
    return CanActiveWeapon(weaponID) || CanLeveUpWeapon(weaponID) || CanUpStar(weaponID)
        || CanUpStarProgress(weaponID, 1);
}

bool TreasureRules::bNotice()
{
    return DataCache::Ask(RedPointType::Treasure, [] {
        const TableTreasureSkill& skills = TableTreasureSkill::Instance();
        return Util::IsUnlockFunction(UnLockType::Treasure)
            && Witness::Any(skills.Values(), [&](const DataTreasureSkill& row) {
                   // A skill type can have several rows; only the one that `GetDataBySkill`
                   // returns goes on, so each skill and its treasures are tested once. Treasures
                   // are reached through the skills' `weaponList`.
                   return skills.GetDataBySkill(row.typeId)->id == row.id
                       && (CanActiveSkill(row.typeId) || CanUpLevelSkill(row.typeId)
                           || Witness::Any(row.weaponList, HasNews));
               });
    });
}
