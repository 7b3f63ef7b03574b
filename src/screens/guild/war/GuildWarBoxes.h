#pragma once

#include "screens/guild/war/GuildWarParts.h"

/// The levels of the war and their awards.
class GuildWarLevelBox final : public GuildPopUp {
public:
    static constexpr auto kLayout = "GuildWarLevelBox";

private:
    void Refresh() override;
    void GoToLevel(int levelNum);
};

/// How the guild has done in the last war: its members, likes for them and the player's award.
class GuildWarReportBox final : public FollowsGuildWar<GuildPopUp> {
public:
    static constexpr auto kLayout = "GuildWarReportBox";
    /// The award waits, or there are likes to give.
    static bool Red_Notice();

private:
    void Refresh() override;
    void ShowAward(const std::vector<GuildWarMemberInfo>& members);
    void Like(int userId);
};
