#include "net/requests/TrialRequests.h"

#include "engine/object/Clock.h"
#include "features/RequestRecords.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/Request.h"
#include "util/room/FormationJson.h"

// Trial tower

void TrialRequests::RequestTrialTowerSkip(int trialid, ActionCallback callback)
{
    FunctionalSetter param;
    param.WriteInt32(trialid);
    Request(3408, param, std::move(callback));
}

void TrialRequests::RequestTrialTowerSkip() { Request(2461); }

void TrialRequests::RequestTrialTowerReset() { Request(2443); }

void TrialRequests::RequestTrialTowerSweep() { Request(2444); }

void TrialRequests::RequestTrialSweepUse() { Request(2619); }

void TrialRequests::RequestTrialTowerBuy(int shopId, int count)
{
    Request(2445, { { "shopId", shopId }, { "count", count } });
}

void TrialRequests::RequestTrialTowerFormation(const FormationData& formation)
{
    Request(2446, { { "formation", Util::GetFormationToJson(formation) } });
}

void TrialRequests::RequestTrialTowerRank()
{
    TrialTowerManager::Instance().SetLastRequestRankTime(Clock::UnscaledNow());
    Request(2447);
}

// Rescue mode

void TrialRequests::RequestRescueChangeStage(const std::vector<RescueChange>& list)
{
    Request(2469, { { "eventStr", Joined(list, ";", [](const RescueChange& c) {
                         return Format("{0},{1},{2},{3}", c.posId, c.eventId, c.subId, c.state);
                     }) } });
}

void TrialRequests::RequestRescueBuff(int posId, int eventId, int subId, int buffId, int tempBuffId)
{
    Request(2471,
        { { "posId", posId }, { "eventId", eventId }, { "subId", subId }, { "buffId", buffId },
            { "tempBuffId", tempBuffId } });
}

void TrialRequests::RequestRescueBoaaAward() { Request(2468); }

void TrialRequests::RequestUseRescuePager() { Request(2475); }
