/*
 * Plays the stone windows: searching the maps for stones, by hand and automatically, then placing
 * stones in plans, and raising one until it turns up in a duel. Coins are taken on the server to
 * bring about a shortage, while the results are read from the client's wallet, events and bag.
 * Rewards cover the map after a search, so they are tapped away before the next button is used.
 */
#include "battle/flow/GameManager.h"
#include "battle/props/FieldProps.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerWallet.h"
#include "core/player/PropRecords.h"
#include "features/collections/stones/MagicStone.h"
#include "features/collections/stones/TreasureMaps.h"
#include "standin/Rewards.h"
#include "tests/journey/Sight.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/kit/Price.h"

namespace {

constexpr int kMapAction = 3403, kIceStone = 5;

class MagicStoneJourney : public DuelJourney {
protected:
    static Ints Slots()
    {
        // Plans are numbered from 1 and stored from 0, so plan 1 is at index 0. The slots are
        // those of the plan in use, which changes when another plan is chosen.
        return PlayerBag::Instance().myPropData->Map.at(
            static_cast<size_t>(PlayerBag::Instance().myPropData->curMapID - 1));
    }

    void OpenMaps()
    {
        StartAsVeteran();
        Open(UIID_Prop);
        Tap("BT_MainTarget");
    }
    void Spend(int item, int64_t count)
    {
        OnServer([=](Player& him) { Rewards::Take(him, { { item, static_cast<int>(count) } }); });
        // Lets the client hear of the loss before the test goes on.
        Settle();
    }
    void CloseRewards()
    {
        // Waits before the first look, since the rewards take a moment to appear, and taps beside
        // them until the map's own buttons can be reached again.
        for (Wait(2); !CanTap("BT_Mission"); Wait(2)) {
            TapAt({ 0, -330 });
        }
    }
};

}

TEST_F(MagicStoneJourney, MapsAreSearchedByHandAndUntilTheCoinsRunOut)
{
    OpenMaps();
    const int coins = PlayerWallet::Instance().MagicCoin;
    Refuse(kMapAction);
    Tap("BT_Step_1");
    AnswerAgain();
    Tap("BT_Step_1");
    // Paid once for two taps, as the refused search costs nothing.
    EXPECT_EQ(PlayerWallet::Instance().MagicCoin, coins - 10);
    EXPECT_TRUE(Shows("FR_FloatItem"));
    CloseRewards();
    Shot("stone-maps");

    // Leaves him exactly 400 coins, enough to search for a while but not for long. He must own at
    // least that many to begin with.
    Spend(TreasureMaps::kMagicCoin, PlayerWallet::Instance().MagicCoin - 400);
    Tap("BT_Auto");
    Wait(3);
    Shot("stone-auto");
    WaitFor("FR_BuyMagicCoin", 60);
    EXPECT_FALSE(Shows("FR_AutoMask"));
    // The search ended for want of coins, not because of a refusal or a tap.
    EXPECT_LT(PlayerWallet::Instance().MagicCoin, 80);
    EXPECT_GT(PlayerEvents::Instance().MagicStoneTotalFindStoneCount, 0);
    // What the last search found may still lie over the shop, so it is tapped away until the offer
    // can be reached.
    for (Wait(2); !CanTap("BT_Buy_2"); Wait(2)) {
        TapAt({ 0, -330 });
    }
    Shot("stone-coins");
    Tap("BT_Buy_2");
    EXPECT_GE(PlayerWallet::Instance().MagicCoin, 100);
    EXPECT_EQ(PlayerEvents::Instance().MagicStoneCoinDailyCount, 100);
}

TEST_F(MagicStoneJourney, EnoughFoundStonesBringTheExtraGiftOnce)
{
    OpenMaps();
    const int asked = Asked(kMapAction);
    Tap("BT_ExtraGift");
    // Too early, the tap must not even send a request.
    EXPECT_EQ(Asked(kMapAction), asked);
    while (PlayerEvents::Instance().GetMagicStoneGiftFinishCount() < PlayerEvents::Instance().SumTakeGiftCount()) {
        // The index counts from 0 and the buttons from 1. The search moves between maps, so the
        // button is worked out anew each time.
        Tap(Format("BT_Step_{0}", PlayerEvents::Instance().MagicStoneMapIndex + 1));
        CloseRewards();
    }
    Refuse(kMapAction);
    Tap("BT_ExtraGift");
    EXPECT_EQ(PlayerEvents::Instance().MagicStoneTakeStoneGiftCount, 0);
    AnswerAgain();
    Tap("BT_ExtraGift");
    EXPECT_EQ(PlayerEvents::Instance().MagicStoneTakeStoneGiftCount, 1);
    // The sum asked for has grown with the gift taken, so the stones found so far no longer
    // suffice for a second one.
    EXPECT_LT(PlayerEvents::Instance().GetMagicStoneGiftFinishCount(), PlayerEvents::Instance().SumTakeGiftCount());
}

TEST_F(MagicStoneJourney, TheAutomaticSearchStopsOnARefusalAndRightAfterItsSkip)
{
    OpenMaps();
    const int asked = Asked(kMapAction), coins = PlayerWallet::Instance().MagicCoin;
    const int64_t golden = Kit::Owned(TreasureMaps::kGoldenCoin);
    Refuse(kMapAction);
    Tap("BT_Auto");
    Wait(3);
    // One request only: the automatic search must not try again after a refusal.
    EXPECT_EQ(Asked(kMapAction), asked + 1);
    EXPECT_FALSE(Shows("FR_AutoMask"));

    AnswerAgain();
    Tap("BT_Auto");
    // Stops the search right after its skip, before a step is paid for. The coins are therefore
    // compared with those from before the refusal.
    TapAt({ 0, 200 });
    Wait(3);
    EXPECT_EQ(PlayerEvents::Instance().MagicStoneMapIndex, TreasureMaps::kSkipGoal);
    EXPECT_EQ(Kit::Owned(TreasureMaps::kGoldenCoin), golden) << "the first grade skips once for nothing";
    EXPECT_EQ(PlayerWallet::Instance().MagicCoin, coins);
}

TEST_F(MagicStoneJourney, OneTapAnywhereStopsTheAutomaticSearch)
{
    OpenMaps();
    // Without golden coins there is no skip to pay for, and the search starts with ordinary steps.
    Spend(TreasureMaps::kGoldenCoin, Kit::Owned(TreasureMaps::kGoldenCoin));
    Tap("BT_Auto");
    TapAt(Sight::Middle(At("Finds/0")));
    EXPECT_FALSE(Shows("FR_AutoMask")) << "on what was found";
    CloseRewards();

    // Unanswered, the search stays under way, so the tap has to stop it without help from a reply.
    Ignore(kMapAction);
    Tap("BT_Auto");
    TapAt({ 0, -100 });
    EXPECT_FALSE(Shows("FR_AutoMask")) << "while a search is under way";
    // Counted after the stop; once answers come again, a search that is still running would raise
    // it.
    const int asked = Asked(kMapAction);
    AnswerAgain();
    Wait(3);
    EXPECT_EQ(Asked(kMapAction), asked);
}

TEST_F(MagicStoneJourney, StonesAreTappedAndDraggedIntoPlans)
{
    StartAsVeteran();
    Open(UIID_Prop);
    Refuse(2180);
    Drag("Stones/4", "FR_UseStone/2");
    EXPECT_EQ(Slots(), (Ints { 0, 0, 0, 0, 0 }));
    AnswerAgain();
    Drag("Stones/4", "FR_UseStone/2");
    Tap("Stones/3");
    Shot("stone-slots");
    // A tapped stone waits for the slot tapped next. Dragging one slot onto another, as below,
    // swaps the two.
    Tap("FR_UseStone/1");
    EXPECT_EQ(Slots(), (Ints { 3, 4, 0, 0, 0 }));
    Drag("FR_UseStone/1", "FR_UseStone/2");
    EXPECT_EQ(Slots(), (Ints { 4, 3, 0, 0, 0 }));
    Tap("FR_UseStone/1");
    Tap("BT_Equip");
    Tap("BT_Plan_2");
    const int saved = Asked(2180);
    GoHome();
    EXPECT_EQ(Asked(2180), saved + 1) << "also when nothing has changed";
    Restart();
    EXPECT_EQ(PlayerBag::Instance().myPropData->curMapID, 2);
    // Plan 2 is now in use, so the first plan is read by its index. Its first slot was emptied by
    // the button and the second kept stone 3.
    EXPECT_EQ(PlayerBag::Instance().myPropData->Map.at(0), (Ints { 0, 3, 0, 0, 0 }));
}

TEST_F(MagicStoneJourney, AStoneIsComposedRaisedSlottedAndMetInADuel)
{
    StartAsVeteran();
    Open(UIID_Prop);
    const int power = PlayerPower::Instance().GetPlayerPower();
    Tap("Stones/5");
    Tap("BT_Info");
    Shot("stone-missing");
    Refuse(2181);
    Tap("FR_UnitInformationLocked/BT_Button");
    EXPECT_FALSE(Shows("FR_MagicStoneTween"));
    AnswerAgain();
    Tap("FR_UnitInformationLocked/BT_Button");
    Wait(1);
    Shot("stone-composed");
    Tap("FR_MagicStoneTween/SP_BgMask");
    EXPECT_EQ(MagicStone::Of(kIceStone)->stars, 1) << "fights know no fewer";
    const int composed = MagicStone::Of(kIceStone)->GetMagicStonePower();
    // More taps than the star allows; the level must stop at 3 and not run past it.
    for (int tap = 0; tap < 4; ++tap) {
        Tap("BT_Button"); // the fourth level needs another star
    }
    EXPECT_EQ(MagicStone::Of(kIceStone)->level, 3);
    const int levelled = MagicStone::Of(kIceStone)->GetMagicStonePower();
    EXPECT_GT(levelled, composed);
    // Pieces for one more star, given only now so that the level is first held back by the star.
    OnServer([](Player& him) { Rewards::Give(him, { { MagicStone::Of(kIceStone)->PieceItem(), 10 } }); });
    Settle();
    Tap("BT_UpStar");
    Wait(1);
    Tap("FR_MagicStoneTween/SP_BgMask");
    EXPECT_EQ(MagicStone::Of(kIceStone)->stars, 2);
    EXPECT_GT(MagicStone::Of(kIceStone)->GetMagicStonePower(), levelled);
    EXPECT_GT(PlayerPower::Instance().GetPlayerPower(), power);
    Wait(5);
    Shot("stone-details");
    Tap("BT_UpStar"); // the pieces are used up
    Tap("BT_Okay");
    Tap("UI_How/BT_Close");
    EXPECT_FALSE(Shows("FR_Details"));
    // The details had to close first, as the stone is now placed for the duel.
    Tap("Stones/5");
    Tap("FR_UseStone/1");
    GoHome();

    Search();
    AwaitTurn();
    GameManager& field = *GameManager::Instance();
    field.isTuoGuan = true;
    WaitUntil(
        "the stone's prop",
        [&] {
            // Only the list during the player's own turn counts, and it must hold a prop with the
            // stone's number.
            return field.IsLocalTurn()
                && std::ranges::count(field.Props()._propIDList, kIceStone, &PropInfo::propId) > 0;
        },
        120);
}
