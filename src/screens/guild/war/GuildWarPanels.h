#pragma once

#include "net/Forward.h"
#include "screens/guild/war/GuildWarParts.h"

// What stands round the war's map.

/// The war's level, the guilds' standings and the buttons that depend on the phase.
class GuildWarStandings final : public FollowsGuildWar<Page> {
    void Initialize() override;
    void Refresh() override;
    void RefreshReport();
    void RefreshGuildRankUI();
};

/// The honour of the guild's members, or the log of all fights.
class GuildWarRecordPanel final : public FollowsGuildWar<Page> {
    void Initialize() override;
    void Refresh() override;
    void ShowLogMember();
    void ShowLogRecord();
};

/// Enrolling; during the war, the attacks left.
class GuildWarBar final : public FollowsGuildWar<Page> {
    void Initialize() override;
    void Refresh() override;
    void ShowBottomFight();
    void ShowBottomApply();
    void OnGuildApplyClick();
    void OnMyApplyClick();
    void Enrol(const ActionCallback& onEnrolled = {});
};
