/*
 * Looks up the attribute bonuses of a stage's enemy and the scripted turns of tutorial stages.
 * Bonuses take two hops, from the stage row to the id of its set and from there to the attribute,
 * and a missing link gives 0. Turns are indexed by stage and turn in OnInitialized, and lookups
 * read only that index.
 */
#include "tables/stages/TutorialStageTables.h"
#include "core/Manager.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageTables.h"

TableStageAbility& TableStageAbility::Instance() { return Singleton<TableStageAbility>::Instance(); }

TableStageNewbee& TableStageNewbee::Instance() { return Singleton<TableStageNewbee>::Instance(); }

TableTutotialStage& TableTutotialStage::Instance() { return Singleton<TableTutotialStage>::Instance(); }

float TableStageAbility::GetStageAbility(int stageID, int abilityID) const
{
    const auto stage = TableStage::Instance().GetData(static_cast<uint32_t>(stageID));
    return stage ? GetAbility(stage->ablity_id, abilityID) : 0;
}

float TableStageAbility::GetAbility(int dataID, int abilityID) const
{
    const auto set = GetData(static_cast<uint32_t>(dataID));
    if (!set) {
        return 0;
    }
    for (const Floats& bonus : set->ability) {
        // The first match wins, so a repeated attribute isn't summed.
        if (bonus.size() >= 2 && ToInt(bonus[0]) == abilityID) {
            return bonus[1];
        }
    }
    return 0;
}

void TableStageNewbee::OnInitialized()
{
    _turnDic.Clear();
    for (const DataStageNewbee& row : Values()) {
        auto& turns = _turnDic[row.stage_id];
        if (turns.Contains(row.turns)) {
            // A repeated turn ends the indexing at that row.
            AddError(Format("stage {0} has turn {1} twice", row.stage_id, row.turns));
            return;
        }
        turns.Set(row.turns, &row);
    }
}

Maybe<const DataStageNewbee> TableStageNewbee::GetStageNewbeeData(int stage, int turns) const
{
    const auto ofStage = GameConfige::_isPVP() ? nullptr : _turnDic.Find(stage);
    return ofStage ? ofStage->Get(turns) : nullptr;
}
