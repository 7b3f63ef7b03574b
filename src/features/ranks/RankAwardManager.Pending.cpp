/*
 * Each of the three RankAwardManager methods here consists of a single PENDING() call.
 */
#include "features/ranks/RankAwardManager.h"

#include "core/Pending.h"

bool RankAwardManager::IsRequestFirstPlayerInfo() { return PENDING(); }
void RankAwardManager::UpdateFirstPlayerInfo(std::string_view) { PENDING(); }
bool RankAwardManager::IsShowRed() { return PENDING(); }
