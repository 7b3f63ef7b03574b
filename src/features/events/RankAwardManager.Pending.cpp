/*
 * Both queries go through PENDING(), and the lookup ends in an empty optional whatever key it
 * gets.
 */
#include "features/events/RankAwardManager.h"

#include "core/Pending.h"

bool RankAwardManager::IsRequestFirstPlayerInfo() { return PENDING(); }
std::optional<RankAwardManager::FirstOfRank> RankAwardManager::GetFirstOfRank(int)
{
    PENDING();
    return std::nullopt;
}
