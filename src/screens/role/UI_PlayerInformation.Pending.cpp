#include "screens/role/UI_PlayerInformation.h"

#include "core/Pending.h"

Ptr<UIPanelOpenParamter> UI_PlayerInformation::PlayerInfoParam() { return PENDING(); }
