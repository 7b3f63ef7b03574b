/*
 * Adds up what the hero gains from talents, clothes and titles, keeps the worn treasure skills at
 * the player's level, and decides on red points. Table rows pass through AddEntries into one sum
 * of attributes. RolePower::Own reads that sum and UpgradedSkills back from here, and GetRolePower
 * turns the result into power; neither of the two may therefore call GetRolePower.
 */
#include "features/role/LeadManager.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "core/player/TreasureData.h"
#include "features/UnLockType.h"
#include "features/role/RolePower.h"
#include "settings/UnitSettings.h"
#include "tables/role/RoleTables.h"
#include "tables/role/TreasureTables.h"
#include "util/DataCache.h"
#include "util/Witness.h"
#include "util/goods/Items.h"

namespace {

/// An entry is an attribute and its value, or two such pairs.
void AddEntries(AttributeDic& sum, std::span<const Floats> entries)
{
    for (const Floats& entry : entries) {
        // Goes pair by pair: { 1, 10, 2, 5 } adds 10 to attribute 1 and 5 to attribute 2. A last
        // value without a partner is ignored.
        for (size_t i = 0; i + 1 < entry.size(); i += 2) {
            sum[ToInt(entry[i])] += entry[i + 1];
        }
    }
}

void AddTalent(AttributeDic& sum, int stage, int step)
{
    const auto current = TableRoleTalent::Instance().GetCurData(stage, step);
    // Without a row for the current stage nothing is added, not even for earlier stages.
    if (!current) {
        return;
    }
    for (const DataRoleTalent& row : TableRoleTalent::Instance().Values()) {
        const std::span<const Floats> steps = row.attributeList;
        if (row.id < current->id) {
            AddEntries(sum, steps);
        } else if (row.id == current->id) {
            // Earlier rows count in full, the current one only up to the step reached: at step 2
            // of 5 its first two entries. The clamps keep a negative or too large step within the
            // list. This relies on row ids growing with the stages.
            AddEntries(sum, steps.first(std::min(steps.size(), static_cast<size_t>(std::max(step, 0)))));
        }
    }
}

void AddTitles(AttributeDic& sum, const std::vector<LeadTitleInfo>& titles)
{
    for (const LeadTitleInfo& title : titles) {
        // Titles without a table row add nothing. The end time isn't looked at, so whoever fills
        // the list decides what still counts.
        if (const auto row = TableTitle::Instance()[title.id]) {
            AddEntries(sum, row->Value);
        }
    }
}

}

int LeadManager::GetTalentNextCost() const
{
    const TableRoleTalent& talents = TableRoleTalent::Instance();
    const auto row = talents.GetCurData(talentStage, talentStep);
    if (!row) {
        return 0;
    }
    // The entry at the current step is the price of the next one: at step 0 of three it is the
    // first. At step 3 the stage is used up, and the first price of the following stage applies.
    if (talentStep < std::ssize(row->costList)) {
        return row->costList[static_cast<size_t>(std::max(talentStep, 0))];
    }
    const auto next = talents.GetCurData(talentStage + 1, 0);
    return next ? next->costList.front() : 0;
}

Maybe<const LeadTitleInfo> LeadManager::GetTitleInfo(int id) const
{
    const auto found = std::ranges::find(titleList, id, &LeadTitleInfo::id);
    return found == titleList.end() ? nullptr : &*found;
}

bool LeadManager::HasClothes(int id) const { return std::ranges::count(clothesList, id) > 0; }

AttributeDic LeadManager::GetRoleAttributeDic(bool isAddTalent, bool isAddClothes, bool isAddTitle) const
{
    AttributeDic sum;
    if (isAddTalent) {
        AddTalent(sum, talentStage, talentStep);
    }
    for (const int id : clothesList) {
        if (const auto row = TableRoleClothes::Instance()[id]; row && isAddClothes) {
            AddEntries(sum, row->attribute);
        }
    }
    if (isAddTitle) {
        AddTitles(sum, titleList);
    }
    return sum;
}

AttributeDic LeadManager::GetRoleAttributeDic(const std::vector<LeadTitleInfo>& titleTempList) const
{
    // Leaves out the stored titles, since they would otherwise be counted on top of those passed
    // in.
    AttributeDic sum = GetRoleAttributeDic(true, true, false);
    AddTitles(sum, titleTempList);
    return sum;
}

int LeadManager::GetRolePower() const
{
    // The three members name the parts of the formation whose share is wanted: hero attributes,
    // treasures and treasure skills. A negative share is reported as 0.
    return std::max(0,
        RolePower::Share(RolePower::Own(), &FormationData::leadAttributeDic, &FormationData::treasureDic,
            &FormationData::treasureSkillList));
}

std::vector<int> LeadManager::GetRoleSkillList(bool isSendServer)
{
    if (isSendServer) {
        // Overwrites the worn list itself, so later calls without the flag see the new levels too.
        // A worn skill whose type isn't in SkillDic drops out.
        activeSkillList = UpgradedSkills();
    }
    return activeSkillList;
}

std::vector<int> LeadManager::UpgradedSkills() const
{
    const TableTreasureSkill& skills = TableTreasureSkill::Instance();
    std::vector<int> upgraded;
    for (const auto& [type, level] : TreasureData::Instance().SkillDic) {
        const auto owned = skills.GetDataByLevel(type, level);
        // Reads `owned` without a test, so the condition below has to check `owned` before it runs
        // this.
        const auto isOfType = [&](int id) { return skills[id] && skills[id]->typeId == owned->typeId; };
        if (owned && std::ranges::any_of(activeSkillList, isOfType)) {
            // If a level 2 skill is worn and SkillDic has its type at level 5, the id of the level
            // 5 row goes in. The order is that of SkillDic, not that of the worn list.
            upgraded.push_back(static_cast<int>(owned->id));
        }
    }
    return upgraded;
}

bool LeadManager::IsNeedChangeSkillList() const
{
    // Looks only for upgraded ids that aren't worn yet; a different order alone doesn't count as a
    // change.
    return std::ranges::any_of(
        UpgradedSkills(), [this](int id) { return std::ranges::count(activeSkillList, id) == 0; });
}

int LeadManager::GetTreasureSkillUnlockCount() const
{
    return static_cast<int>(std::ranges::count_if(
        GameDefines::TreasureUnlockArr, [](int level) { return level <= PlayerLevel::Instance().Level; }));
}

std::vector<int> LeadManager::GetTreasureSkillUnlockList() const
{
    std::vector<int> levels;
    for (const int level : GameDefines::TreasureUnlockArr) {
        // Added before the test, so that the first locked level is included: with 10, 20, 30, 40
        // and a player at 20, the result is 10, 20, 30. The levels have to be in ascending order.
        levels.push_back(level);
        if (level > PlayerLevel::Instance().Level) {
            break;
        }
    }
    return levels;
}

std::string LeadManager::WearText(const std::vector<int>& skills)
{
    std::string text;
    for (const int id : skills) {
        // The comma comes before each id, the first included; an empty list gives an empty text.
        text += "," + ToText(id);
    }
    return text;
}

bool LeadManager::IsShowInfoRedpoint() const
{
    // Lit when a further skill could be worn: there are more skill types than worn ones, and a
    // slot is still free at this player level.
    return Util::IsUnlockFunction(UnLockType::Role) && activeSkillList.size() < TreasureData::Instance().SkillDic.Size()
        && std::ssize(activeSkillList) < GetTreasureSkillUnlockCount();
}

bool LeadManager::IsShowTalentRedpoint() const
{
    return DataCache::Ask(RedPointType::Talent, [this] {
        const TableRoleTalent& talents = TableRoleTalent::Instance();
        return Util::IsUnlockFunction(UnLockType::Role) && talents.GetCurData(talentStage, talentStep)
            && !talents.IsMaxStageStep(talentStage, talentStep)
            && PlayerWallet::Instance().TalentCoin >= GetTalentNextCost();
    });
}

bool LeadManager::IsShowClothesRedpoint() const
{
    return DataCache::Ask(RedPointType::Clothes, [this] {
        const TableRoleClothes& clothes = TableRoleClothes::Instance();
        return Util::IsUnlockFunction(UnLockType::Role)
            && Witness::Any(clothes.GetListBySex(PlayerProfile::Instance().Sex), [&](const DataRoleClothes* row) {
                   // Clothes not yet owned light the point once the player has at least one item
                   // of their group.
                   return !HasClothes(static_cast<int>(row->id)) && clothes.GetItemCountByGroup(row->group) > 0;
               });
    });
}
