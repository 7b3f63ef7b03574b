/*
 * Plays the candy event through its screens and checks the wallet, the profile and the buttons
 * afterwards. One group of cases goes from the event to sharing, where an inviter's id and code
 * are entered or a login platform is bound; the other spends candies on a head frame. Candies are
 * set in the server's record first, and a restart follows before the event is opened.
 */
#include "core/EventManager.h"
#include "core/events/Account.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "engine/object/Node.h"
#include "platform/LoginEvents.h"
#include "settings/ServiceSettings.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"

class CandyJourney : public Journey { };

TEST_F(CandyJourney, AnInvitersCodeEarnsCandies)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const auto code = bob.Ask(2090)->Get<std::string>("invateCode");
    const PlayerWallet& me = PlayerWallet::Instance();
    // A copy, while me stays a reference to the live wallet, so the later comparisons see what
    // each attempt changed.
    const int64_t before = me.Lolipop;
    Open(UIID_EventCandy);
    Shot("candy-shop");
    Tap("BT_ToShare");
    Shot("candy-share");
    Tap("BT_Ensure");
    Type("BT_Input_1", ToText(bob.Id()));
    // The wrong code goes first and must earn nothing. The id stays typed, so only the second
    // field is filled again.
    Type("BT_Input_2", "wrong");
    Tap("FR_EnsureInvater/BT_OK");
    Shot("candy-inviter");
    EXPECT_EQ(me.Lolipop, before);
    EXPECT_TRUE(Says("ID和邀请码不相符"));
    Type("BT_Input_2", code);
    Tap("FR_EnsureInvater/BT_OK");
    EXPECT_EQ(me.Lolipop, before + 20);
}

TEST_F(CandyJourney, OnlyAPlatformThatIsThereIsOffered)
{
    StartAsVeteran();
    Open(UIID_Setting);
    EXPECT_FALSE(Shows("BT_TieUID"));
    Tap("BT_ShareGame");
    EXPECT_TRUE(Shows("LB_ShareCode"));
    EXPECT_TRUE(CanTap("BT_Ensure"));
    EXPECT_FALSE(Shows("BT_Tie"));
    Shot("candy-desktop");
}

TEST_F(CandyJourney, ABoundPlatformSaysSoOnItsButton)
{
    StartAsVeteran({ .english = true });
    GameDefines::QQInstalled = GameDefines::OPEN_FACEBOOK_LOGIN = true;
    Open(UIID_EventCandy);
    Tap("BT_ToShare");
    Tap("BT_Tie");
    const auto login = MakePtr<EventParamThirdPlatformLogin>();
    login->_uid = "somebody";
    login->_platform_id = 5;
    EventManager::Instance().SendEvent(EID_ThirdPlatformLogin, login);
    Wait(1);
    Shot("candy-bound");
    EXPECT_EQ(Read("BT_FaceBooklogin"), "Facebook linked");
    EXPECT_EQ(Read("BT_QQlogin"), "QQ");
    // Two buttons lie mirrored about zero, one at -x and the other at x; a place kept for a third
    // would shift them.
    EXPECT_EQ(At("BT_QQlogin").Position().x, -At("BT_FaceBooklogin").Position().x) << "the third isn't there";
}

TEST_F(CandyJourney, CandiesBuyAFrame)
{
    StartAsNewcomer(); // a veteran has it by his league
    OnServer([](Player& him) { him.Set("Lolipop", 250); });
    // The frame costs 200: 250 candies leave 50.
    Restart();
    Open(UIID_EventCandy);
    Tap("Frames/1/BT_Buy");
    EXPECT_EQ(PlayerWallet::Instance().Lolipop, 50);
    EXPECT_TRUE(PlayerProfile::Instance().PlayerHasHeadFrame(1025));
}

TEST_F(CandyJourney, ABoughtFrameIsOwnedBeforeTheServerTellsOfIt)
{
    StartAsNewcomer();
    // After paying 200 he still has 250, enough for a second one, so a missing buy button can't
    // come from lack of candies.
    OnServer([](Player& him) { him.Set("Lolipop", 450); });
    Restart();
    Open(UIID_EventCandy);
    Deliver(Delivery::RepliesOnly);
    Tap("Frames/1/BT_Buy");
    Wait(2); // all frames are drawn anew each second
    EXPECT_TRUE(Shows("Frames/1/BT_Finish"));
    EXPECT_FALSE(Shows("Frames/1/BT_Buy"));
}
