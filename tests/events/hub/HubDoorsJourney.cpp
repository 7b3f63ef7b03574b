#include "tests/events/hub/HubJourney.h"
#include "tests/journey/WhyLit.h"

TEST_F(HubJourney, OffersWithAScreenOfTheirOwnHaveTheirTab)
{
    StartAsVeteran({ .clock = "2027-05-12 10:00" }); // far from any great festival
    constexpr std::pair<const char*, EUIResID> kDoors[]
        = { { "节日商店", UIID_FestivalShop }, { "团购礼包", UIID_GroupGift }, { "三卡同享", UIID_ThreeCard },
              { "一元礼包", UIID_OneYuanPay }, { "充值商店", UIID_Recharge } };
    EXPECT_FALSE(Text::Contains(WhyLit("BT_Event"), "never seen")) << "at home a shop to look at is no news";
    Me().GroupGiftToSelectID = 1;
    EXPECT_TRUE(Text::Contains(WhyLit("BT_Event"), "a group gift to choose"));
    Me().GroupGiftToSelectID = 0;
    Open(UIID_Event);
    Wait(1);
    EXPECT_TRUE(Shows("FR_Event_GroupGift/red_notice_obj"));
    for (const auto& [tab, screen] : kDoors) {
        Visit(tab);
        Wait(0.5f);
        EXPECT_EQ(Top(), screen) << tab;
        Shot(Format("hub-door-{0}", static_cast<int>(screen)));
    }
    const int diamonds = Me().RmbDiamond;
    Tap("强化石一袋/Buy"); // which nobody else sells
    Collect();
    EXPECT_LT(Me().RmbDiamond, diamonds);

    GoHome();
    Open(UIID_Event);
    Wait(1);
    EXPECT_FALSE(Shows("FR_Event_GroupGift/red_notice_obj")) << "he has seen them";
    Shot("hub-doors");
    PassDays(8);
    Wait(2);
    EXPECT_FALSE(Shows("FR_Event_GroupGift")) << "they have ended";
}

TEST_F(HubJourney, TheOneYuanPackIsSoldOnceADay)
{
    StartAsVeteran();
    Visit("一元礼包");
    const int diamonds = Me().RmbDiamond;
    Pay("UI_1RMB/BT_Buy");
    Collect();
    EXPECT_EQ(Me().RmbDiamond, diamonds + 30);
    Open(UIID_Event);
    Wait(2);
    EXPECT_FALSE(Shows("FR_Event_OneYuan"));
    PassDays(1);
    Open(UIID_Event);
    WaitFor("FR_Event_OneYuan");
}

TEST_F(HubJourney, WhoHoldsNoCardFindsBothOffersAmongTheThreeAndTheGiftForAllShowsAtHome)
{
    StartAsVeteran();
    ASSERT_EQ(Me().GetRestVIPDays(), 0);
    for (const auto& [row, offer] :
        { std::pair { "FR_Item_1", UIID_EventMounth_1 }, { "FR_Item_2", UIID_EventMounth_2 } }) {
        Visit("三卡同享");
        Tap(Format("{0}/SP_Card", std::string(row)));
        Wait(0.5f);
        EXPECT_EQ(Top(), offer);
        Shot(Format("card-offer-{0}", static_cast<int>(offer)));
    }
    EXPECT_FALSE(Text::Contains(WhyLit("BT_Event"), "three cards"));
    Me().VipRest = { 30, 30 };
    Me().RestAutoChestDays = 1001;
    EXPECT_TRUE(Text::Contains(WhyLit("BT_Event"), "three cards"));
}
