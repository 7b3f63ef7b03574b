/*
 * Shows the plain friend list by itself, gives one friend the day's gift, slides a row and applies
 * to a recommended player.
 */
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "screens/social/friends/UI_MyFriend.h"
#include "tests/journey/ShowUnbound.h"

TEST_F(Journey, ThePlainFriendListGivesOneGiftADayAndApplies)
{
    StartAsVeteran();
    ShowUnbound<UI_MyFriend>(*this, "PlainFriendList");
    Errors(); // its id has no configuration
    Tap("Ps_Fr/0/BT_Give");
    EXPECT_FALSE(PlayerSocial::Instance().CanGiveMoneyToPlayerToday(PlayerSocial::Instance().server_friends.at(0)->id));
    Tap("Ps_Fr/0/BT_Finished");
    EXPECT_TRUE(Says("今天已经送过啦"));
    const float restingAt = At("Ps_Fr/0/Cell").Position().x;
    DragBy("Ps_Fr/0/Cell", { -150, 0 });
    Wait(1);
    // The row is dragged by 150 but comes to rest only 65 to the left of its old place.
    EXPECT_FLOAT_EQ(At("Ps_Fr/0/Cell").Position().x, restingAt - 65);
    Shot("plain-friends");
    Tap("bt_OppenAddFriend");
    Tap("Recommended/0/BT_Add");
    EXPECT_EQ(Asked(2075), 1);
}
