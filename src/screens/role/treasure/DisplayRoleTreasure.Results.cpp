/*
 * Shows what came of a treasure or skill growing, and passes the consequences on. The treasure
 * handlers read the state already reached for curWeaponType; those that open a box give Celebrate
 * that state and an earlier one to compare it with. They finish with AfterGrowth, which reports
 * the change in power since Act stored _oldPlayerPower and sends the formation. The skill handler
 * fills its own box from curSkillType and then renews the worn skills.
 */
#include "screens/role/DisplayRoleTreasure.h"

#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "core/player/TreasureData.h"
#include "engine/widget/Tween.h"
#include "features/role/LeadManager.h"
#include "features/role/RolePower.h"
#include "net/requests/ProfileRequests.h"
#include "screens/role/RoleLook.h"
#include "screens/role/treasure/TreasureViews.h"
#include "services/AudioManager.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"

namespace {

enum TreasureSound { kTemperedSound = 431031, kActivatedSound = 431032, kRefinedSound = 431033, kSkillSound = 431036 };

}

void DisplayRoleTreasure::EventTreasureActive()
{
    const Treasure now = Held(curWeaponType);
    if (const auto row = TableTreasureLevel::Instance().GetDataByLevel(now.typeID, now.level)) {
        // A treasure just activated has no earlier level to compare with, so the earlier state
        // carries the type alone and Celebrate lists plain bonuses.
        const View box = Celebrate("FR_Get", { .typeID = now.typeID }, now);
        Kit::ShowAttribute(box["FR_Level"], Kit::Words("阶数"), ToText(now.level));
        box["LB_Name_1"].Text(Kit::Words(row->sloganId));
        AudioManager::Instance().play(kActivatedSound);
    }
    AfterGrowth();
}

void DisplayRoleTreasure::EventTreasureLevelChanged()
{
    const Treasure now = Held(curWeaponType);
    if (const auto row = TableTreasureLevel::Instance().GetDataByLevel(now.typeID, now.level)) {
        // The data already hold the new level, so the earlier state is a copy set one level back:
        // 5 now is compared with 4. Star and progress stay equal, which leaves the level as the
        // sole difference shown.
        Treasure before = now;
        --before.level;
        const View box = Celebrate("FR_BuildSuccess", before, now);
        Kit::ShowAttribute(box["FR_Level"], Kit::Words("阶数"), ToText(before.level), ToText(now.level));
        box["LB_Effect"].Text(TreasureViews::LevelEffect(*row));
        AudioManager::Instance().play(kRefinedSound);
    }
    AfterGrowth();
}

// Progress within a star gets a sound but no box; the power and the formation are still brought up
// to date.
void DisplayRoleTreasure::EventTreasureStarProChanged()
{
    AudioManager::Instance().play(kTemperedSound);
    AfterGrowth();
}

void DisplayRoleTreasure::EventStarChanged()
{
    const Treasure now = Held(curWeaponType);
    const TableTreasureStar& stars = TableTreasureStar::Instance();
    // The gain is the difference between two neighbouring star rows. If either is missing the box
    // is left out, yet AfterGrowth still runs.
    const auto row = stars.GetDataByStar(now.typeID, now.star), last = stars.GetDataByStar(now.typeID, now.star - 1);
    if (row && last) {
        // Celebrate compares powers, and a star is reached from a fully tempered predecessor, so
        // the earlier state starts with full progress. The bonuses are then shown a second time
        // with progress 0, replacing those that Celebrate filled in.
        Treasure before { .typeID = now.typeID, .level = now.level, .star = last->star, .starProgress = kFullProgress };
        const View box = Celebrate("FR_Success", before, now);
        before.starProgress = 0; // its tempering counts as part of the star's gain
        const TreasureData& treasures = TreasureData::Instance();
        RoleLook::ShowBonuses(box["FR_Attributes"], treasures.GetTreasureAttributeDic(before, false),
            treasures.GetTreasureAttributeDic(now, false));
        // The table holds fractions: growing from 0.10 to 0.15 reads as +5%.
        box["LB_Grow"].Text(
            Kit::Words("全属性成长 +{0}%", Format("{0:0.#}", (row->attribute2 - last->attribute2) * 100)));
        Kit::ShowStars(box["FR_StarNew"], now.star);
    }
    AfterGrowth();
}

/// Plays the <TreasureResult> of that layout and fills what they all have.
View DisplayRoleTreasure::Celebrate(std::string_view layout, const Treasure& before, const Treasure& now)
{
    const TreasureData& treasures = TreasureData::Instance();
    const View box = Box(layout);
    Kit::Celebrate(box);
    if (const auto item = TableItem::Instance()[now.typeID]) {
        // The flashes below the icon are started over, so that they play each time the box opens.
        for (const Ref<Tween>& flash : box["SP_WeaponIconLight"].Picture(item->icon).GetNode().AllBelow<Tween>()) {
            flash->Restart();
        }
    }
    TreasureViews::ShowLarge(box["FR_Left"], now);

    const AttributeDic bonuses = treasures.GetTreasureAttributeDic(now, false);
    // An earlier level of 0 means there is nothing to compare, so both the power line and the
    // before-and-after bonuses are skipped.
    if (before.level > 0) {
        // The earlier power has to be computed from the given state, because the stored treasure
        // has already grown.
        const int earlier = RolePower::OfTreasure(RolePower::Own(), treasures.GetOwnTreasureList(), before);
        Kit::ShowAttribute(
            box["FR_Strength"], Kit::Words("战力"), ToText(earlier), ToText(GetTreasurePower(now.typeID)));
        RoleLook::ShowBonuses(box["FR_Attributes"], treasures.GetTreasureAttributeDic(before, false), bonuses);
    } else {
        RoleLook::ShowBonuses(box["FR_Attributes"], bonuses);
    }
    return box;
}

void DisplayRoleTreasure::AfterGrowth()
{
    // The comparison rests on _oldPlayerPower, which Act stores from before the request.
    RolePowerChangeManager::Instance().ChangePower(PowerChangeType::Treasure, _oldPlayerPower, false);
    PlayerUnits::Instance().SendFormationToServer(true);
}

void DisplayRoleTreasure::EventTreasureSkillChanged()
{
    const TableTreasureSkill& skills = TableTreasureSkill::Instance();
    const int level = TreasureData::Instance().GetMySkillLevel(curSkillType);
    if (const auto row = skills.GetDataByLevel(curSkillType, level)) {
        // A skill at its lowest level has just been activated; above that it was raised. With a
        // lowest level of 1, level 1 shows the activation part and level 2 the upgrade part.
        const bool raised = level != skills.GetMinSkillLevel(curSkillType);
        const View box = Box("TreasureSkillUp");
        Kit::Celebrate(box);
        box["LB_Title"].Text(Kit::Words(raised ? "技能升级" : "技能激活"));
        box["FR_SkillUp"].Show(raised);
        RoleLook::ShowSkill(box["FR_SkillActive"].Show(!raised), *row, level);
        RoleLook::ShowSkill(box["FR_Before"], *row, level - 1);
        RoleLook::ShowSkill(box["FR_Now"], *row, level);
        box["LB_SkillName"].Text(RoleLook::SkillTitle(*row, level));
        box["LB_Old"].Text(RoleLook::SkillText(curSkillType, level));
        AudioManager::Instance().play(kSkillSound);
    }
    PlayerUnits& player = PlayerUnits::Instance();
    // The new level may change what is worn, so the list is read again and stored in the formation
    // before the formation is sent; sent earlier, it would carry the old list.
    const std::vector<int> worn = LeadManager::Instance().GetRoleSkillList(true);
    player.GetCurrentPlayerFormation()->treasureSkillList = worn;
    NetManager::RequestWearActiveSkill(LeadManager::WearText(worn));
    player.SendFormationToServer(true);
}
