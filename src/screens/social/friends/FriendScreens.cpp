/*
 * Registers the friend view and the visit log by name in the component table.
 */
#include "families/FriendScreens.h"
#include "screens/social/friends/UI_FriendView.h"
#include "screens/social/friends/UI_FriendVisitLog.h"

void AddFriendScreens(ComponentTable& all)
{
    all.Add<UI_FriendView>("UI_FriendView");
    all.Add<UI_FriendVisitLog>("UI_FriendVisitLog");
}
