/*
 * Holds the item side of `UI_Tips`: two tip getters, the tip of a good, and the calls around
 * breaking equipment. Each goes straight to `PENDING()` and reads no argument.
 */
#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

Maybe<UI_NewItemTip> UI_Tips::NewItemTip() { return PENDING(); }

Maybe<UI_BagSelectableItemTip> UI_Tips::GetBagSelectableItemTip() { return PENDING(); }

void UI_Tips::ShowGoodTips(const GoodTipParam&) { PENDING(); }

void UI_Tips::HideGoodTips() { PENDING(); }

void UI_Tips::ShowBreakDown(const std::vector<Ptr<GoodData>>&, int) { PENDING(); }

void UI_Tips::BreakSetDataReset() { PENDING(); }

void UI_Tips::RefreshBreakSet() { PENDING(); }

void UI_Tips::EventEquipBreakNewReturn(Maybe<EventParam>) { PENDING(); }
