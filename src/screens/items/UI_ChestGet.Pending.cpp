/*
 * Takes a chest's result unread and calls `PENDING()`.
 */
#include "screens/items/UI_ChestGet.h"

#include "core/Pending.h"

void UI_ChestGet::ShowChestReward(const ActionResult&) { PENDING(); }
