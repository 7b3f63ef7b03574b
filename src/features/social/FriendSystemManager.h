#pragma once

#include "core/PlayerManager.h"
#include "core/player/PlayerSocial.h"
#include "core/player/TalkRecords.h"

#include <optional>
#include <set>

/// Recent contacts, recommendations, and who has written something that the player hasn't read.
class FriendSystemManager : public PlayerManager<FriendSystemManager> {
public:
    using Contacts = std::vector<Ptr<PlayerSocial::FriendData>>;

    /// The contact whom every list holds.
    static Ptr<PlayerSocial::FriendData> BuiltInFriend();
    /// A robot has no power of its own: it gets one that suits its score, another at each call.
    static int GetRandomPower(int userid, int power, int score);

    static Contacts& MyFriends();
    /// The built-in friend, those online who have written, the others online, the rest.
    void SortFriends();

    bool IsHaveNewMsg(int id) const { return hasNewMsgIds.contains(id); }
    bool IsHaveNewMsg() const { return !hasNewMsgIds.empty(); }
    void SetNewMsgState(int id);
    void SetReadMsgState(int id) { hasNewMsgIds.erase(id); }
    void RefreshFriendNotice();

    /// True: he is among them already. Else the server is asked to add him.
    bool AddRecentMan(int id);
    /// Only the test.
    bool AddRecentManTemp(int id) const;

    /// Writes a line into a private talk. Ticks of -1 mean now.
    void SetChatMessage(
        int roleid, const std::string& content, bool isSelf, PrivateTalkInfo::ChatType chatType, int64_t ticks = -1);
    /// Each thanks for a gift becomes a line, once.
    void RefreshThankGiftChat();

    void Release() override;

    Contacts RecentMans; // the latest first
    std::optional<std::vector<Ptr<RoleInfo>>> recommendFriends;

private:
    bool AnyUnread(const Contacts& contacts) const;

    std::set<int> hasNewMsgIds;
};
