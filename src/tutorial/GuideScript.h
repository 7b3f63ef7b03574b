#pragma once

#include "base/Maybe.h"

class DataNewbee2;

/// What the parts of the tutorial ask of its script and of the player.
namespace GuideScript {

/// `step` counts from 1.
Maybe<const DataNewbee2> Step(int guideId, int step);
inline bool Has(int guideId) { return Step(guideId, 1) != nullptr; }
/// The lesson that is fought before this step shows; 0 for none.
int StageOfStep(int stepIndex);

void SetRunning(bool running); // what `Util::IsGuiding` tells
void LoadStage(int stageId);
/// A comic or a dialogue is on the screen.
bool TellsStory();
void CloseStory();

// in the selected formation
bool HangsAnimal(int type);
bool HangsBoard(int type);
int AnimalLevel(int type); // 0 when it isn't owned

}
