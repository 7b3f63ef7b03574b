/*
 * Switches the home screen between the player's own yard and a friend's, by the flag
 * _isVisitingFrined. SetVisitFriendTransform shows one set of parts and hides the other, and
 * RefreshFriendVisit shows the FriendStrip inside the parent that is visible during a visit.
 */
#include "screens/home/UI_Main.h"

#include "screens/social/friends/FriendStrip.h"

/// A guest has none of the owner's buttons. Single buttons come back with `RefreshUnlockFunction`.
void UI_Main::SetVisitFriendTransform()
{
    const View screen = GetNode();
    for (const char* own : { "an_bottom_left", "an_bottom_right", "an_top_left/FR_LeftEvents",
             "an_top_right/WealthParent", "an_top_right/HorizontalPanel", "an_top_right/VerticalPanel",
             "an_top_left/FR_Buttons", "FR_Raise", "FR_HonorRank" }) {
        screen[own].Show(!_isVisitingFrined);
    }
    BT_Vip.Show(!_isVisitingFrined);
    tVisitLeaveBtn.Show(_isVisitingFrined);
    tVisitFriendParent.Show(_isVisitingFrined);
}

void UI_Main::RefreshFriendVisit()
{
    if (_isVisitingFrined) {
        Kit::PageOf<FriendStrip>(tVisitFriendParent, "FriendStrip").Show();
    }
}
