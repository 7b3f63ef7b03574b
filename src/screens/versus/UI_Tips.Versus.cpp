#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

void UI_Tips::SetSign(bool) { PENDING(); }
