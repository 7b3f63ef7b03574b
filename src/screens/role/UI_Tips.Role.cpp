#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"
#include "screens/OpenScreen.h"

void UI_Tips::ShowPlayerSimpleInfomation(const Event_SimpleInfomation&, Maybe<Node>) { PENDING(); }
