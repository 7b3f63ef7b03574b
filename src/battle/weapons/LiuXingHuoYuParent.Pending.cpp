/*
 * Defines both ends of the rain, start and stop, through the PENDING macro.
 */
#include "battle/weapons/LiuXingHuoYuParent.h"

#include "core/Pending.h"

void LiuXingHuoYuParent::OnShot(float, Maybe<Node>, bool, bool, bool, int) { PENDING(); }
void LiuXingHuoYuParent::StopShot() { PENDING(); }
