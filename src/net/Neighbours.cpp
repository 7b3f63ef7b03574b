#include "net/Neighbours.h"

#include "core/Pending.h"

namespace Neighbours {

void ShowServerBlockedMsg(bool) { PENDING(); }
double homeBackTimeNetDelayOkay() { return PENDING(); }
void ResetRedPointCache() { PENDING(); }

}
