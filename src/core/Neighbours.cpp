#include "core/Neighbours.h"

#include "core/Pending.h"

namespace Neighbours {

Maybe<const DataMainActivity> RunningActivity(int) { return PENDING(); }
bool IsStarDivinationOpen() { return PENDING(); }
bool IsFunctionUnlocked(int) { return PENDING(); }
void ShowFightPowerChange(int, int, bool) { PENDING(); }

}
