#pragma once

#include "base/Maybe.h"
#include "core/PlayerManager.h"

#include <string>
#include <vector>

struct GuildWarMemberInfo {
    int userId = 0;
    std::string userName;
    int userLevel = 0;
    std::string formationStr;
};

struct GuildWarInfo {
    int guildMedalId = 0;
    std::string guildName;
};

/// What the server tells of the member that the player is about to fight.
struct Model12409 {
    std::string role_province, role_icon;
    int role_score_normal = 0, role_head_frame_id = 0, role_top_rank = 0, role_grade_id = 0, role_friend_rank = 0;
};

/// The weekly war between two guilds.
class GuildWarManager : public PlayerManager<GuildWarManager> {
public:
    enum class BattleStatus : int { Waiting = 0, Enrolling = 1, Matching = 2, Preparing = 3, Fighting = 4 };

    bool RefreshGuildWarNotice(); // there is something to do in it
    void CheckAndSendNewFormation();
    Maybe<const GuildWarMemberInfo> GetMemberInfo(int userId);
    Maybe<const GuildWarInfo> GetGuildWarInfoByUserId(int userId);

    int battleId = 0;
    bool isWinOrLose = false;
    int enemyId = 0;
    BattleStatus battleType = BattleStatus::Waiting;
    std::vector<int> guildWarGroupList; // the guilds of the player's group
    bool isChangeType = false;
    std::vector<Ptr<GuildWarInfo>> guildWarInfoList; // of the running war
    std::vector<Ptr<GuildWarInfo>> guildWarLastInfoList; // of the one before
};
