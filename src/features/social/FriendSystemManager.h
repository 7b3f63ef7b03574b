#pragma once

#include "core/PlayerManager.h"

/// Friends and recent contacts.
class FriendSystemManager : public PlayerManager<FriendSystemManager> {
public:
    bool IsHaveNewMsg(int friendId);
    void SetNewMsgState(int friendId);
    void AddRecentMan(int friendId);
    bool AddRecentManTemp(int playerId); // true: he is among them already
};
