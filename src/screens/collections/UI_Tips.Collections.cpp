/*
 * Gives UI_Tips two methods whose bodies hold only PENDING.
 */
#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

void UI_Tips::ShowNewBeast(int, Callback<>) { PENDING(); }

void UI_Tips::SetBeastAttrFlag(Maybe<Node>, int, int) { PENDING(); }
