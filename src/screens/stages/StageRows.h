#pragma once

#include "base/Maybe.h"
#include "tables/stages/StageTables.h"

/// What the hall, the stage map and the result of a stage ask about stages.
namespace StageRows {

inline constexpr int kNormal = 1, kElite = 2;
inline constexpr int kStars = 3; // of a stage
inline constexpr int kChaptersOnPage = 8;

Maybe<const DataStage> Row(int stageId);
int Chapter(int stageId); // 1 for an unknown stage
int Kind(int stageId); // `kNormal` or `kElite`
std::string Name(const DataStage& stage);
/// Chapters take turns in eight looks, counted from 1.
int Look(int chapter);
std::string ChapterPicture(int chapter);

int HangUpStage(); // where the player stands
int NextStage(int stageType); // to be passed
bool StageAllowed(int stageId); // by the player's level
bool HasAllStars(int stageId);
bool HasStar(int stageId, int star); // won by the player; 0 is the victory
int Stars(int stageId);
int FightsLeft(int stageId, int stageType); // today, sweeps included
int StaminaCost(int stageType); // of one fight or sweep
/// What the first victory brings, with the bonus of a running festival.
IntLists FirstPassAwards(const DataStage& stage);
void TellLockedLevel(const DataStage& stage);

}
