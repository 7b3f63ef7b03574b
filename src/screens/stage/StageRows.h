#pragma once

#include "base/Maybe.h"
#include "tables/StageTables.h"

#include <utility>

/// What the stage map and the result of a stage both ask.
namespace StageRows {

inline constexpr int kNormal = 1, kElite = 2;
inline constexpr int kChaptersOnPage = 8;

Maybe<const DataStage> Row(int stageId);
int Stars(int stageId); // won by the player
bool HasStar(int stageId, size_t star);
int BattlesLeft(int stageId, int stageType); // today
/// Experience since the player's level was reached, and what the whole level takes.
std::pair<int64_t, int64_t> LevelProgress();
void TellLockedLevel(const DataStage& stage);

}
