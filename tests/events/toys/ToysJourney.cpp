/*
 * Plays the smaller events through the real screens: a scratch card, a line of five, two passes, a
 * gathering, the first days' sign-in and a questionnaire. A test starts a player, taps widgets by
 * their path and then compares labels with the event singletons. The player's state on the server
 * is changed through OnServer, and Refuse or AnswerAgain decide how the server treats a request.
 * Restart shows what the server has kept, because the client has to load it again. The last test
 * needs no screen and checks the scratch card's arithmetic from a table of totals.
 */
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerWallet.h"
#include "features/events/EventTokenManager.h"
#include "features/events/toys/HeroGathering.h"
#include "features/events/toys/ScratchCard.h"
#include "screens/tips/UI_Tips.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/ServiceSettings.h"
#include "standin/Player.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/kit/Price.h"

class ToysJourney : public DuelJourney {
protected:
    static EventData& Events() { return EventData::Instance(); }
    void OpenTab(std::string_view tab)
    {
        Open(UIID_Event);
        Tap(tab);
    }
    // Taps beside the prizes until their display is gone. Five taps are the limit, so a display
    // that stays open makes a later check fail instead of hanging the test.
    void CloseRewards()
    {
        Wait(2);
        for (int taps = 0; taps < 5 && Shows("UI_Get"); ++taps) {
            TapAt({ 0, -330 });
            Wait(1);
        }
    }
};

TEST_F(ToysJourney, ATapScratchesACellOnceTheServerAgrees)
{
    StartAsVeteran();
    OpenTab("FR_Event_16_GuaGuaLe");
    Tap("BT_Reset");
    EXPECT_TRUE(Says("只有刮过卡之后才能重置"));
    // A refused request must leave the cell covered and the tickets at 20, so nothing may be taken
    // off before the reply.
    Refuse(2403);
    Tap("ItemList/6");
    Wait(1);
    EXPECT_TRUE(Shows("ItemList/6/SP_Pelko"));
    EXPECT_EQ(Read("HaveNumLabel"), "20");

    AnswerAgain();
    // The number of requests so far is remembered, since the refused tap has already been counted.
    const int asked = Asked(2403);
    DragBy("ItemList/6", { 40, 30 });
    EXPECT_EQ(Asked(2403), asked) << "a finger that begins to drag spends no ticket";
    Tap("ItemList/6");
    Wait(1);
    EXPECT_FALSE(Shows("ItemList/6/SP_Pelko"));
    Tap("ItemList/1");
    Wait(1);
    EXPECT_TRUE(Shows("ItemList/1/SP_Reward"));
    // The cell is open by now, so this tap must cost nothing: cells 6 and 1 have used two tickets,
    // and 20 goes to 18.
    Tap("ItemList/1");
    EXPECT_EQ(Read("HaveNumLabel"), "18");
    // A reset covers all 16 cells again but leaves the progress towards the gifts at 2.
    Tap("BT_Reset");
    EXPECT_EQ(Count("SP_Pelko"), 16);
    EXPECT_EQ(Read("Cumulative/NumLabel"), "2/15");
}

TEST_F(ToysJourney, AWholeCardEarnsThreeGiftsAndIsRenewed)
{
    StartAsVeteran();
    OpenTab("FR_Event_16_GuaGuaLe");
    Tap("BT_OneKeyGua");
    Wait(1);
    Shot("scratch-all");
    WaitUntil("all prizes", [&] { return Count("SP_Pelko") == 0; });
    Shot("scratch-open");
    EXPECT_GT(std::ranges::count(
                  Events().ScratchCardEventList, Animals::Item(Species::Koala), &EventData::ScratchCardEvent::itemId),
        0)
        << "the prize on the banner";
    // The card renews itself once its 16 cells are open, so the moment without covers above is
    // short and has to be caught first.
    WaitUntil("a new card", [&] { return Count("SP_Pelko") == 16; });
    // Sixteen cells are scratched, but the bar stops at 15 until the three gifts are taken. After
    // that the sixteenth counts for the next round, which gives 1/15 below.
    EXPECT_EQ(Read("Cumulative/NumLabel"), "15/15");
    for (const char* gift : { "GiftList/0", "GiftList/1", "GiftList/2" }) {
        Tap(gift);
        Wait(0.5f);
        Shot("scratch-gift");
        Tap("FR_GiftDetail/BT_Get");
        CloseRewards();
    }
    EXPECT_EQ(Read("Cumulative/NumLabel"), "1/15");

    Tap("BT_OneKeyGua"); // four tickets are left
    EXPECT_EQ(Events().ScratchCardEventList.size(), 4u);
    Tap("ItemList/16");
    EXPECT_TRUE(Says("刮卡道具不足"));
    // One ticket costs 20 diamonds, so Max offers diamonds / 20. Min and one Add make two tickets,
    // which cost 40.
    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("DownShow/BT_Add");
    Tap("Exchange/BT_Max");
    EXPECT_EQ(Read("ShowNum"), ToText(diamonds / 20)) << "all that his diamonds pay for";
    Tap("Exchange/BT_Min");
    Tap("Exchange/BT_Add");
    Shot("scratch-exchange");
    Tap("BT_Confirm");
    EXPECT_FALSE(Shows("Exchange"));
    EXPECT_EQ(Read("HaveNumLabel"), "2");
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - 40);
}

TEST_F(ToysJourney, AGiftThatCameByLetterWaitsNoLonger)
{
    StartAsVeteran({ .day = 63 }); // the card's last
    OpenTab("FR_Event_16_GuaGuaLe");
    Tap("BT_OneKeyGua");
    // Time for the whole card to open, so that the first gift waits before the clock moves on to
    // the next day.
    Wait(8);
    EXPECT_TRUE(ScratchCard::CanGetScratchCardGift(1));
    SetClock("2027-01-05 05:01");
    EXPECT_FALSE(ScratchCard::CanGetScratchCardGift(1));
}

TEST_F(ToysJourney, TwoArcadeWinsInARowEarnATicket)
{
    StartAsVeteran();
    // One arcade win is put on the server's books beforehand, so the single battle below is the
    // second in a row. The ticket it earns lifts the count from 20 to 21.
    OnServer([](Player& him) { him.Did(Deeds::kDuelWon, 1, static_cast<int>(GameType::Arcade)); });
    Open(UIID_ChooseMode);
    Tap("忽略");
    Search(GameType::Arcade);
    WinBattle();
    AwaitSettlement();
    WaitFor("FR_GuaGuaLe");
    Wait(3);
    Shot("scratch-streak");
    EXPECT_TRUE(Says("连胜 2/2"));
    EXPECT_EQ(Count("FR_GuaGuaLe/SP_Value"), 2);
    EXPECT_EQ(Events().ScratchCardItemCount, 21);
    EXPECT_EQ(Events().GetAwardCount(), "1/7");
}

TEST_F(ToysJourney, ABattleCompletesALineOfFive)
{
    StartAsVeteran();
    OpenTab("FR_Event_15_WuZiLianZhu");
    EXPECT_EQ(Read("FR_Reward_1/BT_Unfinish"), "已完成 4/5");
    Tap("FR_Chess/grid/6");
    Shot("five-board");
    // The claim is refused first and granted on the second tap, which shows that a refusal leaves
    // the button usable.
    Refuse(2408);
    Tap("FR_Reward_2/BT_Get");
    AnswerAgain();
    Tap("FR_Reward_2/BT_Get");
    CloseRewards();
    EXPECT_TRUE(Shows("FR_Reward_2/BT_Finished"));
    EXPECT_EQ(Events().wuziGetList, std::vector { 7 });
    EXPECT_FALSE(Events().CheckWuziGetState());

    GoHome();
    Search();
    WinBattle();
    AwaitSettlement();
    EXPECT_TRUE(Events().CheckWuziGetState());
    // The reward won by the battle must come back from the server after a restart, not just from
    // the client's memory.
    Restart();
    OpenTab("FR_Event_15_WuZiLianZhu");
    Tap("BT_GetReward");
    Wait(0.5f);
    Shot("five-awards");
    Tap("Awards/0/BT_Receive");
    CloseRewards();
    EXPECT_TRUE(Shows("Awards/0/HaveGot"));
}

TEST_F(ToysJourney, APassPaysItsSuperRewardsOnlyOnceBoughtAndStartsAfresh)
{
    constexpr int kJade = EventTokenManager::kJade, kCrystal = 81144;
    StartAsVeteran();
    OpenTab("FR_Event_20_GouYuZhanLing");
    Tap("ScrollView/0/BT_Get");
    CloseRewards();
    Shot("pass-jade");
    // What the super track owes before the pass is bought. Amounts of one item are summed, and the
    // order counts, because the vectors are compared whole.
    const std::vector<EventTokenAward> due = { { kCrystal, 6 }, { 81112, 70 }, { 80001, 3500 } };
    EXPECT_EQ(EventTokenManager::Instance().GetAwardByType(kJade, EventTokenManager::kDueNow), due);
    Tap("ScrollView/0/BT_GetMore");
    Wait(0.5f);
    Shot("pass-offer");
    Tap("FR_Buytip/BT_Buy");
    Tap("BT_Pay");
    WaitUntil("the pass", [] { return EventTokenManager::Instance().isBuyJadeToken; });
    CloseRewards();
    const int64_t crystals = Kit::Owned(kCrystal);
    Tap("ScrollView/0/BT_GetMore");
    CloseRewards();
    // With the pass bought, the first row's super reward can be taken and brings one of the six
    // crystals that were due.
    EXPECT_EQ(Kit::Owned(kCrystal), crystals + 1);
    EXPECT_TRUE(Shows("ScrollView/0/BT_Getted"));
    Tap("FR_Event_21_HunpoZhanLing");
    EXPECT_TRUE(Shows("FR_Left/BT_Buy"));
    Shot("pass-soul");

    OnServer([](Player& him) { him.Did(Deeds::kRescueFought); });
    Settle();
    EXPECT_EQ(PlayerWallet::Instance().JadeCoin, 80);
    // After 28 days both the purchase and the 80 coins have to be gone, so that the next pass
    // starts from nothing.
    MoveClock(TimeSpan::FromSeconds(28 * 86400));
    Restart();
    EXPECT_FALSE(EventTokenManager::Instance().isBuyJadeToken);
    EXPECT_EQ(PlayerWallet::Instance().JadeCoin, 0);
}

TEST_F(ToysJourney, ClaimedTasksOfTheGatheringLeadToItsBigReward)
{
    StartAsVeteran({ .english = true });
    OpenTab("FR_Event_25_YingXiongJiJie");
    Shot("gather");
    EXPECT_TRUE(Shows("FR_BigButtons/BT_Go"));
    for (int task = 0; task < 4; ++task) {
        Tap("FR_AnimalCount/BT_Get");
        CloseRewards();
    }
    EXPECT_TRUE(Shows("FR_AnimalCount/BT_Finish"));
    // Four claimed tasks stand against a goal of three. Taking the big reward moves the goal to
    // six and keeps the four, hence 4/6.
    EXPECT_EQ(Read("FR_Progress"), "4/3");
    Tap("FR_BigButtons/BT_Get");
    CloseRewards();
    EXPECT_EQ(Read("FR_Progress"), "4/6");
    Tap("FR_AllCount");
    CloseRewards();
    EXPECT_EQ(HeroGathering::GoalOf(HeroGathering::kAllCount).target, 20);
}

TEST_F(ToysJourney, TheFirstDaysAreSignedOneADay)
{
    StartAsNewcomer();
    Open(UIID_EventFirstSign);
    Wait(1);
    Shot("first-sign");
    Tap("FR_Award/1/Item01");
    // The second day can't be signed before the first, and the tap must not even reach the server.
    EXPECT_EQ(Asked(2022), 0);
    Tap("Btn_Sign");
    CloseRewards();
    EXPECT_TRUE(Shows("FR_Award/0/SP_Geted"));
    EXPECT_FALSE(Shows("FR_Award/1/SP_Selected")) << "it is due tomorrow";
    // Still one request in all: the second day is refused on the client until the date has
    // changed.
    Tap("FR_Award/1/Item01");
    EXPECT_EQ(Asked(2022), 1);
    MoveClock(TimeSpan::FromSeconds(86400));
    Restart();
    Wait(2);
    EXPECT_TRUE(Shows("BT_SignIn/red_notice_obj"));
    EXPECT_TRUE(Read("BT_SignIn/LB_Time").starts_with("42:")) << "until the third day's";
    Open(UIID_EventFirstSign);
    EXPECT_EQ(Read("Labeldes"), "柴柴碎片");
    Tap("FR_Award/1/Item01");
    EXPECT_EQ(PlayerDaily::Instance().CumulativeSigninDays, 2);
    CloseRewards();
    Tap("Btn_Close");
    Wait(1);
    EXPECT_FALSE(Shows("BT_SignIn/red_notice_obj"));
    const std::string wait = Read("BT_SignIn/LB_Time");
    // The texts are compared character by character, which works for an hour of two digits:
    // "18:05" sorts before "24", while "9:05" would not.
    EXPECT_TRUE(wait.find(':') != std::string::npos && wait < "24") << wait;
}

TEST_F(ToysJourney, NoQuestionnaireIsOfferedThatCannotBeFilledIn)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("surveysFilled", 0); });
    Restart();
    Tap("BT_More");
    // This button proves that the menu is open; without it the missing questionnaire would prove
    // nothing.
    EXPECT_TRUE(Shows("BT_WishShop"));
    EXPECT_FALSE(Shows("BT_Question"));
}

TEST_F(ToysJourney, AQuestionnaireIsRewardedAndTheNextOneOffered)
{
    StartAsVeteran();
    Tap("BT_More");
    Tap("BT_Question");
    EXPECT_EQ(Read("BT_Send"), "领取");
    Wait(0.5f);
    Shot("question");
    Tap("BT_Send");
    CloseRewards();
    EXPECT_FALSE(Shows("FR_Question"));
    UI_Tips::Instance()->OpenQuestionUI();
    Tap("填写");
    EXPECT_TRUE(GameDefines::QuestUrlCallBack.ends_with(":8088/quest_callback"));
    EXPECT_EQ(Asked(5049), 1);

    UI_Tips::Instance()->ShowOldPlayerFrame("[b]老玩家", 500, 3, 20000);
    EXPECT_EQ(Read("FR_Item_3"), "x20000");
    Wait(0.5f);
    Shot("old-player");
    Tap("LB_BR");
    EXPECT_TRUE(Says("每个账号只能领取一次"));
    Tap("BT_OK");
    EXPECT_FALSE(Shows("FR_OldPlayer"));
}

TEST(ScratchCycleTest, ProgressAndGiftsFollowTheTotals)
{
    struct Case {
        int total, giftsTaken;
        const char* takenInCycle;
        int shown;
        std::string_view gifts; // Waits, Taken, or not reached
    };
    // With a total of 14 and gift 2 taken, gift 1 still waits and gift 3 is not reached: "WT-". A
    // total of 16 stays at 15 while a gift is untaken. A total of 15 with three taken stays full,
    // and 20 with three taken shows 20 - 15 = 5 of the next round.
    for (const Case& each : { Case { 0, 0, "", 0, "---" }, { 14, 1, "2", 14, "WT-" }, { 16, 0, "", 15, "WWW" },
             { 16, 1, "3", 15, "WWT" }, { 15, 3, "", 15, "TTT" }, { 20, 3, "", 5, "W--" } }) {
        EventData& events = EventData::Instance();
        events.ScratchCardTotalCount = each.total;
        events.ScratchCardGetCount = each.giftsTaken;
        events.ScratchCardAwardStr = each.takenInCycle;
        std::string gifts;
        for (int gift = 1; gift <= ScratchCard::kGifts; ++gift) {
            // Waiting is asked first, so a gift that counted as both waiting and taken would show
            // up as W and fail the case.
            gifts += ScratchCard::CanGetScratchCardGift(gift) ? 'W' : ScratchCard::IsGiftTaken(gift) ? 'T' : '-';
        }
        EXPECT_EQ(ScratchCard::ShownProgress(), each.shown) << each.total;
        EXPECT_EQ(gifts, each.gifts) << each.total;
    }
}
