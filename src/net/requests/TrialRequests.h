/*
 * Declares the requests of the trial tower and the rescue map, which return nothing.
 */
#pragma once

#include <vector>

#include "net/Forward.h"

// Declared only, which is enough for parameters taken by reference. Code that fills a formation or
// a list of changes needs the full types.
struct FormationData;
struct RescueChange;

/// The trial tower and the rescue map.
namespace NetManager {

// Trial tower
void RequestTrialTowerSkip(int trialid, ActionCallback callback = {});
void RequestTrialTowerSkip();
void RequestTrialTowerReset();
void RequestTrialTowerSweep();
void RequestTrialSweepUse();
void RequestTrialTowerBuy(int shopId, int count);
void RequestTrialTowerFormation(const FormationData& formation);
void RequestTrialTowerRank();

// Rescue mode
void RequestRescueChangeStage(const std::vector<RescueChange>& list);
void RequestRescueBuff(int posId, int eventId, int subId, int buffId, int tempBuffId);
void RequestRescueBoaaAward();
void RequestUseRescuePager();

}
