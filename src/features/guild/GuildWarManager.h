#pragma once

#include "core/PlayerManager.h"
#include "features/guild/war/GuildWarRecords.h"

/// The war that the guilds of a group fight twice a week. It keeps the running war and the one before; `isLastData`
/// asks for that one.
class GuildWarManager : public PlayerManager<GuildWarManager> {
public:
    enum class BattleStatus : int { Waiting = 0, Enrolling = 1, Matching = 2, Preparing = 3, Fighting = 4 };
    using Entries = std::vector<Ptr<GuildWarInfo>>;

    static constexpr int kFewestEnrolled = 5, kMostEnrolled = 40;
    static constexpr int kRounds = 8; // an attack that takes longer is beaten back

    // --- guilds and members
    /// Between two wars the map shows the last.
    bool ShowsLastWar() const { return battleType == BattleStatus::Waiting || battleType == BattleStatus::Enrolling; }
    Maybe<GuildWarInfo> GetGuildWarInfo(int guildId, bool isLastData = false) const;
    Maybe<GuildWarInfo> GetGuildWarInfoByUserId(int userId, bool isLastData = false) const;
    Maybe<GuildWarMemberInfo> GetMemberInfo(int userId, bool isLastData = false) const;
    Maybe<GuildWarMemberInfo> Me(bool isLastData = false) const;
    /// The entry of the last war that the report is about.
    Maybe<GuildWarInfo> GetMyGuildInfo() const;
    /// Sorts and numbers its members, and puts it in the place of the guild's earlier entry.
    void Store(const Ptr<GuildWarInfo>& guild, bool isLastData);
    /// The player has left his guild.
    void ForgetGuild();

    // --- enrolment
    bool CheckGuildIsApply(int guildId) const;
    bool CheckMyIsApply() const;
    bool CheckMyCanApply() const { return GetMyGuildApplyCount() < kMostEnrolled; }
    int GetMyGuildApplyCount() const;
    /// The enrolled of the guild that the player is listed with in the running war.
    int GetGuildJoinCount() const;
    /// All members of his guild.
    static int GetMyGuildCount();
    /// The war that is being prepared or fought goes on without the player: his guild isn't in the group of the one for
    /// which he has enrolled.
    bool IsLeftOut() const;
    /// His guild can take part in no war yet.
    static bool HasTooFewMembers() { return GetMyGuildCount() < kFewestEnrolled; }
    /// The player can be the first of his guild to enrol.
    static bool MayEnrolGuild();
    bool GetMyJoinWar() const;
    bool GetMyJoinLastWar() const;
    /// Whether the player's guild is in the war that shows; `isLastGuildCount` when nothing is known of the last.
    bool GetMyGuildJoin(bool isLastGuildCount) const;

    // --- the log
    /// The newest first.
    std::vector<GuildWarLogInfo> GetDefenceLogList(int userId) const;
    Maybe<GuildWarMemberInfo> GetCurrentAttackInfo(int defendUserId) const;
    int DefenceSuccessCount(int userId) const;
    int ResidueFightCount() const;

    // --- likes
    bool GetIsAddLikeList(int likerID, int likerMeID) const;
    /// The user id of the best liked member; 0 when nobody has a like.
    int GetMaxLoversCount() const;
    /// How many of today's members fought in the last war.
    int GetLastGuildMember() const;

    // --- time
    GuildWarTimeType GetGuildWarTimeType() const;
    static int GetRemainTime(BattleStatus phase);
    static bool IsNextOnSunday(); // or on Wednesday

    // --- standings, in the war that shows
    int GetGuildWarPower(bool isLastData) const;
    /// The strongest first.
    Entries SortByTotalForce() const;
    /// The enrolled, by honour.
    std::vector<GuildWarMemberInfo> SortByGetForce(const GuildWarInfo& guild) const;
    /// From 0; -1 for a guild that isn't in it.
    int GetGuildRank(int guildId) const;
    int GetGuildWarRank() const;
    /// In the colour of the place of the user's guild.
    std::string GetColorText(int userid, std::string_view txt, bool isLastData) const;

    bool RefreshGuildWarNotice() const; // there is something to do in it
    /// While the war is fought, brings the units of the player's defence up to date.
    void CheckAndSendNewFormation();

    Entries guildWarInfoList; // of the running war
    Entries guildWarLastInfoList; // of the one before
    std::vector<int> guildWarGroupList; // the guilds of the player's group
    std::vector<GuildWarLogInfo> guildWarLogList;
    GuildWarGetAward guildWarGetAward;
    GuildWarGetTimelyAward guildWarGetTimelyAward;
    int battleId = 0;
    BattleStatus battleType = BattleStatus::Waiting;
    int enemyId = 0;
    bool isOpenGuildWarPaenl = false;
    bool isWinOrLose = false;
    bool isLastOrNow = false; // the last entry that came was of the running war
    bool isSuccessLiker = false;
    bool isChangeType = false; // the next phase is told for the login, not as a change

private:
    const Entries& War(bool isLastData) const { return isLastData ? guildWarLastInfoList : guildWarInfoList; }
};
