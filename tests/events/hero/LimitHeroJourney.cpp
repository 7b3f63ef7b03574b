/*
 * Summons on the two tabs of the limited hero event and checks that coins, points and ranking of
 * one never show up in the other. The SSR tab is played first, through a refusal and then a
 * success; the XR tab must afterwards still stand at zero.
 */
#include "core/player/PlayerBag.h"
#include "features/events/activity/LimitedEvents.h"
#include "standin/Rewards.h"
#include "tests/events/festival/FestivalJourney.h"

// Derives from the festival's fixture for its TakeRewards.
class LimitHeroJourney : public FestivalJourney { };

TEST_F(LimitHeroJourney, EachSummonTakesItsOwnCoinsAndHasItsOwnRanking)
{
    StartAsVeteran({ .day = 45 });
    // A reference, so that later reads see the new amounts.
    const PlayerBag& me = PlayerBag::Instance();
    const int xr = me.SummonXRCoin(), ssr = me.SummonSSRCoin();
    Tap("BT_LimitHero");
    EXPECT_FALSE(Shows("BT_XR/SP_Notice"));
    EXPECT_TRUE(LimitedEvents::HasSummonNews());
    Tap("BT_SSR");
    EXPECT_TRUE(Shows("FR_TV/强化石"));
    // The news ends once the second tab has been looked at.
    EXPECT_FALSE(LimitedEvents::HasSummonNews());

    Refuse(5034);
    Tap("BT_Ten/SP_Button");
    Wait(0.6f);
    Shot("hero-chest");
    Wait(1);
    AnswerAgain();
    Tap("BT_Ten/SP_Button");
    TakeRewards();
    EXPECT_EQ(me.SummonSSRCoin(), ssr - 10);
    EXPECT_EQ(me.SummonXRCoin(), xr);
    EXPECT_EQ(Read("LB_Integral"), "100");
    Shot("hero-ranked");
    Tap("BT_RankAward");
    EXPECT_EQ(Read("LB_Integral"), "100");
    Shot("hero-awards");
    Tap("FR_Goal/BT_Detail");
    EXPECT_FALSE(Shows("Scroll View_award")) << "the ranking, whatever lies beside it";
    Shot("hero-ranking");
    Tap("FR_Rank&Award/BT_Close");
    Tap("FR_ Right/BT_Buy");
    Tap("BT_Close");
    EXPECT_EQ(Read("LB_Integral"), "100") << "the summon that he buys coins for is still chosen";

    Tap("BT_XR");
    EXPECT_EQ(Read("LB_Integral"), "0");
    // Leaves him 9 coins, one short of ten summons: with 30 he would lose 21. The tap must then
    // lead to the purchase and send no request, so the count stays at two.
    OnServer([=](Player& him) { Rewards::Take(him, { { 81134, xr - 9 } }); });
    Tap("BT_Ten/SP_Button");
    Tap("确定");
    EXPECT_EQ(Top(), UIID_EventPurchaseRebate);
    EXPECT_EQ(Asked(5034), 2);

    Ignore(5036);
    Tap("BT_Close");
    EXPECT_TRUE(Shows("FR_List/FR_Rank")) << "the former rows stay until the server answers";
}
