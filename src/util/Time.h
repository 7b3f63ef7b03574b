#pragma once

#include "base/DateTime.h"

namespace Util {

/// How far the server's clock is ahead of this device's, in ticks. Each server time that arrives replaces it.
inline int64_t ServerToLocalTimeDelta = 0;

/// The server-corrected clock: the present moment for all game logic.
DateTime GetCurrentDateTime();

}
