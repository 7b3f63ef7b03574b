/*
 * Checks how taps that follow one another quickly meet the reward window: one that comes too early
 * must not close it unread, and steady tapping in one place must claim and close by turns.
 */
#include "engine/object/Clock.h"
#include "screens/account/UI_Get.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "tests/journey/JourneyRig.h"

class SecondTapJourney : public Journey { };

TEST_F(SecondTapJourney, ItDoesntCloseARewardUnread)
{
    constexpr Vec2 kBesideThem { 0, -330 };
    const auto closes = [&] {
        TapAt(kBesideThem);
        return !UI_Get::Instance()->Shows();
    };
    StartAsVeteran();
    Wait(1);
    UI_Get::Instance()->ShowReward(Rewards::kGold, 5);
    Wait(0.12f);
    // A tap 0.12 seconds after the window appeared is ignored; the next one closes it.
    EXPECT_FALSE(closes());
    EXPECT_TRUE(closes());
}

TEST_F(SecondTapJourney, TwoASecondInOnePlaceClaimAndCloseInTurn)
{
    constexpr int kSeen = 2031;
    StartAsVeteran();
    OnServer([](Player& him) {
        him.Did(Deeds::kStageWon, 3, 1);
        him.Did(Deeds::kCoinsCollected, 1);
    });
    Open(UIID_MissionAndAchieve);
    // Aimed once, so that later taps land on the same point even when a reward covers the button.
    const Vec2 claim = Aim(At("Missions/[0]/BT_Get")).value();
    Ignore(kSeen); // nothing waits for it
    Rig().SetFrameRate(60); // an answer takes several
    for (int taps = 0; taps < 4; ++taps) {
        // The time that the tap itself takes counts towards the half second: after 0.1 seconds of
        // tapping, 0.4 are waited.
        const double next = Clock::UnscaledNow() + 0.5;
        TapAt(claim);
        Wait(static_cast<float>(next - Clock::UnscaledNow()));
    }
    EXPECT_EQ(Read("FR_Cursor"), "35");
    EXPECT_FALSE(UI_Get::Instance()->Shows());
}
