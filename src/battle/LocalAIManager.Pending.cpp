/*
 * Holds the bodies of the turn clock's methods, each of which invokes PENDING(). GetTime returns
 * what that yields as a double.
 */
#include "battle/LocalAIManager.h"

#include "core/Pending.h"

void LocalAIManager::init(ILocalAI&, bool) { PENDING(); }
LocalAIManager& LocalAIManager::getInstance()
{
    PENDING();
    // The function returns a reference, so it needs an object that outlives the call.
    static LocalAIManager none;
    return none;
}
void LocalAIManager::StartTurn(TurnType, float) { PENDING(); }
void LocalAIManager::onUpdate(float) { PENDING(); }
double LocalAIManager::GetTime() { return PENDING(); }
void LocalAIManager::onReceivePackage(int) { PENDING(); }
void LocalAIManager::玩家攻击结束() { PENDING(); }
void LocalAIManager::AI攻击结束() { PENDING(); }
void LocalAIManager::GameOver() { PENDING(); }
