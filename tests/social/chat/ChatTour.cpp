/*
 * Gives the tour its way into UIID_FriendBattle, with a default-made UIOpenFriendBattle as the
 * argument.
 */
#include "screens/social/invitations/UI_FriendBattle.h"
#include "tests/journey/tour/TourHint.h"

namespace {

const TourHint kFriendBattleHint(UIID_FriendBattle,
    { .open = [](Journey& journey) { journey.Open(UIID_FriendBattle, MakePtr<UIOpenFriendBattle>()); } });

}
