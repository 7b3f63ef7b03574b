#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Lists.h"
#include "core/PlayerManager.h"

#include <optional>

struct TrialTowerRankInfo {
    int userId = 0;
    std::string userName, userIcon;
    int level = 0;
    std::string guildName;
    int guileIcon = 0; // the guild's
    int rankScore = 0; // the best floor
};

struct TrialTowerRankTotal {
    std::vector<TrialTowerRankInfo> totalList; // the best first
    int myRank = 0, myScore = 0;
};

/// The tower that is climbed floor by floor, and the rewards that gather while the player is away.
class TrialTowerManager : public PlayerManager<TrialTowerManager> {
public:
    static constexpr int kShortestSweep = 300; // seconds

    int OneDaySecond(); // the longest that idle rewards gather
    int SweepTime(); // how long they have
    int GetEmemyPower(int trialId);
    IntLists GetSweepAwardByTime(int seconds, int floor = 0); // 0: the last one passed
    int GetFreeSweepMaxCount();
    void SetLastRequestRankTime(double now) { lastRequestRankTime = now; }
    bool CanFreeGetShop(int type); // a tab of the shop
    bool CanShowShopRedPoint();
    bool CanShowGiftRedPoint();
    bool IsCanGetHangUp();
    bool HasNews() { return CanShowShopRedPoint() || IsCanGetHangUp() || CanShowGiftRedPoint(); }
    bool HasTakenGift(int id) const;
    /// The gift that the list opens on: one to take, else the next to reach.
    int GetGiftIndex();

    int currentPass = 0; // in this climb
    int historyMaxPass = 0, YesterDayHistoryMaxPass = 0;
    int CurrentBatttleID = 0; // the floor that is fought
    std::vector<int> giftGetedList;
    int resetCount = 0, sweepCount = 0;
    DateTime sweepStartTime;
    bool canSweep = false;
    Dict<int, int> shopInfoList; // purchases, by the shop's rows
    std::optional<TrialTowerRankTotal> rankInfo;
    double lastRequestRankTime = 0; // seconds since the start

private:
    double Gathered(int seconds, int perPeriod);
};
