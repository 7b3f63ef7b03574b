/*
 * Gives the idle reward and sweeping ticket methods bodies that consist of PENDING() alone.
 */
#include "screens/stages/UI_StageNew.h"
#include "core/Pending.h"

// idle rewards
void UI_StageNew::UpdateHangUpGet() { PENDING(); }
void UI_StageNew::OnHangupAwardClick() { PENDING(); }
void UI_StageNew::UpdateHangUpTime() { PENDING(); }

// the quick battle
void UI_StageNew::RefreshSweepingTickets() { PENDING(); }
