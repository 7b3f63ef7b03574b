#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"
#include "core/PlayerManager.h"
#include "features/events/EventData.h"
#include "features/modes/arena/ArenaRecords.h"

/// The week's tournament, on the own server or between servers.
class ArenaBattleManager : public PlayerManager<ArenaBattleManager> {
public:
    using Players = std::vector<ArenaBattleInfo>;
    using BattleDic = Dict<int, Players>; // by group or match
    using LogDic = Dict<int, std::vector<ArenaLogInfo>>;

    // --- this week's schedule

    /// From the first Monday that is three days after the server's opening.
    static bool IsUnlockArena();
    static DateTime GetNextMonday(DateTime time);
    static DateTime GetTimeByType(ArenaStepType step, bool isStart);
    /// 05:00, so many days after Monday.
    static DateTime Day(int days);
    static ArenaStepType GetArenaStepType();
    /// Matches of the first rounds are decided before.
    static DateTime GuessesEnd(int group);
    static bool CanGuess(int group);

    // --- what the server has told

    bool Joined(int dataType) const { return Of(joinBattleList, dataType) >= 1; }
    /// How many of the first stages aren't held; above 98 none is.
    int Flag(int dataType) const { return Of(battleFlagList, dataType); }
    int Turn(int dataType) const { return Of(turnList, dataType); }
    int OtherType() const { return curBattleType == SameBattle ? OtherBattle : SameBattle; }
    BattleDic& GetGroupBattleDic(int dataType) { return _groups[dataType != SameBattle]; }
    BattleDic& GetArenaBattleDic(int dataType) { return _matches[dataType != SameBattle]; }
    LogDic& GetGroupLogDic(int dataType) { return _groupLogs[dataType != SameBattle]; }
    LogDic& GetArenaLogDic(int dataType) { return _matchLogs[dataType != SameBattle]; }
    static Maybe<const ArenaRankInfo> GetRankInfo(const std::vector<ArenaRankInfo>& list, int rank);
    static Maybe<const ArenaBattleInfo> GetBattleInfoByUserId(const BattleDic& map, int userId);
    static Maybe<const ArenaBattleInfo> GetBattleInfoBySubId(const Players& list, int subId);
    /// The winner of a match.
    static Maybe<const ArenaBattleInfo> GetbatterInfo(const Players& list);
    Maybe<const ArenaBattleInfo> WinnerOf(int dataType, int group);
    /// The champion.
    Maybe<const ArenaBattleInfo> GetChapterInfo(int dataType) { return WinnerOf(dataType, kFinalMatch); }
    /// The side that he has bet on; 0: none.
    int GuessOf(int dataType, int group) const;
    Maybe<const SaleGiftBagInfo> GetShopInfoById(int shopId) const;
    bool Likes(int dataType, int userId) const;
    /// "type,id,level,star;…", boards before animals, the strongest first.
    static std::vector<ArenaUnitData> GetFormationData(std::string_view formationStr);
    /// What a right guess on a player of a match pays.
    static int Odds(const Players& match, const ArenaBattleInfo& player);
    /// A group's pairings, round by round, with the fights that there have been.
    static std::vector<ArenaLogInfo> GetLogList(Players battleList, const std::vector<ArenaLogInfo>& logList);

    // --- news

    /// The `ArenaTimerFlag` of the announcement that is due; 0: none.
    int GetArenaPopupType();
    bool CanShowJoinRedPoint() const;
    bool CanShowAuditionRedPoint(int battleType) const;
    bool IsGuessDoPoint(int dataType);
    bool IsGuessAwardPoint(int dataType);
    bool CanShowGuessRedPoint(int dataType) { return IsGuessDoPoint(dataType) || IsGuessAwardPoint(dataType); }
    bool CanShowLikeRedPoint(int dataType);
    static bool CanShowShopRedPoint() { return false; }
    bool HasNews(int dataType);
    bool BNotice() { return HasNews(SameBattle) || HasNews(OtherBattle); }

    int serverId = 0;
    int curBattleType = 0; // the one that runs this week
    bool unlockOther = false;
    int auditionFights = 0, auditionScore = 0, auditionGetCount = 0;
    std::array<int, 2> battleFlagList {}, joinBattleList {}, turnList {}; // for the two types
    Dict<int, std::vector<ArenaGuessInfo>> guessDic; // these by type
    Dict<int, std::vector<int>> arenaLikeDic;
    Dict<int, std::vector<ArenaRankInfo>> arenaRankDic;
    LogDic auditionLogDic;
    std::vector<SaleGiftBagInfo> arenaShopList;
    std::vector<int> timeFlagList; // announcements that he has seen
    std::vector<std::string> otherServerNameList;
    int group = 0; // of the match that is being fought
    int leftUserId = 0, rightUserId = 0;
    bool refreshDataMainScene = false; // the tournament may have moved on while the player fought

private:
    static int Of(const std::array<int, 2>& list, int dataType) { return list[dataType != SameBattle]; }

    std::array<BattleDic, 2> _groups, _matches;
    std::array<LogDic, 2> _groupLogs, _matchLogs;
};
