/*
 * Sends ChangeStrength to PENDING() and reads neither knot nor level.
 */
#include "battle/field/DazuihuaChangeTexture.h"

#include "core/Pending.h"

void DazuihuaChangeTexture::ChangeStrength(Node&, int) { PENDING(); }
