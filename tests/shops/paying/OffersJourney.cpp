/*
 * Plays offers through as a player would, tapping in the client and then reading both the labels
 * on screen and the singletons that hold his state. A purchase comes in two ways: through the
 * payment sheet with BT_Pay, or through OnServer and Payments::Deliver, which credits a product
 * with no screen involved. Balances are read just before a purchase, so that the checks speak of
 * differences. Restart separates what the server has kept from what the client merely remembered,
 * and the tests move the clock to reach a new day or the end of an offer.
 */
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"
#include "features/events/EventData.h"
#include "features/shops/PopGiftManager.h"
#include "net/services/UserBuffService.h"
#include "screens/home/UI_MainAd.h"
#include "screens/tips/UI_Tips.h"
#include "standin/shops/offers/PopGifts.h"
#include "standin/shops/paying/Payments.h"
#include "tests/journey/Journey.h"
#include "tests/journey/tour/TourHint.h"
#include "ui/kit/Price.h"
#include "util/Time.h"

namespace {

// Pays for product 1 before the screen is opened, then collects the first award if its button is
// still there. Without that condition the tap would depend on the award not having been taken
// earlier.
const TourHint kDayStepHint(UIID_EventFirstPayAddUp, { .open = [](Journey& journey) {
    journey.OnServer([](Player& him) { Payments::Deliver(him, 1); });
    journey.GoHome();
    journey.Open(UIID_EventPurchase);
    if (journey.Shows("FirstUI/BT_Get")) { // not yet taken
        journey.Tap("FirstUI/BT_Get");
    }
    journey.GoHome();
    journey.Open(UIID_EventFirstPayAddUp);
} });

}

class OffersJourney : public Journey {
protected:
    // Leaves the present screen before opening, so that what follows reads a page opened after the
    // latest change of state. The second of waiting lets it settle.
    void Revisit(EUIResID screen)
    {
        GoHome();
        Open(screen);
        Wait(1);
    }
};

TEST_F(OffersJourney, MedalsRaiseTheLevelAndItsGiftIsBoughtOnce)
{
    StartAsVeteran();
    Revisit(UIID_VipNew);
    Tap("BT_Purchase");
    EXPECT_TRUE(Says("到了执照1级才能买"));
    Tap("Fr_OkayCancel/BT_Cancel");
    Tap("BT_UpGrade");
    Tap("BT_Minus");
    Shot("vip-medals");
    Tap("BT_Use");
    EXPECT_EQ(PlayerVip::Instance().VIPExpNew, 1990);
    // The level-up display runs after the medals are used. It needs its time before the box can be
    // closed and the purchase button below be reached.
    Wait(2.5f);
    Shot("vip-level-up");
    Wait(2);
    Tap("FR_Use/BT_Cancel");

    const int diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("BT_Purchase");
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - 60);
    Restart();
    Revisit(UIID_VipNew);
    EXPECT_EQ(Read("FR_TopInfo/LB_Level"), "执照4级");
    Tap("BT_Left");
    Shot("vip");
    Tap("￥30");
    Tap("BT_Pay");
    // One gift cost 60 diamonds before the restart, the other was paid for after it. Finding both
    // ids shows that the later purchase was added to the kept one.
    EXPECT_EQ(PlayerVip::Instance().VIPExclusiveGift, "101,103");
}

TEST_F(OffersJourney, APopUpOfferGoesWhenItIsBoughtOrOver)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        for (const int row : { 4, 3, 2 }) {
            OfferPopGift(him, row);
        }
    });
    Wait(1);
    PopGiftManager& gifts = PopGiftManager::Instance();
    gifts.Pop();
    Tap("它想来你家");
    Tap("FR_Switch/68元");
    Shot("pop-offer");
    const int64_t tickets = Kit::Owned(81131);
    Tap("BT_GoTo");
    Tap("BT_Pay");
    EXPECT_EQ(Kit::Owned(81131), tickets + 8);
    // Three were offered and one is bought, which leaves two.
    EXPECT_EQ(gifts.GetFrontFifthItems().size(), 2u);
    Wait(1);
    Shot("pop-offer-bought");
    EXPECT_TRUE(CanTap("UI_Get/SP_BgMask"));

    // 3 * 3600 + 60 is 10860 seconds, a minute beyond three hours, after which the two unbought
    // offers have run out as well.
    MoveClock(TimeSpan::FromSeconds(3 * 3600 + 60));
    Wait(1);
    EXPECT_FALSE(Shows("LB_Tip"));
}

TEST_F(OffersJourney, AnOfferOnShowStaysWhenAnotherTakesItsPlaceAtTheFront)
{
    StartAsVeteran();
    PopGiftManager& gifts = PopGiftManager::Instance();
    const DateTime now = Util::GetCurrentDateTime();
    gifts.Enqueue({ { .KeyID = 1, .TableID = 1, .UnlockTime = now, .Poped = true } });
    gifts.Pop();
    const std::string worth = Read("UI_EventPurchasePopup/Num");
    // An unlock time 60 seconds earlier puts this gift ahead of the one on show. Both use the same
    // table row, but this one is Multiple, so a changed number would betray that the open popup
    // had switched.
    gifts.Enqueue({ { .KeyID = 2, .TableID = 1, .UnlockTime = now.AddSeconds(-60), .Poped = true, .Multiple = true } });
    // Asserted, since the comparison below would prove nothing if the order had stayed as it was.
    ASSERT_EQ(gifts.GetFrontFifthItems().front()->KeyID, 2);
    Wait(1);
    EXPECT_EQ(Read("UI_EventPurchasePopup/Num"), worth);
}

TEST_F(OffersJourney, OnePaymentCountsForEveryTarget)
{
    StartAsVeteran();
    OnServer([](Player& him) { Payments::Deliver(him, 3); });
    Revisit(UIID_EventPurchase);
    Tap("FirstUI/BT_Get");
    EXPECT_TRUE(EventData::Instance().IsFirstAllGet());
    Revisit(UIID_EventFirstPayAddUp);
    const int64_t gold = Kit::Owned(Kit::kGold);
    Tap("BT_Get");
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + 30000) << "as the screen promises";
    Revisit(UIID_EventPurchaseDailyFirst);
    Tap("BT_Get");
    Revisit(UIID_EventAddUp);
    EXPECT_EQ(Read("FR_Pogress"), "30/98");
    Tap("￥30");
    Tap("BT_Get");

    Restart();
    EXPECT_EQ(PlayerPurchases::Instance().LeiJiChongZhiAwardGainList, std::vector { 2 });
    EXPECT_TRUE(EventData::Instance().BDailyFirstGeted());
    // A full day passes the daily reset once, at whatever hour it comes. The step of the payment
    // total moves on to 2, while the daily award can't be claimed, as nothing was paid on the new
    // day.
    MoveClock(TimeSpan::FromSeconds(86400));
    Wait(1);
    EXPECT_EQ(PlayerPurchases::Instance().firstPurchaseAddUpTodayId, 2);
    EXPECT_FALSE(EventData::Instance().BDailyFirstCan());
}

TEST_F(OffersJourney, AGroupGiftsChoiceWaitsOverARestart)
{
    StartAsVeteran();
    Revisit(UIID_GroupGift);
    Tap("BT_Last");
    Tap("￥68");
    Tap("BT_Pay");
    Restart();
    // Counted after the restart and before the choice, so that the 50 stones can come from nothing
    // but the choice.
    const int64_t stones = Kit::Owned(81118);
    Revisit(UIID_GroupGift);
    Tap("FR_GroupSelect/FR_Item_Prefab[3]");
    Shot("group-choice");
    Tap("就要它了");
    EXPECT_EQ(Kit::Owned(81118), stones + 50);
    EXPECT_EQ(PlayerShops::Instance().groupGiftList.size(), 2u);
}

TEST_F(OffersJourney, AGiftPackPopsUpOnceADay)
{
    StartAsVeteran({ .clock = "2027-01-09 10:00" });
    UI_Tips::Instance()->ShowGiftPack(0);
    Wait(1);
    Shot("gift-pack");
    const int diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("12￥");
    // The pack has been shown but not bought, and that is enough to keep it from showing again on
    // the same day, even after a restart.
    Tap("支付/BT_Cancel");
    Restart();
    UI_Tips::Instance()->ShowGiftPack(0);
    EXPECT_FALSE(Shows("BT_Ignore"));

    SetClock("2027-01-10 10:00");
    Restart();
    UI_Tips::Instance()->ShowGiftPack(0);
    Tap("12￥");
    Tap("BT_Pay");
    // Compared with the balance from before the cancelled payment, so this also tells that
    // cancelling credited nothing.
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds + 120);
    EXPECT_TRUE(PlayerShops::Instance().giftPackList.empty());
}

TEST_F(OffersJourney, BuffsTellWhatWasGained)
{
    StartAsVeteran();
    EXPECT_FALSE(UserBuffService::GainBuff(81112, 1));
    // Two of an item are gained each time, hence 14 for 7 apiece. The order matters for 170001:
    // the first gain gives the ticket, and the second finds it there and extends it by 2 * 7 days.
    for (const auto& [item, words] :
        { std::pair(200001, "得到14次排位保护"), { 170001, "得到一张票" }, { 170001, "延长了14天" } }) {
        UserBuffService::GainBuff(item, 2);
        // The init capture gives the lambda a variable of its own, as structured bindings can't be
        // captured directly before C++20.
        WaitUntil(words, [&, expected = words] { return Says(expected); });
    }
    Wait(3);
    Shot("home-buffs");
    Tap("BT_SeedPack");
    Settle();
    EXPECT_FALSE(Shows("BT_SeedPack"));
    Tap("BT_Ability");
    EXPECT_TRUE(Says("排位保护还有14次"));
}

TEST_F(OffersJourney, AnAdvertsDrawEndsWithItsAwardAndAPause)
{
    StartAsVeteran();
    Revisit(UIID_MainAd);
    At("UI_MainAd").Get<UI_MainAd>()->PlayAnimation();
    // The draw is still running, so the tap must not close the page.
    Tap("UI_MainAd/BT_Close");
    EXPECT_EQ(Top(), UIID_MainAd);
    WaitUntil("the award", [&] { return Asked(2772) == 1; });
    for (const auto& [watched, wait] : { std::pair(4, 10), { 5, 21600 }, { 10, -1 } }) {
        // Stamped with the present moment, so that the whole pause is still ahead. Four adverts
        // give 10, the fifth raises it to 21600, and ten give -1.
        PlayerDaily::Instance().MainUIWatchAdsTimeList.assign(static_cast<size_t>(watched), Util::GetCurrentDateTime());
        EXPECT_EQ(UI_MainAd::GetCD(), wait);
    }

    Settle();
    // Emptied so that the values assigned above can't cause a pause. What GetCD returns at the end
    // then depends on the refused draw alone.
    PlayerDaily::Instance().MainUIWatchAdsTimeList.clear();
    Refuse(2772);
    At("UI_MainAd").Get<UI_MainAd>()->PlayAnimation();
    WaitUntil("the refusal", [&] { return Asked(2772) == 2; });
    Settle();
    EXPECT_EQ(UI_MainAd::GetCD(), 0) << "without an award there is no pause";
}

TEST_F(OffersJourney, TheLaterFirstAwardsComeByLetterOnceTheirPageIsGone)
{
    StartAsVeteran();
    OnServer([](Player& him) { Payments::Deliver(him, 1); });
    Revisit(UIID_EventPurchase);
    Tap("FirstUI/BT_Get");
    // Counted after the first award was taken by hand, so the difference holds just the letter for
    // the awards that the second payment earns.
    const size_t letters = PlayerSocial::Instance().GetMails(false).size();
    OnServer([](Player& him) { Payments::Deliver(him, 8); });
    EXPECT_EQ(PlayerSocial::Instance().GetMails(false).size(), letters + 1) << "one for both";
}
