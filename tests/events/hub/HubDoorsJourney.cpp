/*
 * Walks through the tabs of the event hub that lead to offers, and checks where each leads, when
 * its red dot shows and when the tab comes or goes. Visit brings up a tab by its caption, and
 * Collect clears the rewards after a purchase. Time is moved with PassDays, since several tabs
 * depend on the day.
 */
#include "engine/object/Node.h"
#include "standin/Rewards.h"
#include "tests/events/hub/HubJourney.h"
#include "tests/journey/WhyLit.h"

TEST_F(HubJourney, OffersWithAScreenOfTheirOwnHaveTheirTab)
{
    StartAsVeteran({ .clock = "2027-05-12 10:00" }); // far from any great festival
    // Pairs a tab's caption with the screen that must be on top once it is tapped.
    constexpr std::pair<const char*, EUIResID> kDoors[]
        = { { "节日商店", UIID_FestivalShop }, { "团购礼包", UIID_GroupGift }, { "三卡同享", UIID_ThreeCard },
              { "一元礼包", UIID_OneYuanPay }, { "充值商店", UIID_Recharge } };
    EXPECT_FALSE(Text::Contains(WhyLit("BT_Event"), "never seen")) << "at home a shop to look at is no news";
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

    // The hub is left and opened again, so the dot is judged on a fresh opening after the visits
    // above.
    GoHome();
    Open(UIID_Event);
    Wait(1);
    EXPECT_FALSE(Shows("FR_Event_GroupGift/red_notice_obj")) << "he has seen them";
    Shot("hub-doors");
    PassDays(8);
    Wait(2);
    EXPECT_FALSE(Shows("FR_Event_GroupGift")) << "they have ended";
}

TEST_F(HubJourney, MoreDiamondsAreFoundFromEachOfItsPages)
{
    StartAsVeteran();
    for (const char* tab : { "精选礼包", "每日签到" }) {
        Visit(tab);
        // Checked on the second page too: what was opened on the first must not stay open when the
        // tab changes.
        EXPECT_FALSE(Shows("FR_Diamond"));
        Tap("6SP_Diamond/BT_how");
        Wait(0.5f);
        EXPECT_TRUE(Shows("FR_Diamond")) << tab;
    }
    Shot("hub-diamonds");
}

TEST_F(HubJourney, ABeginnerFindsAFewTabsAndOthersComeWithTheLevels)
{
    const auto tabs = [this] {
        Open(UIID_Event);
        Wait(1);
        std::vector<std::string> names;
        for (size_t i = 0; i < At("FR_Events/grid").ChildCount(); ++i) {
            // The grid also holds tabs that are switched off; only active ones count as found.
            if (const Node& tab = *At("FR_Events/grid").Child(i); tab.Active()) {
                names.push_back(tab.Name());
            }
        }
        return names;
    };
    StartAsNewcomer();
    const std::vector<std::string> first = tabs();
    EXPECT_LE(first.size(), 10u) << Text::Join(first, " ");
    Shot("hub-beginner");
    GoHome();
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, 4000 } }); });
    Wait(1);
    // So much experience can lift him several levels, and each window has to be closed before the
    // hub can be used.
    while (Shows("LevelUp/BT_OK")) {
        Tap("LevelUp/BT_OK");
    }
    const std::vector<std::string> later = tabs();
    // Compared with the beginner's own count and not with a fixed number: with 8 tabs at first
    // there must be 13 or more now.
    EXPECT_GE(later.size(), first.size() + 5) << Text::Join(later, " ");
    for (const char* tab : { "刮刮乐", "五子连珠", "每日折扣", "丰收季" }) { // of which the login has told nothing
        Visit(tab);
        Wait(1);
        Shot(Format("hub-new-{0}", tab));
    }
    EXPECT_TRUE(CanTap("每日登录/BT_Get")) << "today counts";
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
    // The tab goes away with the day's purchase and must return on the next day.
    EXPECT_FALSE(Shows("FR_Event_OneYuan"));
    PassDays(1);
    Open(UIID_Event);
    WaitFor("FR_Event_OneYuan");
}

TEST_F(HubJourney, WhoHoldsNoCardFindsBothOffersAmongTheThree)
{
    StartAsVeteran();
    // An ASSERT, because the rest means nothing for a player who already has days left on a card.
    ASSERT_EQ(Me().GetRestVIPDays(), 0);
    for (const auto& [row, offer] :
        { std::pair { "FR_Item_1", UIID_EventMounth_1 }, { "FR_Item_2", UIID_EventMounth_2 } }) {
        // The offer opened in the first round is on top, so the tab is visited again for the
        // second row.
        Visit("三卡同享");
        Tap(Format("{0}/SP_Card", std::string(row)));
        Wait(0.5f);
        EXPECT_EQ(Top(), offer);
        Shot(Format("card-offer-{0}", static_cast<int>(offer)));
    }
}
