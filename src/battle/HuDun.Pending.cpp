/*
 * Holds the body of ShowOff, which consists of one PENDING() call.
 */
#include "battle/HuDun.h"

#include "core/Pending.h"

void HuDun::ShowOff() { PENDING(); }
