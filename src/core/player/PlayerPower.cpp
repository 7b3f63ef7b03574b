/*
 * Turns formations and the bonuses of many systems into power numbers. `GetPlayerPower` and
 * `GetRoomPower` first write bonuses into the current formation and then add it up, since the
 * summing code takes them from there. Both use the cached friend and ability bonuses, which must
 * have been refreshed beforehand. Other teams are rated as they come, from their text form, or
 * after `LendBonuses` has given them the player's bonuses.
 */
#include "core/player/PlayerPower.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PropRecords.h"
#include "core/player/TreasureData.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BeastManager.h"
#include "features/collections/BookManager.h"
#include "features/guild/GVGManager.h"
#include "features/guild/GuildSkillManager.h"
#include "features/role/LeadManager.h"
#include "net/ActionParam.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/UnitTables.h"
#include "util/room/FormationJson.h"
#include "util/room/UnitPower.h"

namespace {

std::vector<Ptr<NewActorData>> Animals(const FormationData& formation)
{
    std::vector<Ptr<NewActorData>> animals;
    for (const auto& [place, actor] : formation.actorsDic) {
        animals.push_back(actor);
    }
    return animals;
}

// Needs `actorsDic` to be filled. The order counts, because the last step combines the results of
// the two before it.
void TakeBadges(FormationData& formation)
{
    const TreasureData& treasures = TreasureData::Instance();
    formation.treasureActiveList = treasures.GetActivetyTreasureList(treasures.TreasureDic);
    formation.badgeDic = BadgeManager::GetBadgeAttrDic(Animals(formation));
    formation.badgeShowDic = treasures.GetBadgeAttrDicByTreasure(formation.badgeDic, formation.treasureActiveList);
}

// Maps the forms of a unit to one id. If `kHeroOffset` were 1000, then 7, 1007 and 3007 would all
// become 1007.
int BaseForm(int typeId) { return typeId % kHeroOffset + kHeroOffset; }

template <class Table> int Quality(int typeId)
{
    const auto row = Table::Instance().GetData(typeId);
    return row ? row->quality : 0;
}

/// What a quality adds to the levels that damage bonuses are weighed with; the highest ones add nothing.
int HurtLevelAdd(int quality) { return quality == 4 ? 2 : quality == 5 ? 4 : 0; }

}

int PlayerPower::GetPlayerPower()
{
    const auto formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    const TreasureData& treasures = TreasureData::Instance();
    formation->otherAttributeDic = BookManager::Instance().GetHonorAttributeDic();
    formation->friendAttributeDic = GetFriendAttribute(*formation);
    // Copies the cached totals, so abilities set with `UpdateAbility` show only after
    // `RefreshAbilityTotalAttr`.
    formation->abilityUnitLevelDic = abilityLevelTotalDic;
    formation->propAttributeDic = GetPropAttribute();
    formation->soulAttributeDic = PlayerBag::Instance().majorData->GetAttribute();
    formation->starAttributeDic = GetStarAttribute();
    formation->leadAttributeDic = LeadManager::Instance().GetRoleAttributeDic();
    formation->gradeDic = PlayerLevel::Instance().GetGradeRightAttributes();
    formation->abilityLinkDic = GetAbilityLinkAttributes();
    formation->guildSkillAttributeDic = GuildSkillManager::Instance().GuildSkillAttributeDic();
    formation->treasureDic = treasures.GetTreasureAttributeDic(treasures.TreasureDic, true);
    // `GetRoleFormationPower` adds the power of these skills separately, so the list must be set
    // before that call.
    formation->treasureSkillList = LeadManager::Instance().GetRoleSkillList();
    formation->beastDic = BeastManager::Instance().GetBeastAttrDic();
    formation->beastSkillDic = BeastManager::Instance().GetBeastSkillDic();
    TakeBadges(*formation);
    return GetRoleFormationPower(*formation, PlayerLevel::Instance().Level, false);
}

// Covers the units alone: treasure skills and the guild battle share are not added. Bonus fields
// that aren't set here go into the sum with whatever the formation already holds.
int PlayerPower::GetRoomPower()
{
    const auto formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    formation->friendAttributeDic = GetFriendAttribute(*formation);
    formation->abilityUnitLevelDic = abilityLevelTotalDic;
    formation->starAttributeDic = GetStarAttribute();
    formation->abilityLinkDic = GetAbilityLinkAttributes();
    TakeBadges(*formation);

    const float sum = Util::PowerOfUnits(*formation);
    const int power = ToInt(std::ceil(sum));
    // Reports only when the rounded power changes, but sends the exact sum. Going from 1200.2 to
    // 1200.7 sends nothing, as both round up to 1201.
    if (power != lastPower) {
        lastPower = power;
        QoDataAnalyticsManager::Instance().SetSuperProperties({ { "current_array_strength", sum } });
    }
    return power;
}

// Gives `team` the player's bonuses while it keeps its own id, formation values and units. All
// other fields of `team` are overwritten.
void PlayerPower::LendBonuses(FormationData& team)
{
    FormationData lent = *PlayerUnits::Instance().GetCurrentPlayerFormation();
    lent.formationID = team.formationID;
    lent.formationValue1 = team.formationValue1;
    lent.formationValue2 = team.formationValue2;
    lent.formationValue3 = team.formationValue3;
    // The units must move in before the friend bonuses and badges are worked out, since both
    // depend on who is in the formation. Emptying `team` does no harm, as it is replaced at the
    // end.
    lent.actorsDic = std::move(team.actorsDic);
    lent.boardsDic = std::move(team.boardsDic);
    lent.friendAttributeDic = Instance().GetFriendAttribute(lent);
    TakeBadges(lent);
    team = std::move(lent);
}

// The role level has no influence on the result. Rounding up happens once, at the end: parts of
// 10.4 and 5.3 give 16, while rounding each would give 17.
int PlayerPower::GetRoleFormationPower(const FormationData& formation, int, bool ignoreHeroPower) const
{
    float sum = Util::SumUnitPower(formation.actorsDic, formation.boardsDic, ignoreHeroPower, formation);
    sum += static_cast<float>(GetTreasureSkillPower(formation.treasureSkillList));
    sum += GetAddReduceHurtPower(formation);
    return ToInt(std::ceil(sum));
}

// The text carries the whole formation; none of the player's own bonuses are filled in before the
// sum.
int PlayerPower::GetFormationPower(const std::string& formationData, int RoleLevel) const
{
    return GetRoleFormationPower(*Util::GetJosnToFormationData(formationData), RoleLevel, false);
}

int PlayerPower::GetPVPAIPower(const FormationData& formation, int, int abilityDataID, float abilityRate) const
{
    const auto power = [=](const NewUnitData& unit, bool isActor) {
        // Units that can't carry equipment are rated without the ability share.
        const float rate = unit.IsCanEquip() ? abilityRate : 0;
        return Util::GetObjPower(unit.typeId, unit.level, isActor, unit.star, abilityDataID, rate);
    };
    // Adds the units one by one from type, level and star, so neither the bonuses stored in the
    // formation nor the role level matter.
    int sum = 0;
    for (const auto& [place, actor] : formation.actorsDic) {
        sum += power(*actor, true);
    }
    for (const auto& [place, board] : formation.boardsDic) {
        sum += power(*board, false);
    }
    return sum;
}

int PlayerPower::GetPVPAIPower(
    const std::string& formationData, int RoleLevel, int abilityDataID, float abilityRate) const
{
    return GetPVPAIPower(*Util::GetJosnToFormationData(formationData), RoleLevel, abilityDataID, abilityRate);
}

int PlayerPower::GetFormationLevelPower() const
{
    const auto formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    int sum = 0;
    for (const auto& [place, actor] : formation->actorsDic) {
        // A unit at level 1 contributes its quality part only, one at level 10 contributes 9 more.
        sum += Util::GetQualityLevelAdd(Quality<TableAnimals>(actor->typeId)) + actor->level - 1;
    }
    for (const auto& [place, board] : formation->boardsDic) {
        sum += Util::GetQualityLevelAdd(Quality<TableBoards>(board->typeId)) + board->level - 1;
    }
    return sum;
}

int PlayerPower::GetTreasureSkillPower(const std::vector<int>& skillList) const
{
    int sum = 0;
    for (const int id : skillList) {
        // Unknown ids add nothing, while an id listed twice counts twice.
        if (const auto skill = TableTreasureSkill::Instance().GetData(id)) {
            sum += skill->skillPower;
        }
    }
    return sum;
}

float PlayerPower::GetAddReduceHurtPower(const FormationData& formation) const
{
    const auto [add, reduce] = GVGManager::Instance().GetBattleAddOrReduce(formation);
    int levels = 0;
    for (const auto& [place, actor] : formation.actorsDic) {
        // Quality comes from the row of the base form, unlike in `GetFormationLevelPower`, which
        // looks up the unit's own `typeId`.
        levels += actor->level + HurtLevelAdd(Quality<TableAnimals>(BaseForm(actor->typeId)));
    }
    for (const auto& [place, board] : formation.boardsDic) {
        levels += board->level + HurtLevelAdd(Quality<TableBoards>(BaseForm(board->typeId)));
    }
    const auto units = static_cast<int>(formation.actorsDic.Size() + formation.boardsDic.Size());
    // Two units at levels 10 and 20, the first of quality 4, give levels = 12 + 20 = 32 and a
    // weight of 2 * 36 + 32 * 6 = 264. With `add` 0.05 and `reduce` 0.03 the result is 1320 + 792
    // = 2112. An empty formation gives 0.
    const auto weight = static_cast<float>(units * 36 + levels * 6);
    return add * 100 * weight + reduce * 100 * weight;
}
