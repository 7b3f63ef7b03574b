/*
 * Answers questions about the tutorial's script and the player's selected formation, and carries
 * out a few actions for the guides. Steps are found by adding their number to the guide's id. A
 * lesson's battle starts by setting up the global battle state and then loading the scene.
 * MakeUpForDrags fills in the units that skipped drag lessons would have placed. The formation
 * queries answer false when there is no formation.
 */
#include "tutorial/GuideScript.h"

#include "app/BattleScene.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "engine/storage/Preferences.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/missions/TutorialTables.h"
#include "tables/stages/StageTables.h"
#include "ui/framework/Overlays.h"
#include "util/battle/BattleStart.h"

namespace {

template <class Units> bool HoldsUnitOfType(const Units& units, int type)
{
    for (const auto& [place, unit] : units) {
        if (unit && unit->typeId == type) {
            return true;
        }
    }
    return false;
}

// Fills the lesson's place only if the unit is owned, the place is free and no unit of that type
// hangs elsewhere. A place with the original board counts as free for a board, which then replaces
// it.
template <class Unit>
void HangUp(Dict<int, Ptr<Unit>>& hanging, const Dict<int, Ptr<Unit>>& owned, const GuideScript::DragLesson& lesson)
{
    const Ptr<Unit> unit = owned.Get(lesson.type), former = hanging.Get(lesson.place);
    const bool free = !former || (!lesson.isAnimal && former->typeId == GameDefines::OriginalBoardId);
    if (unit && free && !HoldsUnitOfType(hanging, lesson.type)) {
        // A copy, so that setting posId leaves the owned unit unchanged.
        const Ptr<Unit> hung = MakePtr<Unit>(*unit);
        hung->posId = lesson.place;
        hanging.Set(lesson.place, hung);
    }
}

}

Maybe<const DataNewbee2> GuideScript::Step(int guideId, int step)
{
    const auto row = TableNewbee2::Instance().GetData(static_cast<uint32_t>(guideId + step));
    // Step 101 of guide 500 would give id 601, which may belong to guide 600; comparing bigIndex
    // turns such a hit into null.
    return row && row->bigIndex == guideId ? row : nullptr;
}

int GuideScript::StageOfStep(int stepIndex)
{
    constexpr int kFights[] = { 502, 702, 902, 1102 };
    const int* found = std::ranges::find(kFights, stepIndex);
    // The position in the list is the offset of the stage: 902 has index 2 and gives
    // _newbeeStageStartID + 2.
    return found == std::end(kFights) ? 0 : GameDefines::_newbeeStageStartID + static_cast<int>(found - kFights);
}

void GuideScript::SetRunning(bool running) { Preferences::SetInt("NEWBEE_IS_DONE", running ? 0 : 1); }

void GuideScript::LoadStage(int stageId)
{
    const DataStage& stage = *TableStage::Instance()[static_cast<uint32_t>(stageId)];
    Util::NewBattle(static_cast<GameType>(stage.type));
    GameConfige::stageID = stageId;
    GameConfige::_analysisStageID = stage.analysisStageID;
    MakePtr<BattleScene>()->Load();
}

bool GuideScript::TellsStory()
{
    const auto frames = StoryFrames::Instance();
    return frames && frames->TellsStory();
}

void GuideScript::CloseStory()
{
    if (const auto frames = StoryFrames::Instance()) {
        frames->CloseStory();
    }
}

bool GuideScript::HangsAnimal(int type)
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return formation && HoldsUnitOfType(formation->actorsDic, type);
}

bool GuideScript::HangsBoard(int type)
{
    const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return formation && HoldsUnitOfType(formation->boardsDic, type);
}

int GuideScript::AnimalLevel(int type)
{
    const Ptr<NewActorData> animal = PlayerUnits::Instance()._newActorDic.Get(type);
    return animal ? animal->level : 0;
}

void GuideScript::MakeUpForDrags()
{
    PlayerUnits& player = PlayerUnits::Instance();
    if (const Ptr<FormationData> formation = player.GetCurrentPlayerFormation()) {
        for (const DragLesson& each : kDragLessons) {
            each.isAnimal ? HangUp(formation->actorsDic, player._newActorDic, each)
                          : HangUp(formation->boardsDic, player._newBoardDic, each);
        }
        // Sent once after all lessons, even when nothing had to be hung up.
        player.SendFormationToServer(true);
    }
}
