#include "net/requests/TrialRequests.h"

#include "net/requests/Request.h"

// Trial tower

void TrialRequests::RequestTrialTowerSkip() { Request(2461); }

void TrialRequests::RequestTrialTowerReset() { Request(2443); }

void TrialRequests::RequestTrialTowerSweep() { Request(2444); }

void TrialRequests::RequestTrialSweepUse() { Request(2619); }

void TrialRequests::RequestTrialTowerBuy(int shopId, int count)
{
    Request(2445, { { "shopId", shopId }, { "count", count } });
}

void TrialRequests::RequestTrialTowerRank() { Request(2447); }

// Rescue mode

void TrialRequests::RequestRescueBoaaAward() { Request(2468); }

void TrialRequests::RequestUseRescuePager() { Request(2475); }
