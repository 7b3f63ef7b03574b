/*
 * Answers these P2VEData queries with PENDING(); TryJoinRoom also runs its callback.
 */
#include "features/modes/P2VEData.h"

#include "core/Pending.h"

int P2VEData::MainPlayerID() { return PENDING(); }
int P2VEData::SubPlayerID() { return PENDING(); }
bool P2VEData::IsFirstCoopStage() { return PENDING(); }
std::vector<int> P2VEData::Server2VERoomIDs() { return PENDING(); }
void P2VEData::TryJoinRoom(int, Callback<> join)
{
    PENDING();
    // Runs before the method returns, whatever the stage id, so callers need their state ready
    // beforehand.
    join();
}
bool P2VEData::CanShow2VEBossRedPoint() { return PENDING(); }
int P2VEData::GetMaxPassStageID() { return PENDING(); }
int P2VEData::GetStageBattleRestCount(int) { return PENDING(); }
