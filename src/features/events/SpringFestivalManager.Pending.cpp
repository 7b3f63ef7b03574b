/*
 * Both queries return what PENDING() yields, converted to float or bool, and read no state.
 */
#include "features/events/SpringFestivalManager.h"

#include "core/Pending.h"

float SpringFestivalManager::GetSpringPlayParam(SpringFestivalPlay) { return PENDING(); }
bool SpringFestivalManager::Notice() { return PENDING(); }
