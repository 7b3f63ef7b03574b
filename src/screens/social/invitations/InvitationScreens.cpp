/*
 * Registers the free battle and friend battle screens by name in the component table.
 */
#include "families/InvitationScreens.h"
#include "screens/social/invitations/UI_FreeBattle.h"
#include "screens/social/invitations/UI_FriendBattle.h"

void AddInvitationScreens(ComponentTable& all)
{
    all.Add<UI_FreeBattle>("UI_FreeBattle");
    all.Add<UI_FriendBattle>("UI_FriendBattle");
}
