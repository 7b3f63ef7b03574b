/*
 * Holds the plain records of guild data: the player's own guild with its members and applicants,
 * other guilds as list entries, and gifts. The types are nested in PlayerGuild but defined here,
 * so code that reads their fields has to include this header. GuildData ties them together by
 * holding the member and applicant records, and its methods are const queries.
 */
#pragma once

#include "core/player/PlayerGuild.h"

// The declaration is enough for the Maybe that GetMyPowerData returns; a caller that reads the
// rights needs the full definition.
class DataGuildPosionPower;

struct PlayerGuild::GuildMemberData {
    int UserID = 0;
    int PositionLevel = 0; // 5 is the guild's owner
    int contribution = 0;
    int Grade = 0;
    int formationPower = 0;
    int bOnline = 0;
    int64_t lastOnlineTimeDate = 0; // ticks
    std::string UserName;
    int ScoreNormal = 0;
    int donatePoint = 0, taskPoint = 0;
    float boneRatio = 0;
    int boneSurplusCount = 0;
    int Level = 0;
    int todayContribution = 0;
};

/// Somebody who asks to join.
struct PlayerGuild::ApplyerData {
    int UserID = 0;
    int Grade = 0;
    int ScoreNormal = 0;
    std::string UserName;
    int Level = 0;
};

/// The player's own guild.
struct PlayerGuild::GuildData {
    int id = 0;
    std::string name;
    int medalID = 0;
    int serverID = 0;
    int exp = 0, level = 0;
    std::string notice;
    std::vector<std::string> positionNameList;
    std::vector<Ptr<GuildMemberData>> members;
    int minApplyGrade = 0;
    // Plain strings, while guildApplyerDetailsList holds records; the two are independent fields,
    // so whoever changes one has to think of the other.
    std::vector<std::string> guildApplyList;
    int AutoApproveApply = 0;
    std::vector<Ptr<ApplyerData>> guildApplyerDetailsList;
    // Starts at 1, unlike the other numbers here, so a fresh record already names stage 1.
    int CurBossStageID = 1;
    float CurBossHp = 0;
    int silver = 0, coin = 0;
    int todayBossStageBattleCounts = 0, todayBossStageBattleReplayCounts = 0;
    Dict<int, std::vector<int>> BossDamageDic;
    int maxBossDamage = 0;
    int power = 0;
    int buildHummerCount = 0;
    bool PlayerBuildGuildToday = false;
    Dict<int, int> dic_buildTimes_daily, dic_shopBuyTimes_weekly, dic_taskprogress_daily;
    int currentRecordLevel = 0;

    std::string GetOwnerName() const;
    int GetMyPosLevel() const;
    /// 1 for somebody who isn't a member.
    int GetRolePosLevle(int userID) const;
    /// The rights of the player's position.
    Maybe<const DataGuildPosionPower> GetMyPowerData() const;
    int GetPositionLevelCount(int positionLevel) const;
};

/// A guild in the list of all guilds or in their ranking.
struct PlayerGuild::GuildListData {
    int index = 0;
    int id = 0;
    std::string name;
    int level = 0;
    // Stored as a number because this record carries no member list, unlike GuildData.
    int memeberCount = 0;
    std::string notice;
    int MedalID = 0;
    int power = 0;
    int bossStageID = 0;
    float bossHPRest = 0;
    int extraMemeberCount = 0;
    std::string ownerName;
    int topDays = 0;
};

struct PlayerGuild::GuildGiveData {
    int userid = 0;
    int itemID = 0;
    int curGiftCounts = 0, giveCounts = 0;
    DateTime time;
    bool bThank = false, bIgnoreShow = false, bGet = false;
};
