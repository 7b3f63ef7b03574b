#include "tests/events/hub/HubJourney.h"

TEST_F(HubJourney, OffersWithAScreenOfTheirOwnHaveTheirTab)
{
    StartAsVeteran({ .clock = "2027-05-12 10:00" }); // far from any great festival
    constexpr std::pair<const char*, EUIResID> kDoors[] = { { "节日商店", UIID_FestivalShop },
        { "团购礼包", UIID_GroupGift }, { "三卡同享", UIID_ThreeCard }, { "充值商店", UIID_Recharge } };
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
