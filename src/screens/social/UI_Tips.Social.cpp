#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

void UI_Tips::EventOpenWaitOthersInvitePanel(Maybe<EventParam>) { PENDING(); }

void UI_Tips::EventCloseWaitOtherInvitePanel() { PENDING(); }

void UI_Tips::EventOpenWaitInvitePanel(Maybe<EventParam>) { PENDING(); }

void UI_Tips::EventCloseWaitInvitePanel() { PENDING(); }

void UI_Tips::EventGetAddFriendRequest(Maybe<EventParam>) { PENDING(); }

void UI_Tips::ClickedCanelInvite() { PENDING(); }

void UI_Tips::ClickedRefuseInvite() { PENDING(); }

void UI_Tips::ClickedACInvite() { PENDING(); }

void UI_Tips::TickInvitations() { PENDING(); }
