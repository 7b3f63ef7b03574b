/*
 * Answers the magic stones' notice with what `PENDING()` returns.
 */
#include "screens/items/UI_Prop.h"

#include "core/Pending.h"

bool UI_Prop::MagicFindingNotice() { return PENDING(); }
