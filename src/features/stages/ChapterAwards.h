#pragma once

#include <vector>

/// The awards for a chapter's stars. Kind 1 is normal, 2 elite.
namespace Util {

/// The eight chapters of a difficulty that have an award to claim.
std::vector<int> GetNoGetChapterIdList(int curDifficultyID, int stageType);
bool BHaveNoGetChapterIdList(int stageType);

}
