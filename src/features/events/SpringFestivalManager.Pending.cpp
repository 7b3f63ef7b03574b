#include "features/events/SpringFestivalManager.h"

#include "core/Pending.h"

float SpringFestivalManager::GetSpringPlayParam(SpringFestivalPlay) { return PENDING(); }
