#pragma once

#include "tables/TableCells.h"
#include "ui/kit/Progress.h"

#include <string>
#include <vector>

/// Rewards for reaching amounts: of diamonds spent, of money paid today or during the event, of days with a payment.
namespace Rebates {

bool Runs(int eventType);
/// It wasn't opened within the last day.
bool IsFreeBoxReady(int eventType);

struct Step {
    int id = 0, need = 0;
    IntLists award;
    bool reached = false, taken = false;

    bool IsClaimable() const { return reached && !taken; }
};
using Steps = std::vector<Step>;

Steps DiamondSteps();
Steps DailyRechargeSteps();
Steps EveryDaySteps();
/// Those that the player has paid enough to be shown.
Steps AnimalSteps();
bool IsAnimalBoxReady();
/// Empty while none runs.
std::string GetEvent09ActiveID();

/// For the day's first payment, and for a number of days with one.
Kit::Claim DailyFirstClaim();
Kit::Claim DailyFirstChest(int days);

enum OncePurchaseState { kOnceUnpaid, kOncePaid, kOnceTaken };
bool delayFirstPurchase648();

// --- what waits on each page

bool CanGetXiaoFeiFanLiAward();
bool CanMeiRiChongZhiGetAward();
bool CanTianTianFanLiGetAward();
bool CanMeiRiShouChongGetAward();
bool CanOncePurchaseGetAward();
bool Event09Notice();

}
