#include "screens/role/UI_PlayerInformation.h"

#include "core/Pending.h"

int UI_PlayerInformation::SortProp(const PropInfo&, const PropInfo&) { return PENDING(); }
int UI_PlayerInformation::SortBeast(const BeastInfo&, const BeastInfo&) { return PENDING(); }
