#include "util/Time.h"

DateTime Util::GetCurrentDateTime() { return DateTime::UtcNow() + TimeSpan(ServerToLocalTimeDelta); }
