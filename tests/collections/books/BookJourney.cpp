/*
 * Checks that the celebration of a raised book entry is gone once he leaves and returns.
 */
#include "tests/journey/Journey.h"

TEST_F(Journey, ARaisedEntryIsCelebratedNoLongerThanHeStays)
{
    StartAsVeteran();
    Open(UIID_Book);
    Tap("BT_Free");
    EXPECT_TRUE(Shows("FR_UpgradeTween"));
    Open(UIID_MyRoomNew);
    Tap("BT_Back");
    EXPECT_EQ(Top(), UIID_Book);
    EXPECT_FALSE(Shows("FR_UpgradeTween"));
}
