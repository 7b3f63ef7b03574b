/*
 * Buys with diamonds and checks when the FR_Spend question comes up first. Each test starts with a
 * discount bought through BuyDiscountOf, since that question carries the tick that silences later
 * ones. The tests then look at how long the tick holds and at the purchases that ask in spite of
 * it.
 */
#include "core/player/PlayerWallet.h"
#include "net/requests/CoopRequests.h"
#include "screens/tips/UI_Tips.h"
#include "tests/events/hub/HubJourney.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"

class SpendingJourney : public HubJourney {
protected:
    void BuyDiscountOf(int day)
    {
        Visit("每日折扣");
        // Days count from 1, the entries of the list from 0.
        Tap(Format("FR_DayList/{0}", day - 1));
        Tap("FR_Goods/BT_Okay");
    }
};

TEST_F(SpendingJourney, DiamondsGoAfterAQuestionUntilThePlayerTicksThatHeNeedntBeAskedToday)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" }); // on the fifth day of the discounts
    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    BuyDiscountOf(1);
    Shot("spend-question");
    Tap("FR_Spend(Clone)/BT_Cancel");
    Wait(1);
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds);

    for (const int day : { 1, 2 }) { // a yes without the tick counts once
        BuyDiscountOf(day);
        if (day == 2) {
            Tap("FR_Spend(Clone)/BT_Tick");
        }
        Tap("FR_Spend(Clone)/BT_Okay");
        Collect();
    }
    // Nothing answers a question here or after the restart, so both purchases must go through on
    // the tick alone.
    BuyDiscountOf(3);
    Collect();
    Restart();
    BuyDiscountOf(4);
    Collect();

    // By the next morning the tick has run out.
    SetClock("2027-01-05 05:01");
    BuyDiscountOf(5);
    WaitFor("FR_Spend(Clone)");
}

TEST_F(SpendingJourney, APriceThatOnlyTheQuestionTellsIsAlwaysAskedFor)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    BuyDiscountOf(1);
    Tap("FR_Spend(Clone)/BT_Tick");
    Tap("FR_Spend(Clone)/BT_Okay");
    Collect();
    GoHome();
    Open(PackView);
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    Tap("BT_AddGrid");
    // The tick is set, yet the tap alone must not take any diamonds.
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds);
    Shot("spend-unseen");
    EXPECT_FALSE(Shows("BT_Tick"));
    Tap("FR_Spend(Clone)/BT_Okay");
    EXPECT_LT(Kit::Owned(Kit::kDiamonds), diamonds);
}

TEST_F(SpendingJourney, SeveralThingsThatTakeMuchAreAskedAboutWhateverHeHasTicked)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    BuyDiscountOf(1);
    Tap("FR_Spend(Clone)/BT_Tick");
    Tap("FR_Spend(Clone)/BT_Okay");
    Collect();
    const auto openTickets = [] {
        const BuyItemInfo tickets { .itemId = 81141,
            .itemCount = 1,
            .onePrice = 20,
            .coins = Kit::Owned(Kit::kDiamonds),
            .coinsItemId = Kit::kDiamonds };
        UI_Tips::Instance()->ShowItemBuyParent(tickets, [](int count) { NetManager::RequestBuy2VESweepTicket(count); });
    };
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    openTickets();
    Tap("FR_ItemBuyDeal(Clone)/BT_Max");
    Tap("FR_ItemBuyDeal(Clone)/BT_Okay");
    Wait(1);
    Shot("spend-much");
    // A question that comes in spite of the tick must not offer it again.
    EXPECT_FALSE(Shows("BT_Tick"));
    Tap("FR_Spend(Clone)/BT_Cancel");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds);

    Tap("FR_ItemBuyDeal(Clone)/BT_-10"); // it is still there
    // Starting from one, BT_Add makes two tickets for 2 * 20 = 40 diamonds. They go through
    // without a question, while the largest number raised one.
    openTickets();
    Tap("FR_ItemBuyDeal(Clone)/BT_Add");
    Tap("FR_ItemBuyDeal(Clone)/BT_Okay");
    Collect(); // two aren't worth a question
}
