/*
 * Finds out what an attribute is worth for one field object in the present mode. Find tries the
 * modes one after another and returns the first that fits together with its source; whatever no
 * mode claims gets its value from its equipment. The opponents' values come from rows of the
 * ability table, reached through the stage, boss or trial at hand. The remaining functions supply
 * factors for stages, stars and the rescue map.
 */
#include "battle/flow/BattleStats.h"

#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/TrialTables.h"
#include "tables/modes/WorldBossTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "util/room/DataUtil.h"

namespace BattleStats {

namespace {

    template <class Row> Maybe<const Row> RowOf(const BaseTableReader<Row>& table, int id)
    {
        // A negative id would turn into a huge unsigned one, so it counts as no row.
        return id < 0 ? nullptr : table.GetData(static_cast<uint32_t>(id));
    }

    float GuildBossAbility(int attribute)
    {
        const auto boss = RowOf(TableGuildBoss::Instance(), MyGuild::Get()->CurBossStageID);
        return boss ? Ability(boss->abilityID, attribute) : 0;
    }

    float WorldBossAbility(int attribute)
    {
        const Maybe<const DataWorldBossStage> stage = WorldBossBattleManager::Instance().stageData;
        return stage ? Ability(stage->EquipID, attribute) : 0;
    }

    float CoopBossAbility(int attribute)
    {
        const Maybe<const Data2VEBattleStage> stage = P2VEBattleManager::Instance().BattleStageData();
        return stage ? Ability(stage->equipID, attribute) : 0;
    }

    float AIAbility(int attribute)
    {
        // The rate is already part of the value, so callers mustn't apply it again.
        return Ability(GameConfige::AIAbilityDataID, attribute) * GameConfige::AIAbilityRate;
    }

    float RescueDifficulty()
    {
        const auto& fight = RescueModeManager::Instance().currentInfo;
        // Without a current fight the difficulty of position 1 counts.
        return RescueModeManager::DifficultyAt(fight ? fight->posId : 1);
    }

    float EquipmentAttribute(ATKAndDamage& atk, int attribute)
    {
        const int id = atk.GetObjRealID();
        int itemId = 0;
        if (atk.Kind() == ObjType::Animal) {
            const Maybe<const DataAnimals> row = RowOf(TableAnimals::Instance(), id);
            itemId = row ? row->item_id : 0;
        } else {
            // Ropes, boards and knots share the table of boards. Without a row the item id stays
            // 0.
            const Maybe<const DataBoards> row = RowOf(TableBoards::Instance(), id);
            itemId = row ? row->item_id : 0;
        }
        return DataUtil::GetAttrValueByAttrId(atk.equipList, attribute, true, itemId, atk._IsLeft()) * StageFactor();
    }

}

float Ability(int row, int attribute) { return TableStageAbility::Instance().GetAbility(row, attribute); }

float StageFactor() { return GameConfige::IsPVEStage() ? GameDefines::stageEquipCOE : 1; }

float RescueFactor() { return RescueModeManager::DayRate() * RescueDifficulty(); }

float StarFactor(int stars)
{
    const Maybe<const DataStarPower> row = stars > 0 ? RowOf(TableStarPower::Instance(), stars) : nullptr;
    // starParam is what the stars add: 0.25 gives a factor of 1.25.
    return row ? row->starParam + 1 : 1;
}

bool IsAISide(const ATKAndDamage& atk)
{
    const GameMode& mode = GameModes::Current();
    return mode.versus && !mode.war && GameConfige::_isPlayWithAI && atk._IsLeft() != GameConfige::_isPlayWithAIAtLeft;
}

// The order of the cases matters, since the first that fits wins and the later ones don't repeat
// its conditions.
Value Find(ATKAndDamage& atk, int attribute, unsigned rules)
{
    if (!GameConfige::AddAbilityValueInBattle()) {
        // Source::None with 0, so callers can tell it from a real value of 0.
        return {};
    }
    const GameType mode = GameConfige::_gameType;
    const bool left = atk._IsLeft();
    if (mode == GameType::GVG && rules & GuildWarFixed) {
        const float advantage = GameManager::Instance()->GVGBattle_X();
        // With an advantage of 0.25 the left side gets 12500 and the right side 7500, whatever the
        // attribute.
        return { Source::GuildWar, (left ? advantage + 1 : 1 - advantage) * 10000 };
    }
    if (!left && (GameConfige::IsPVEStage() || (rules & PracticeCounts && GameConfige::IsPricticeStage()))) {
        return { Source::Stage,
            TableStageAbility::Instance().GetStageAbility(GameConfige::stageID, attribute)
                * GameDefines::stageEquipCOE };
    }
    if (!left && mode == GameType::Stage_Boss) {
        return { Source::Boss, GuildBossAbility(attribute) };
    }
    if (!left && mode == GameType::World_Boss) {
        return { Source::Boss, WorldBossAbility(attribute) };
    }
    // Here the boss is told by its own flag, not by its side.
    if (atk.isBoss && mode == GameType::P2VE) {
        return { Source::Boss, CoopBossAbility(attribute) };
    }
    if (!left && mode == GameType::Stage_Trial_Tower && rules & TowerCounts) {
        // Without a row for the trial the search goes on below.
        if (const Maybe<const DataTrial> trial
            = RowOf(TableTrial::Instance(), TrialTowerManager::Instance().CurrentBatttleID)) {
            return { Source::Tower, Ability(trial->equip_ID, attribute) };
        }
    }
    if (!left && mode == GameType::Stage_Rescue) {
        const float own = AIAbility(attribute);
        // For an own value of 100, a day rate of 1.5 and a difficulty of 2 this is 300 with
        // RescueScales and 100 without.
        return { Source::Rescue,
            rules & RescueScales ? RescueModeManager::DayRate() * (own * RescueDifficulty()) : own };
    }
    if (IsAISide(atk)) {
        return { Source::AI, AIAbility(attribute) };
    }
    return { Source::Equipment, EquipmentAttribute(atk, attribute) };
}

}
