/*
 * Defines three members of UI_InvitationTip whose bodies only invoke PENDING().
 */
#include "screens/modes/UI_InvitationTip.h"

#include "core/Pending.h"

void UI_InvitationTip::Hide() { PENDING(); }
void UI_InvitationTip::Init(Node&) { PENDING(); }
void UI_InvitationTip::Update() { PENDING(); }
