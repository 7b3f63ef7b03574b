#include "screens/modes/UI_InvitationTip.h"

#include "core/Pending.h"

void UI_InvitationTip::Hide() { PENDING(); }
