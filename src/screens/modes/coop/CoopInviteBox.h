#pragma once

#include "base/DateTime.h"
#include "ui/kit/Page.h"

#include <set>

/// Players who can be invited into the room.
class CoopInviteBox final : public Page {
public:
    void OnFrame() override;

private:
    enum InviteType { kGuild = 1, kFriends, kRecommended };

    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void Refresh() override;
    void AskForList();
    int SecondsUntilRefresh() const;

    InviteType inviteType = kRecommended;
    std::set<int> InviteList; // whom he has invited since it opened
    DateTime LastClickRefreshInviteTime;
};
