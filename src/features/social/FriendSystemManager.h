#pragma once

#include "core/PlayerManager.h"

/// Friends and recent contacts.
class FriendSystemManager : public PlayerManager<FriendSystemManager> {
public:
    bool IsHaveNewMsg(int friendId);
    void AddRecentMan(int friendId);
};
