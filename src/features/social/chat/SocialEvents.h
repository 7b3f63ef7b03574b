#pragma once

#include "base/Maybe.h"
#include "core/EventParam.h"

#include <string>
#include <vector>

struct PrivateTalkInfo;

/// `EID_UpdateMails`.
struct EventParam_UpdateMail : EventParam {
    int deletedMail = 0;
    std::vector<int> deletedMailList; // deleted, or their rewards taken
};

/// `EID_NoSpeaker`: a player was muted.
struct EventSpeakerUserInfo : EventParam {
    int UserId = 0;
};

/// `EID_GetNewPrivateTalk`; it may also come without a parameter.
struct Event_GetNewPrivateTalk : EventParam {
    Ptr<PrivateTalkInfo> info;
};

/// `EID_GetAddFriendRequest`.
struct Event_GetAddFriendRequest : EventParam {
    std::string Name;
    int ID = 0;
};

/// `EID_OpenWaitOthersInvitePanel`: the player has invited somebody.
struct EventTimeParam : EventParam {
    int time = 0; // seconds left to answer
};

/// `EID_OpenWaitInvitePanel`: somebody has invited the player.
struct EventOpenInvitePanel : EventParam {
    int time = 0;
    std::string content;
    int type = 0; // a `GameType`
};

/// `EID_BeInvitedResponse`: whether a player is free to fight.
struct EventBeInvitedResponse : EventParam {
    bool Frees(int asker, int asked) const { return !isFighting && inviteId == asker && beInvitedId == asked; }

    int inviteId = 0;
    int beInvitedId = 0;
    bool isFighting = false;
};
