#pragma once

#include "base/DateTime.h"

namespace Util {

/// Server clock minus the device's UTC clock, in ticks; set whenever the server tells its time.
inline int64_t ServerToLocalTimeDelta = 0;

/// The present moment for all game logic: the server's clock.
inline DateTime GetCurrentDateTime() { return DateTime::UtcNow() + TimeSpan(ServerToLocalTimeDelta); }

}
