/*
 * The unread marks and recent contacts are answered here by the `PENDING` macro alone, whatever
 * the id.
 */
#include "features/social/FriendSystemManager.h"

#include "core/Pending.h"

bool FriendSystemManager::IsHaveNewMsg(int) { return PENDING(); }
void FriendSystemManager::AddRecentMan(int) { PENDING(); }
void FriendSystemManager::SetNewMsgState(int) { PENDING(); }
bool FriendSystemManager::AddRecentManTemp(int) { return PENDING(); }
