#pragma once

#include "core/PlayerManager.h"
#include "features/guild/city/CityWarClock.h"
#include "features/guild/city/CityWarRecords.h"

#include <span>

class DataGVGCity;
class DataGVGMine;
class DataGVGMission;

/// What the server has told of the season; all of it ends with the player's guild.
struct GVGSeason {
    int battleCoins = 0; // tickets
    int todayBuyCount = 0;
    int totalBattleCount = 0;
    int myGvgGroup = 0;
    Dict<int, Ptr<GVGMineInfo>> myTeamInfoDic; // by team, from 1; each has a formation
    Dict<int, int> myCityPassDic; // the best territory that he has won in a city
    std::vector<GVGCityInfo> cityInfoList;
    Dict<int, GVGListInfo> mineInfoDic; // by city
    std::vector<int> timerFlagList;
    std::vector<int> missionGetList;
    int todayBattleCount = 0, totalGuildScore = 0;
    std::vector<Ptr<GVGRankInfo>> playerRankList, guildRankList, groupRankList;
    int myPlayerRankScore = 0, myGuildRankScore = 0;
    DateTime playerRequestTime, guildRequestTime, groupRequestTime;
    Dict<int, std::vector<int>> likedDic; // today's, by ranking
    std::vector<GVGLogInfo> attackLogList, defendLogList;
    std::vector<GVGEnemyInfo> enemyInfoList;
    bool bForceRefreshDefendLog = false; // he hasn't seen an attack on him yet
    Dict<int, int> shopInfoList; // purchases, by the shop's rows
};

/// The war of guilds for cities: a season of one week, in which teams hold territories and earn by the hour.
class GVGManager : public PlayerManager<GVGManager>, public GVGSeason {
public:
    static constexpr int SafeAreaId = 5001; // the first of them
    static constexpr int NotOccupyId = 6001; // the city of a team that holds nothing
    static constexpr int cityStaySecond = 60, mineStaySecond = 60, rankRetainSecond = 300; // until it is asked again
    static constexpr int enemyMaxCount = 30;

    struct Takings {
        int gold = 0, score = 0;
    };
    /// So many of one guild in a district raise its output.
    struct GuildTier {
        int members = 0;
        float bonus = 0;
    };
    struct Group {
        std::string shortName, name, badge;
    };
    /// The damage that a formation deals more and takes less.
    struct BattleBonus {
        float add = 0;
        float reduce = 0;
    };

    void Release() override { static_cast<GVGSeason&>(*this) = {}; }

    // The week
    GVGState GetGVGState() const;
    bool IsUnlockCityByRound(int round) const;
    DateTime GetUnlockTime() const;
    DateTime GetFirstMatchTime() const { return GetUnlockTime(); }

    // The map
    static Maybe<const DataGVGCity> CityRow(int cityId);
    /// 0 for a city without a row.
    static int CityLevel(int cityId);
    static bool IsSafeArea(int cityId);
    Maybe<GVGCityInfo> GetCityInfo(int cityId);
    Maybe<const GVGListInfo> GetListInfo(int cityId) const { return mineInfoDic.Find(cityId); }
    /// Null while the guard holds it.
    Ptr<GVGMineInfo> GetMineInfo(int cityId, int mineId) const;
    Maybe<const GVGEnemyInfo> GetEnemyInfo(int userId) const;
    /// The guilds that hold or held territories, the best first.
    std::vector<GVGHistoryInfo> GetCityRankList(int cityId) const;
    /// The tier that `count` has reached, else the first; with `isNext` the one above it, else the last.
    static GuildTier GetGuildConfig(int count, bool isNext);
    /// 0 below the first tier.
    static float GuildBonus(int count);
    static Group GetGroupConfig(int group);
    int GetSameGuildMemberCount(int cityId, int guildId, std::span<const DataGVGMine* const> mines) const;

    // What he may attack
    bool IsOnMySide(const DataGVGCity& city) const;
    bool IsCanChallengeCity(int cityId) const;
    bool IsCanChallengeMine(int cityId, int mineId) const;
    int CanChallengeMaxCityLevel() const;
    /// In the player's language, as a list within a sentence.
    static std::string CityNames(const std::vector<const DataGVGCity*>& cities);
    std::string GetAllCanChallengeName(int round) const;
    static std::string GetAllLimitChallengeName(const std::vector<std::vector<int>>& limitList, int cityLevel);

    // Missions, likes and red dots
    int MissionProgress(const DataGVGMission& mission) const;
    bool IsMissionTaken(const DataGVGMission& mission) const;
    bool HasTimerFlag(int flag) const;
    bool HasLiked(int rankType, int id) const;
    bool CanShowMissionRedPoint(int missionType) const;
    bool CanShowRankLikeRedPoint(int rankType) const;
    bool CanShowTeamRedPoint() const;
    bool Notice() const;

    // His teams (GVGManager.Teams.cpp)
    /// Battles that it takes; one that the game doesn't have is never reached.
    static int BattlesToUnlock(int teamId);
    /// Null unless he has it and has fought enough for it.
    Ptr<GVGMineInfo> UsableTeam(int teamId) const;
    Ptr<GVGMineInfo> GetMyTeamMineInfo(int cityId, int mineId) const;
    /// 0 when none of his teams stands there.
    int GetMyTeamIdByMineId(int cityId, int mineId) const;
    /// Whether a victory there moves the team. It never leaves a better place.
    static bool RisesTo(const GVGMineInfo& team, int cityId, int mineId);
    /// Among the territories of all cities, from 1. Who holds none comes after the last.
    static int RankOf(int cityId, int mineId);
    static double GetHangUpHours(DateTime startTime, DateTime changeTime);
    static int HeldSeconds(const GVGMineInfo& team);
    Takings GetHangUpAwardArr(const GVGMineInfo& mineInfo) const;
    Takings GetMyTeamHoldAward() const;
    bool BHaveFullTeam() const;
    bool BMyTeamOnSafeOrBegin() const;
    int GetHangupTeamTime() const; // seconds that his teams have held their places, together

    // Formations
    /// Gives the formation the player's bonuses first.
    static int GetFormationPower(FormationData& formation);
    /// Whether `a` is the stronger, by the player's own bonuses.
    static bool SortActorByPower(const Ptr<NewUnitData>& a, const Ptr<NewUnitData>& b);
    static bool SortBoardByPower(const Ptr<NewUnitData>& a, const Ptr<NewUnitData>& b);
    /// True when a unit has grown or evolved since.
    bool BringTeamsUpToDate() const;
    /// Brings the units of all teams up to date and sends them.
    void CheckAndSendNewFormation();
    /// Formations by team; `type` is a `CityWarCodes::TeamChange`.
    static void SendTeams(int type, const Dict<int, Ptr<FormationData>>& teams, bool quietly = false);
    static float GetInhibitValue(const FormationData& formation, int teamId);
    static float GetBeastInhibit(const BeastInfo& beastInfo);
    static BattleBonus GetBattleAddOrReduce(const FormationData& formation);
    /// With a formation of its own.
    static GVGMineInfo CopyMineInfo(const GVGMineInfo& info);
    static GVGMineInfo CopyNPCInfo(int cityId, int mineId, int stageId);

    Ptr<GVGRankInfo> toLikeInfo; // whose like is under way
    bool bMyTeamBeDefeat = false;

    // The last battle
    int newCityId = 0, newMineId = 0;
    GVGMineInfo copyMyOldInfo, copyEnemyInfo; // as they stood before it
    GVGBattleInfo gvgBattleInfo;
    bool gvgBattleWin = false;

private:
    std::vector<Ptr<GVGMineInfo>> UsableTeams() const;
};
