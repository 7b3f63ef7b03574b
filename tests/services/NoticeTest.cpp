/*
 * Checks which red dots are lit and why, by changing the player's data and letting the notice
 * manager look again. Some tests register a button of their own for one kind of notice, others
 * read the buttons of the home screen and compare them with the reasons the notice table gives.
 * The last one moves the server clock to see when the flags of a day run out.
 */
#include "core/player/GoodData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Label.h"
#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTable.h"
#include "settings/EventSettings.h"
#include "tests/journey/Journey.h"
#include "tests/journey/WhyLit.h"
#include "util/Time.h"

class NoticeJourney : public Journey {
protected:
    static Node& Button(NoticeType type)
    {
        Node& button = Node::Make("button");
        NoticeManager::Instance().RegisterTransform(button, type);
        return button;
    }
    bool LitAfterPass(const Node& button)
    {
        NoticeManager::Instance().RefreshNotice();
        Wait(0.5f);
        // The dot is looked up after the pass because the button may not have one before; a
        // missing dot counts as unlit.
        const Maybe<Node> dot = button.Find("red_notice_obj");
        return dot && dot->Active();
    }
};

TEST_F(NoticeJourney, TheMailsDotComesCountsAndGoes)
{
    StartAsVeteran();
    const Node& button = Button(NoticeType::mail);
    auto& mails = PlayerSocial::Instance().server_mails;
    mails.clear();
    EXPECT_FALSE(LitAfterPass(button));
    for (const char* count : { "1", "2" }) {
        mails.push_back(MakePtr<PlayerSocial::MailData>());
        EXPECT_TRUE(LitAfterPass(button));
        EXPECT_EQ(button.GetBelow<Label>()->Text(), count);
    }
    EXPECT_TRUE(Shows("BT_Mail/red_notice_obj"));
    Shot("home-red-dots");

    // Both mails are still unread here, so only this setting can darken the dot.
    Preferences::SetInt("NEWBEE_IS_DONE", 0);
    EXPECT_FALSE(LitAfterPass(button));
    Preferences::SetInt("NEWBEE_IS_DONE", 1);
    mails[0]->mailReaded = mails[1]->mailReaded = true;
    EXPECT_FALSE(LitAfterPass(button));
    EXPECT_FALSE(Shows("BT_Mail/red_notice_obj"));
}

TEST_F(NoticeJourney, EachDotAtHomeTellsWhatLightsIt)
{
    StartAsVeteran();
    NoticeManager::Instance().RefreshNotice();
    Wait(0.5f);
    int seen = 0;
    for (const NoticeRow& row : NoticeTable::Rows()) {
        const std::string button = Format("UI_Main/{0}", std::string(row.button));
        if (!row.button.empty() && Shows(button)) {
            ++seen;
            EXPECT_EQ(Shows(button + "/red_notice_obj"), !row.WhyLit().empty()) << button << WhyLit(row.button);
        }
    }
    // Without this the test would pass even if no button had been visible.
    EXPECT_GT(seen, 10);

    PlayerBag::Instance().goodList.clear();
    // Emptying the bag alone isn't relied on: this list goes too before the bag must have no
    // reason left.
    PlayerDaily::Instance().ShowCostRedPoint.clear();
    EXPECT_EQ(WhyLit("BT_Bag"), "");
    constexpr int kGem = 301005;
    for (const int count : { 1, 2 }) {
        auto gems = MakePtr<GoodData>();
        gems->itemId = kGem;
        gems->count = count;
        PlayerBag::Instance().goodList = { gems };
        // One gem gives no reason, two of the same kind do.
        EXPECT_EQ(WhyLit("BT_Bag").starts_with("gems to compound: item 301005 ("), count == 2) << WhyLit("BT_Bag");
    }
}

TEST_F(NoticeJourney, ScratchesCountWithinTheirCycleAndTheNightBelongsToYesterday)
{
    StartAsVeteran({ .clock = "2027-01-05 02:00" });
    const Node& card = Button(NoticeType::ScratchCard);
    EventData& events = EventData::Instance();
    events.ScratchCardGetCount = 3;
    // The step from 19 to 20 lights the dot. At 24, with 1 taken, it is out; at 30 it is lit again
    // although 1 and 3 are taken.
    for (const auto& [total, taken, lit] :
        { std::tuple { 19, "", false }, { 20, "", true }, { 24, "1", false }, { 30, "1,3", true } }) {
        events.ScratchCardTotalCount = total;
        events.ScratchCardAwardStr = taken;
        EXPECT_EQ(LitAfterPass(card), lit) << total;
    }

    const Node& stamina = Button(NoticeType::DailyVit);
    // Hours past 24 belong to the night after, so 02:00 counts as hour 26 of the day before: the
    // first window is over, the second is open and the third starts an hour later.
    GameDefines::vitGiftEventOpenTimeArr = { { 12, 14 }, { 26, 28 }, { 27, 29 } };
    // The list is shorter than the windows; the open second one has no entry and counts as not
    // taken.
    PlayerHome::Instance().EveryDayVitGiftState = { 1 };
    EXPECT_TRUE(LitAfterPass(stamina));
    PlayerHome::Instance().EveryDayVitGiftState = { 0, 1, 0 }; // the first one is late
    EXPECT_TRUE(LitAfterPass(stamina));
    // Only the third gift is left, and its window is still closed.
    PlayerHome::Instance().EveryDayVitGiftState = { 1, 1, 0 };
    EXPECT_FALSE(LitAfterPass(stamina));
}

TEST_F(NoticeJourney, DayFlagsFollowTheGameDayAndTheAccount)
{
    StartAsVeteran({ .clock = "2027-01-05 04:30" });
    MainFastShowManager& flags = MainFastShowManager::Instance();
    flags.SetCurrentDayIn(MainFastType::Melee);
    EXPECT_FALSE(flags.GetFirst648());
    flags.SetFirst648();
    flags.SetTodayFirstEnterTime(); // a second login
    EXPECT_FALSE(flags.IsTodayCompeFirstEnterFlag());
    EXPECT_TRUE(flags.GetCurrentDayIn(MainFastType::Melee));
    // Another account on the same device must not see this one's flags.
    ++PlayerProfile::Instance().ID;
    EXPECT_FALSE(flags.GetCurrentDayIn(MainFastType::Melee));
    --PlayerProfile::Instance().ID;

    // From 04:30 this leads to 05:01, into a new game day. The entry and melee flags start afresh
    // there, while the 648 flag holds on and is gone only after the further 24 hours below.
    Util::ServerToLocalTimeDelta += TimeSpan::FromSeconds(31 * 60).Ticks();
    flags.SetTodayFirstEnterTime();
    EXPECT_TRUE(flags.IsTodayCompeFirstEnterFlag());
    EXPECT_FALSE(flags.GetCurrentDayIn(MainFastType::Melee));
    EXPECT_TRUE(flags.GetFirst648());
    Util::ServerToLocalTimeDelta += TimeSpan::FromSeconds(24 * 3600).Ticks();
    EXPECT_FALSE(flags.GetFirst648());
}
