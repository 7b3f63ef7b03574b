#pragma once

#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"

enum class HubPage { SmallCard = 5, BigCard = 6, GiftBags = 19, DailyDeals = 41 };

/// Opens the event hub where something can be paid for.
inline void OpenHubAt(HubPage page)
{
    auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = static_cast<int>(page);
    OpenScreen(UIID_Event, param);
}
