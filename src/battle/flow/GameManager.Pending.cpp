/*
 * Gathers members of GameManager that consist of a call to PENDING and touch no state of the
 * battle themselves.
 */
#include "battle/flow/GameManager.h"

#include "core/Pending.h"
#include "util/room/FormationRules.h"

void GameManager::CheckSpawnBomb() { PENDING(); }
void GameManager::CheckHasBalloonInBattle() { PENDING(); }
bool GameManager::CanBalloonStageChangeScore() { return PENDING(); }
void GameManager::BalloonAccount() { PENDING(); }
void GameManager::StartCheckRescueBuff(int) { PENDING(); }
Routine GameManager::DelayCheckRescueBuff(int, float)
{
    PENDING();
    // The co_return is what makes this function a coroutine; without it the body would have to
    // build and return a Routine itself.
    co_return;
}
void GameManager::CheckRescueBuff(int) { PENDING(); }
void GameManager::CheckRescueBuff(PropType, bool, int) { PENDING(); }
Routine GameManager::DelayInstantiateTree()
{
    PENDING();
    co_return;
}
Routine GameManager::Wait2Instantiate2VEBoss()
{
    PENDING();
    co_return;
}
void GameManager::Instantiate2VEBoss() { PENDING(); }
void GameManager::InstantiateBalloons(ATKList&) { PENDING(); }
void GameManager::InstantiateGuildBoss(ATKList&) { PENDING(); }
