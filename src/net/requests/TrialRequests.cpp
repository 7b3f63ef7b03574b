/*
 * Sends the requests of the trial tower and of rescue mode. Most carry named fields or none, but
 * one skip request writes its value by position into a FunctionalSetter. Structured arguments, the
 * formation and the list of rescue changes, are flattened to text before they go out.
 */
#include "net/requests/TrialRequests.h"

#include "engine/object/Clock.h"
#include "features/RequestRecords.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/Request.h"
#include "util/room/FormationJson.h"

// Trial tower

void NetManager::RequestTrialTowerSkip(int trialid, ActionCallback callback)
{
    FunctionalSetter param;
    param.WriteInt32(trialid);
    Request(3408, param, std::move(callback));
}

// Not a shorter form of the overload above: it has a number of its own and names no trial. A call
// without arguments can only mean this one, since trialid has no default.
void NetManager::RequestTrialTowerSkip() { Request(2461); }

void NetManager::RequestTrialTowerReset() { Request(2443); }

void NetManager::RequestTrialTowerSweep() { Request(2444); }

void NetManager::RequestTrialSweepUse() { Request(2619); }

void NetManager::RequestTrialTowerBuy(int shopId, int count)
{
    Request(2445, { { "shopId", shopId }, { "count", count } });
}

void NetManager::RequestTrialTowerFormation(const FormationData& formation)
{
    Request(2446, { { "formation", Util::GetFormationToJson(formation) } });
}

void NetManager::RequestTrialTowerRank()
{
    // Stamped on sending, whether or not an answer follows.
    TrialTowerManager::Instance().SetLastRequestRankTime(Clock::UnscaledNow());
    Request(2447);
}

// Rescue mode

void NetManager::RequestRescueChangeStage(const std::vector<RescueChange>& list)
{
    // Changes are parted by semicolons and their fields by commas, in the order posId, eventId,
    // subId, state. Two changes, 3,12,4,1 and 5,20,0,2, become "3,12,4,1;5,20,0,2".
    Request(2469, { { "eventStr", Joined(list, ";", [](const RescueChange& c) {
                         return Format("{0},{1},{2},{3}", c.posId, c.eventId, c.subId, c.state);
                     }) } });
}

void NetManager::RequestRescueBuff(int posId, int eventId, int subId, int buffId, int tempBuffId)
{
    Request(2471,
        { { "posId", posId }, { "eventId", eventId }, { "subId", subId }, { "buffId", buffId },
            { "tempBuffId", tempBuffId } });
}

void NetManager::RequestRescueBoaaAward() { Request(2468); }

void NetManager::RequestUseRescuePager() { Request(2475); }
