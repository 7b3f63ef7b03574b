#pragma once

#include "core/events/Guild.h"
#include "features/guild/GuildWarManager.h"
#include "screens/guild/club/GuildParts.h"

class DataGuildWarAward;

/// A page or pop-up that is drawn anew at all news of the war.
template <class Base> class FollowsGuildWar : public Base {
protected:
    void OnShow() override
    {
        this->RefreshOn({ EID_GuildWarInfoBack, EID_GuildWarInfoBackNow, EID_GuildWarLogBack, EID_GuildWarChangeType,
            EID_GuildWarGroupBack, EID_GuildWarReportRed, EID_GuildWarJoin, EID_GuildWarLiker, EID_GuildWarFormation,
            EID_GuildWarFormationDetail, EID_GuildWarFightCount, EID_GuildWarBlood });
    }
};

/// What the parts of the war's screens share. Members and guilds are those of the war that shows.
namespace WarLook {

using Phase = GuildWarManager::BattleStatus;

inline constexpr int kContribution = 81111; // an item

inline GuildWarManager& War() { return GuildWarManager::Instance(); }
inline bool Is(Phase phase) { return War().battleType == phase; }
Maybe<GuildWarMemberInfo> Member(int userId);
Maybe<GuildWarInfo> GuildOf(int userId);
/// The level that the power of all its guilds gives the war.
Maybe<const DataGuildWarAward> Level();
/// Diamonds and pieces at a level for a guild's place, from 0.
std::vector<std::vector<int>> GetWarOverAward(const DataGuildWarAward& level, int place, bool mvp);

inline int64_t Thousands(int64_t power) { return power / GuildWarMemberInfo::kPowerUnit; }
/// The war for which the player is enrolled.
void SayWhenItBegins();
/// A <WarFort>.
void ShowFort(View fort, const GuildWarMemberInfo& member);
/// Rows with an "LB_Name" each.
void ShowLog(View list, std::vector<GuildWarLogInfo> logs);
/// The player's formation and its power, as they are sent.
std::pair<std::string, int> OwnDefence();

}
