/*
 * Registers the tree, balloon and daily stages and gives each its flags and hooks. A tree stage
 * loads its special rules at set-up; tree and balloon stages count towards a mission when they
 * finish, while a daily stage sends its result to the server, won or lost.
 */
#include "families/StageModes.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "features/modes/DailyChallengeManager.h"
#include "net/requests/ChallengeRequests.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageLayoutTables.h"
#include "ui/framework/UIFactory.h"

namespace {

void TakeRulesOfStage(GameManager&)
{
    const auto stage = TableStage_tree::Instance().GetData(static_cast<uint32_t>(GameConfige::_analysisStageID));
    // An unknown stage gives an empty list and so no rules. Zeros are skipped, and the rest is
    // appended to a shared list that isn't cleared here, so what it already holds stays in force.
    for (const int special : stage ? stage->mode : Ints()) {
        if (special != 0) {
            GameConfige::_specialTypeList.push_back(static_cast<SpecialGameType>(special));
        }
    }
}

void CountAdventure(GameManager&)
{
    constexpr int kPlayAdventure = 33; // kind of mission
    BattleMissions::Report(kPlayAdventure, 1, -1);
}

void ReportDaily(GameManager& battle)
{
    // Used for victory and defeat alike, with HasWon telling them apart in the request.
    UIFactory::Instance().PushGamePanel(UIID_StageAccount);
    NetManager::RequestDailyChallengeResult(battle.HasWon(), DailyChallengeManager::Instance().battleStageId);
}

}

void AddStageModes(GameModes& all)
{
    all.Add({ .type = GameType::Stage_tree,
        .strongerStarts = true,
        .damageGrows = false,
        .onMap = true,
        .stageResult = true,
        .onSetUp = TakeRulesOfStage,
        .onFinish = CountAdventure });
    all.Add({ .type = GameType::Stage_balloon,
        .balloons = true,
        .endsItself = true,
        .onMap = true,
        .stageResult = true,
        .onFinish = CountAdventure });
    all.Add({ .type = GameType::Stage_Daily,
        .damageGrows = false,
        .perfectAim = true,
        .balloons = true,
        .endsItself = true,
        .onMap = true,
        .stageResult = true,
        .reportVictory = ReportDaily,
        .reportDefeat = ReportDaily });
}
