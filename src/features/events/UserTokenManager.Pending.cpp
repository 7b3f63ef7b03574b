/*
 * Answers both queries with the value of PENDING(), converted to int or bool, and keeps no state.
 */
#include "features/events/UserTokenManager.h"

#include "core/Pending.h"

int UserTokenManager::CurrentCycle() { return PENDING(); }
bool UserTokenManager::IsTokenOpen() { return PENDING(); }
void UserTokenManager::AddListener(Callback<int>) { PENDING(); }
