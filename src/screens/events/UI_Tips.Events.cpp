/*
 * Defines one method of UI_Tips, whose result comes from PENDING().
 */
#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

Maybe<UI_UserTokenTips> UI_Tips::GetUserTokenTips() { return PENDING(); }
