#pragma once

#include "core/Manager.h"

/// Friends and recent contacts.
class FriendSystemManager : public SystemBasis<FriendSystemManager> {
public:
    bool IsHaveNewMsg(int friendId);
    void AddRecentMan(int friendId);
};
