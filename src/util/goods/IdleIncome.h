#pragma once

#include "base/Maybe.h"

#include <vector>

struct HuangUpMoneyInfo;

/// Coins that the animals earn while the player is away.
namespace Util {

/// The base piece nearest to a place of the list: before it, else behind it.
Ptr<HuangUpMoneyInfo> GetHangUpSpeedUpNearestInfo(const std::vector<Ptr<HuangUpMoneyInfo>>& list, int index);
double GetAnimalHangUpMoneyPerSec(int typeid_);
int64_t CoinsOfAMinute(double perSecond);
/// Something makes it earn faster for a while.
bool IsSpeedingUp(int typeid_);
/// Adds what an animal has earned to `nMoney`; `progress` is the share of its next payment. Nothing for an animal that
/// earns nothing.
void GetAnimalHangUpMoneyProgress(int typeid_, int64_t& nMoney, float& progress);
inline int GetOhterModeMoneyAdd() { return 0; }

}
