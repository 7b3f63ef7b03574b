#pragma once

#include "base/Maybe.h"
#include "settings/Animals.h"

#include <string_view>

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

/// A lesson in which the player drags a unit to its place.
struct DragLesson {
    int lesson = 0, type = 0;
    bool isAnimal = true;
    int place = 0;
    std::string_view point {}; // of the statistics
};
inline constexpr DragLesson kDragLessons[] {
    { .lesson = 600, .type = Animals::Type(Species::Cat), .place = 1, .point = "Newbee_DragPet1" },
    { .lesson = 800, .type = Animals::Type(Species::Hamster), .place = 5, .point = "Newbee_DragPet2" },
    { .lesson = 1000, .type = 10022, .isAnimal = false, .place = 16, .point = "Newbee_DragPet3" },
    { .lesson = 1300, .type = Animals::Type(Species::Elephant), .place = 9 },
};
/// Hangs up what the skipped ones would have, and saves the team. What hangs there already stays.
void MakeUpForDrags();

}
