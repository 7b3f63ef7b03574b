#include "core/player/PlayerWallet.h"
#include "tests/events/hub/HubJourney.h"

class SpendingJourney : public HubJourney { };

TEST_F(SpendingJourney, DiamondsGoAfterAQuestionUntilThePlayerTicksThatHeNeedntBeAskedToday)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" }); // on the fifth day of the discounts
    const auto buyDiscountOf = [this](int day) {
        Visit("每日折扣");
        Tap(Format("FR_DayList/{0}", day - 1));
        Tap("FR_Goods/BT_Okay");
    };
    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    buyDiscountOf(1);
    Shot("spend-question");
    Tap("FR_Spend(Clone)/BT_Cancel");
    Wait(1);
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds);

    for (const int day : { 1, 2 }) { // a yes without the tick counts once
        buyDiscountOf(day);
        if (day == 2) {
            Tap("FR_Spend(Clone)/BT_Tick");
        }
        Tap("FR_Spend(Clone)/BT_Okay");
        Collect();
    }
    buyDiscountOf(3);
    Collect();
    Restart();
    buyDiscountOf(4);
    Collect();

    SetClock("2027-01-05 05:01");
    buyDiscountOf(5);
    WaitFor("FR_Spend(Clone)");
}
