#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"

#include <string>
#include <vector>

struct FormationData;

enum class GuildMemberSupplyTeamStatus : int16_t { Waiting, Going, Waring, End };
/// From the attacker's side; `None` while it is being fought.
enum class GuildWarResultType : int16_t { None, Win, Lose };
enum class GuildWarTimeType : int { None, Apply, Matching, Plan, Fight };

struct GuildWarMemberInfo {
    static constexpr int kLives = 3;
    static constexpr int kPowerUnit = 1000; // the war shows power and honour in thousands

    void SetFormation(std::string text);
    /// Read when it is first needed. Null without one, or for a text that can't be read.
    const Ptr<FormationData>& Formation() const;
    int FormationPower() const;
    /// It rises with each life lost, up to 2.
    int DefenceLevel() const { return kLives - std::clamp(blood, 1, kLives); }

    int userId = 0;
    std::string userName {};
    int userLevel = 0;
    int blood = 0; // lives
    int fightNum = 0; // attacks left
    int warId = 0;
    GuildMemberSupplyTeamStatus repairState {};
    TimeSpan repairStartTime {};
    int honor = 0;
    int beginPower = 0, endPower = 0; // when the war began, and when its preparation ended
    std::string formationStr {};
    mutable Ptr<FormationData> formation {}; // see `Formation`
    int rankId = 0; // among the enrolled, from 1
    bool enrolled = false;
    std::vector<int> lovers {}; // who has liked him
    int likeCount = 0; // likes that he may still give
    int videoID = 0;
};

/// A guild in one war.
struct GuildWarInfo {
    Maybe<GuildWarMemberInfo> Member(int userId);
    /// Puts the strongest first, and numbers the enrolled.
    void SortByFight();
    /// In the order of the list.
    std::vector<GuildWarMemberInfo> Enrolled() const;
    int EnrolledCount() const;
    // sums over the enrolled
    int64_t GetRankForce() const; // power times lives left
    int64_t GetGuildEndForce() const; // power times all lives
    int64_t GetGuildHonor() const;

    int guildId = 0;
    std::string guildName {};
    int ownId = 0;
    int guildLevel = 0;
    int guildMedalId = 0;
    std::vector<GuildWarMemberInfo> MemberList {}; // the strongest first
};

struct GuildWarLogInfo {
    int64_t time = 0; // ticks
    int attackUserId = 0;
    GuildWarResultType type {};
    int defendUserId = 0;
    bool isSupportTeam = false;
    int battleHp = 0; // the defender's lives afterwards
    int defHonorScore = 0, artHonorScore = 0;
    int battleID = 0;
};

/// What the last war has brought, until it is claimed.
struct GuildWarGetAward {
    bool Pending() const { return guildBattleJewels > 0 || guildBattlePieceCount > 0; }

    int guildBattleJewels = 0, guildBattlePieceType = 0, guildBattlePieceCount = 0;
};

/// What the last fight has brought.
struct GuildWarGetTimelyAward {
    int coins = 0, contribution = 0, bananas = 0;
};

/// What the server tells of the member that the player is about to fight.
struct Model12409 {
    std::string role_province, role_icon;
    int role_score_normal = 0, role_head_frame_id = 0, role_top_rank = 0, role_grade_id = 0, role_friend_rank = 0;
};
