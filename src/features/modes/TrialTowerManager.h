#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "tables/TableCells.h"

/// The tower that is climbed floor by floor.
class TrialTowerManager : public PlayerManager<TrialTowerManager> {
public:
    int SweepTime(); // how long the idle rewards have gathered
    int GetEmemyPower(int trialId);
    IntLists GetSweepAwardByTime(int seconds, int floor = 0); // 0: the highest passed
    void SetLastRequestRankTime(double now);
    bool CanShowShopRedPoint();
    bool CanFreeGetShop(int type); // a tab of the shop
    bool CanShowGiftRedPoint();
    bool IsCanGetHangUp();

    int currentPass = 0;
    int CurrentBatttleID = 0; // the floor that is fought
    std::vector<int> giftGetedList;
    int historyMaxPass = 0;
    DateTime sweepStartTime;
    bool canSweep = false;
    Dict<int, int> shopInfoList; // purchases, by the shop's rows
};
