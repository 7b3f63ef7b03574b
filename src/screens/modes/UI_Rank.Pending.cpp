#include "screens/modes/UI_Rank.h"

#include "core/Pending.h"

Ptr<UIPanelOpenParamter> UI_Rank::RankListParam(const Ptr<ActionResult>&) { return PENDING(); }
