/*
 * Plays the missions' counters, rewards and buy-back from end to end: deeds are done by the player
 * on the test's server, and the client is then read through its managers and tapped through its
 * screens. A typical path starts an account, does some deeds, moves the clock past five in the
 * morning, when the day changes, and claims or buys back what is left. Amounts owned are noted
 * just before a claim, so that the difference can be checked and not a total. The steps of a test
 * build on each other, and moving a deed across a change of the clock or of the level changes the
 * expected numbers.
 */
#include "battle/flow/BattleMissions.h"
#include "core/MissionType.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/Handbook.h"
#include "features/missions/MissionManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/missions/ResourceBackManager.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ItemSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/modes/solo/RescueDeeds.h"
#include "tables/ClientConfigTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"
#include "util/goods/Items.h"
#include "util/text/ServerText.h"

class MissionsJourney : public Journey {
protected:
    // The deed happens on the server, while the tests read the client right afterwards; the short
    // wait gives the news time to arrive.
    void Do(Deed deed, int times, int subject = 0)
    {
        OnServer([=](Player& him) { him.Did(deed, times, subject); });
        Wait(0.2f);
    }
    /// And puts the pop-up of the rewards away.
    void Claim(std::string_view button)
    {
        Tap(button);
        WaitFor("UI_Get");
        // The tap is part of the condition, so it is repeated until the pop-up has gone. One left
        // open would satisfy the next Claim's wait for UI_Get before its own rewards had come.
        WaitUntil("the rewards go", [this] {
            TapAt({ 0, -330 });
            return !Shows("UI_Get");
        });
    }
    // Amount of one item that can still be bought back for one kind of activity. It is a total
    // over the days on sale, which is why the tests compare it with sums over three days.
    static int Missed(ActivityType type, int item)
    {
        return ResourceBackManager::Instance().GetResourceListItems(type).Get(item);
    }
};

TEST_F(MissionsJourney, AStageClearedCountsOnce)
{
    constexpr int kClearStages = 3;
    constexpr int kFirstGoal = 11; // of the first days
    StartAsNewcomer();
    const int kind = static_cast<int>(MissionType::AdventureMode);
    // Reads the mission and the goal of the first days together, so that one comparison shows
    // whether both moved, and by the same amount.
    const auto steps = [] {
        return std::pair(MissionManager::Instance().GetMissionInfo(kClearStages)->step,
            NewbeeDayManager::Instance().NewbeeDayStep(kFirstGoal));
    };
    BattleMissions::Report({ { kind, 1, -1 } }); // as after a battle, a lost one too
    Wait(1);
    EXPECT_EQ(steps(), std::pair(0, 0));
    // A win is told twice, by the server's deed and by the client's report. The pair has to end at
    // 1 and 1; counting both messages would make it 2.
    Do(Deeds::kStageWon, 1, 1);
    BattleMissions::Report({ { kind, 1, -1 } });
    Wait(1);
    EXPECT_EQ(steps(), std::pair(1, 1));
}

TEST_F(MissionsJourney, ADuelCountsOnceAlsoBeforeMissionsOpen)
{
    constexpr int kFinishDuels = 2, kLevelSix = 710;
    StartAsNewcomer();
    // Each fight is both reported by the client and done on the server. If both counted, the first
    // round would give 2 instead of 1 and the second 4 instead of 2.
    const auto fight = [&](int expected) {
        BattleMissions::Report({ { static_cast<int>(MissionType::完成战斗), 1, 1 } });
        Do(Deeds::kDuelFought, 1);
        EXPECT_EQ(MissionManager::Instance().GetMissionInfo(kFinishDuels)->step, expected);
    };
    fight(1);
    // The level rises between the two fights, so the first is fought with missions closed and the
    // second with them open, and the counter has to carry on from 1 to 2.
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kLevelSix } }); });
    Wait(1);
    fight(2);
}

TEST_F(MissionsJourney, StrengtheningTheFirstPieceCountsAsSoonAsMissionsOpen)
{
    constexpr int kStrengthenEquipment = 8, kEntry = 41, kPassStages = 42, kLevelSix = 710;
    StartAsNewcomer();
    // The stage has to be won before the experience is given: this is what shows that the task
    // keeps count while its entry is still closed.
    Do(Deeds::kStageWon, 1, 1);
    EXPECT_EQ(Handbook::StateOfTask(kPassStages).Step, 1) << "although the entry opens later";
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kLevelSix } }); });
    // No wait stands between the new level and this deed, so the strengthening comes directly
    // after the level that opens the missions and still has to count in both places.
    Do(Deeds::kEquipmentStrengthened, 1);
    EXPECT_EQ(MissionManager::Instance().GetMissionInfo(kStrengthenEquipment)->step, 1);
    EXPECT_EQ(Handbook::StateOfTask(kEntry).Step, 1);
}

TEST_F(MissionsJourney, DailyMissionsFillAChestAndWhatWasMissedIsBoughtBackAfterFive)
{
    constexpr int kWhetstone = 81112;
    // Two hours before midnight, so the step to 05:01 further down crosses exactly one change of
    // the day.
    StartAsVeteran({ .clock = "2027-01-04 22:00" });
    Do(Deeds::kStageWon, 3, 1);
    Do(Deeds::kCoinsCollected, 1);
    Open(UIID_MissionAndAchieve);
    Shot("missions-daily");
    // The first tap meets a refusal. The Claim after AnswerAgain uses the same button, so it can
    // succeed only if the refused try has neither used up the mission nor blocked its button.
    Refuse(2417);
    Tap("出去走走/BT_Get");
    AnswerAgain();
    Claim("出去走走/BT_Get");
    Claim("零花钱/BT_Get");
    EXPECT_EQ(Read("FR_Cursor"), "35");
    // The chests are counted from 0 on the screen, but the list of opened ones holds 1 for the
    // first.
    Claim("FR_Gift/0");
    EXPECT_EQ(MissionManager::Instance().livenessList, std::vector { 1 });

    SetClock("2027-01-05 05:01");
    EXPECT_EQ(Read("FR_Cursor"), "0");
    EXPECT_TRUE(MissionManager::Instance().livenessList.empty());
    // Each day has 50 + 100 from missions and 100 from a chest; the 50 were earned once.
    EXPECT_EQ(Missed(ActivityType::ActivityTask, kWhetstone), 3 * 250 - 50);

    // The list holds what has been done, and taking its entries out raises what counts as missed:
    // 3 * 250 - 50 = 700 becomes the full 750.
    ResourceBackBase& missions = *ResourceBackManager::Instance().Kind(ActivityType::ActivityTask);
    for (const ResourceBackData& done : missions.GetResourceList()) {
        missions.RemoveResourceItem(done.Id);
    }
    EXPECT_EQ(Missed(ActivityType::ActivityTask, kWhetstone), 3 * 250) << "as if he had done nothing";

    Tap("BT_Retrieve");
    Shot("missions-buy-back");
    const int64_t gold = PlayerWallet::Instance().Money, stamina = Kit::Owned(Kit::kStamina);
    // Both prices are read before anything is bought. The one in diamonds is compared again after
    // the purchase with gold, to show that it hasn't moved.
    const int price = ResourceBackManager::Instance().Calculate(ActivityType::Physical, CostResourceType::Gold);
    const int full = ResourceBackManager::Instance().Calculate(ActivityType::Physical, CostResourceType::Diamond);
    Claim("每日体力/BT_Gold");
    EXPECT_EQ(PlayerWallet::Instance().Money, gold - price);
    // Three days of stamina make 360 here. Gold brings 180 of them and leaves 180 on the list, and
    // the later purchase with diamonds brings the rest.
    EXPECT_EQ(Kit::Owned(Kit::kStamina), stamina + 180);
    EXPECT_EQ(Missed(ActivityType::Physical, Kit::kStamina), 180);

    const int64_t experience = PlayerLevel::Instance().Exp;
    // Noted before the claim, since buying takes it off the list. Diamonds bring all of it, so the
    // player's experience has to grow by this whole amount.
    const int missedExperience = Missed(ActivityType::RankExp, GameDefines::ExpItem);
    EXPECT_EQ(missedExperience, 3 * Util::GetDailyExpCap());
    Claim("排位经验/BT_Diamond");
    EXPECT_EQ(PlayerLevel::Instance().Exp, experience + missedExperience);

    // Counted at this point and not earlier, because the experience above was paid for with
    // diamonds too.
    const int64_t ownDiamonds = Kit::Owned(Kit::kDiamonds);
    const int rest = ResourceBackManager::Instance().Calculate(ActivityType::Physical, CostResourceType::Diamond);
    EXPECT_EQ(rest, full) << "although coins have brought back half of it";
    Claim("每日体力/BT_Diamond");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), ownDiamonds - rest);
    EXPECT_EQ(Kit::Owned(Kit::kStamina), stamina + 360);
    // After a restart the list is built anew, so a 0 here shows that the purchase was kept and not
    // just struck off the screen.
    Restart();
    EXPECT_EQ(Missed(ActivityType::Physical, Kit::kStamina), 0);

    // How many stones gold buys is left open. What came in and what is still listed must add up to
    // this number, so none is lost and none is sold twice.
    const int missed = Missed(ActivityType::ActivityTask, kWhetstone);
    const int64_t stones = Kit::Owned(kWhetstone);
    Open(UIID_MissionAndAchieve);
    Tap("BT_Retrieve");
    // Gold is the price and also among the goods, so the balance has to be higher after the
    // purchase than before it.
    const int64_t coins = PlayerWallet::Instance().Money;
    Claim("UI_Retrieve/grid/[0]/BT_Gold");
    EXPECT_GT(PlayerWallet::Instance().Money, coins) << "coins never cost more coins than they bring";
    EXPECT_EQ(Kit::Owned(kWhetstone) - stones + Missed(ActivityType::ActivityTask, kWhetstone), missed)
        << "what gold doesn't bring is still listed";
}

/// A day that is sent as a time is read by the clock of the client's own zone.
TEST_F(MissionsJourney, AServerInAnotherZoneSellsTheSameDaysBack)
{
    StartAsVeteran({ .clock = "2027-01-04 12:00" });
    Do(Deeds::kStageWon, 3, 1);
    SetClock("2027-01-07 12:00"); // the first of the days that are sold
    const int missed = Missed(ActivityType::ActivityTask, GameDefines::ExpItem);
    // At noon these offsets make it 06:00, 13:00 and 23:00, all after five on the same date, so
    // the days on sale stay the same and only the way their times are written differs.
    for (const int hours : { -6, 1, 11 }) {
        OnServer([=](Player& him) {
            // The other zone holds just while the server tells its state. It is set back to 0
            // before the client reads the answer, or both sides would share the shift and nothing
            // would be tested.
            SetLocalOffsetMinutes(hours * 60);
            him.realm.answers.TellState(him);
            SetLocalOffsetMinutes(0);
        });
        EXPECT_EQ(Missed(ActivityType::ActivityTask, GameDefines::ExpItem), missed) << hours;
    }
}

TEST_F(MissionsJourney, WhatWasEarnedAndNotTakenComesByMailAndIsNotForSale)
{
    constexpr int kWhetstone = 81112, kOfStages = 50, kOfChest = 100, kOfADay = 250;
    StartAsVeteran({ .clock = "2027-01-04 22:00" });
    // Nothing is claimed on this day. What these deeds have earned is still waiting when the clock
    // passes five, and that is what has to go into the mail.
    Do(Deeds::kStageWon, 3, 1);
    Do(Deeds::kCoinsCollected, 1);
    Do(Deeds::kBought, 1); // 50 points of activity, which open two chests
    SetClock("2027-01-05 05:01");
    // Three days are worth 750. The 50 for stages and the 100 of the chest were earned and come by
    // mail, so 600 remain for sale.
    EXPECT_EQ(Missed(ActivityType::ActivityTask, kWhetstone), 3 * kOfADay - kOfStages - kOfChest);

    const int64_t stones = Kit::Owned(kWhetstone), experience = PlayerLevel::Instance().Exp;
    Tap("BT_Mail");
    Tap("没领的奖励");
    Shot("missions-by-mail");
    Claim("mail_detail/BT_Get");
    EXPECT_GE(Kit::Owned(kWhetstone), stones + kOfStages + kOfChest) << "beside those of events";
    EXPECT_GT(PlayerLevel::Instance().Exp, experience);
    SetClock("2027-01-06 05:01");
    // A mail passes if its rewards were taken, if it has another title, or if it holds no
    // experience. A second, unopened mail with the missions' experience would fail.
    for (const auto& mail : PlayerSocial::Instance().GetMails(false)) {
        EXPECT_TRUE(mail->HasGetAward || mail->mailTitle != "没领的奖励"
            || std::ranges::count(mail->mailRewards, Rewards::kExperience, &PlayerSocial::MailData::MailReward::itemID)
                == 0)
            << "the missions' share comes once";
    }
}

TEST_F(MissionsJourney, AMissionAboveTheDaysLevelCanNotHaveBeenMissed)
{
    constexpr int kPolish = 81121, kOfChest = 2, kOfLevelFour = 2, kLevelSix = 710;
    StartAsNewcomer({ .clock = "2027-01-04 22:00" });
    Do(Deeds::kStageWon, 1, 1);
    SetClock("2027-01-05 05:01");
    // The chest's 2 are missed, but not the 2 of the mission, since the newcomer was below its
    // level on that day.
    EXPECT_EQ(Missed(ActivityType::ActivityTask, kPolish), kOfChest);
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kLevelSix } }); });
    // The clock goes forward one day at a time, so that each day begins with him there and at his
    // level of that moment.
    SetClock("2027-01-06 05:01");
    SetClock("2027-01-07 05:01");
    // He rose after the second day had begun, so only the last of the three counts the mission: 3
    // * 2 from the chests and 2 from it make 8.
    EXPECT_EQ(Missed(ActivityType::ActivityTask, kPolish), 3 * kOfChest + kOfLevelFour);
}

TEST_F(MissionsJourney, WhoIsAwayForADayIsSentNothingForIt)
{
    StartAsVeteran({ .clock = "2027-01-04 22:00", .day = 52 });
    const auto dice = [this] { // one for the login of each day
        // Bob lives as long as one call, so he has left again when it returns. Between the two
        // calls he is away, which is the state under test.
        OtherPlayer bob(*this, "bob");
        int sum = 0;
        const std::optional<ActionParam> box = bob.Ask(2018);
        for (const ActionParam& mail : box->GetList()) {
            // The rewards of a mail are one text, read as pairs of item and amount. Items other
            // than the dice add 0.
            for (const std::vector<int>& reward : ServerText::Entries(mail.Get<std::string>("mail_rewards_str"), 2)) {
                sum += reward[0] == 81147 ? reward[1] : 0;
            }
        }
        return sum;
    };
    EXPECT_EQ(dice(), 0);
    Wait(1); // until the server knows that he has gone
    for (const char* time : { "2027-01-05 05:01", "2027-01-06 05:01", "2027-01-07 05:01" }) {
        SetClock(time);
    }
    // Three days have begun since he left, and mail for each of them would make the sum 3.
    EXPECT_EQ(dice(), 1) << "for the day on which he was there";
}

TEST_F(MissionsJourney, TheRestOfTheRescueMapIsBoughtBack)
{
    constexpr int kStone = 81118, kParcel = 2291532;
    // A whole map gives 36 + 20 + 8 + 32 = 96 stones. Four steps take two guards and the find of
    // 20, which is 44, and leave 52.
    constexpr int kWholeMap = 3 * 12 + 20 + 8 + 32, kAfterFourSteps = 12 + 8 + 32; // guards, finds and the boss
    StartAsVeteran({ .clock = "2027-01-04 22:00" });
    Do(Deeds::kRescueWalked, 1, 4);
    SetClock("2027-01-05 05:01");
    Open(UIID_MissionAndAchieve);
    Tap("BT_Retrieve");
    // Two untouched days and the one begun make 2 * 96 + 52 = 244. An assertion that stops the
    // test, because the purchase below is measured against the same sum.
    ASSERT_EQ(Missed(ActivityType::ReliefOperation, kStone), 2 * kWholeMap + kAfterFourSteps);
    Shot("missions-rescue-back");
    const int64_t stones = Kit::Owned(kStone);
    const int parcels = Util::GetGoodCountByItemId(kParcel);
    Claim(Kit::Words(930155) + "/BT_Diamond");
    // One parcel for each of the three days, the day with four steps included, as its end wasn't
    // reached either.
    EXPECT_EQ(Util::GetGoodCountByItemId(kParcel), parcels + 3) << "from the map's end";
    EXPECT_EQ(Kit::Owned(kStone), stones + 2 * kWholeMap + kAfterFourSteps);
    EXPECT_EQ(Missed(ActivityType::ReliefOperation, kStone), 0);
}

TEST_F(MissionsJourney, AVipGetsYesterdaysGoldBackOnce)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Set("VIPLevelNew", 3); });
    // The level was set on the server alone, and the restart lets the client load it.
    Restart();
    Open(UIID_MissionAndAchieve);
    Tap("BT_Retrieve");
    Tap("UI_Retrieve/BT_Vip");
    const int64_t gold = PlayerWallet::Instance().Money;
    Claim("FR_BananaFree/BT_OK");
    EXPECT_GT(PlayerWallet::Instance().Money, gold);
    // The screen is opened afresh to see that the free offer stays finished, while the one for
    // diamonds can still be taken.
    Open(UIID_ResourceReturn);
    WaitFor("FR_BananaFree/BT_Finish");
    EXPECT_TRUE(Shows("FR_BananaDiamond/BT_OK"));
    Shot("missions-vip");
}

TEST_F(MissionsJourney, AnAchievementShowsItsBannerOnceAndIsClaimed)
{
    StartAsVeteran();
    Do(Deeds::kStageWon, 60, 1);
    EXPECT_EQ(Read("AchieveName"), "云上旅人 III");
    Wait(1);
    Shot("missions-banner");
    // With the second before the shot this leaves the banner six seconds to go. Otherwise the
    // check after the next win could find the old one and take it for a new one.
    Wait(5);
    Do(Deeds::kStageWon, 1, 1);
    EXPECT_FALSE(Shows("AchieveName"));

    Open(UIID_MissionAndAchieve);
    Tap("BT_Achieve");
    EXPECT_TRUE(Shows("BT_Achieve/SP_RedNotice"));
    // Another screen is opened over the achievements and closed again, which counts as coming back
    // to them and differs from changing the tab below.
    Open(UIID_Mail);
    Tap("UI_Mail/BT_Close");
    EXPECT_FALSE(Shows("BT_Achieve/SP_RedNotice")) << "who comes back to it has seen its news";
    Tap("BT_MainTarget");
    EXPECT_TRUE(Shows("BT_Achieve/SP_RedNotice")) << "who leaves it is told of what still waits there";
    Tap("BT_Achieve");
    Tap("Categories/grid/0/BT_All");
    Shot("missions-unfolded");
    // Opening the second category folds the first, and a second tap on an open one folds it too,
    // so at most one is unfolded.
    Tap("Categories/grid/1/BT_All");
    EXPECT_FALSE(Shows("Categories/grid/0/childs"));
    Tap("Categories/grid/1/BT_All");
    EXPECT_FALSE(Shows("Categories/grid/1/childs"));
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    const int points = AchievementManager::Instance().GetStanding().points;
    // Tapped without Claim, which would put away what comes up before its title could be read and
    // its picture taken.
    Tap("一石好几鸟 I/BT_Get");
    EXPECT_EQ(Read("Label_name"), "一石好几鸟 I");
    Wait(1);
    Shot("missions-achieved");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds + 10);
    // The claim moves the row on: 802 is now the one in progress for 8.
    EXPECT_EQ(AchievementManager::Instance().GetCurrentProgressingAchievement(8), 802);
    EXPECT_EQ(AchievementManager::Instance().GetStanding().points, points + 10);
}

TEST_F(MissionsJourney, AHandbookEntryOfTwoTasksCanBeClaimed)
{
    constexpr int kLevel = 10;
    StartAsNewcomer();
    OnServer([](Player& him) {
        // Taken from the table's row for the level, so the test follows when the table changes.
        const auto needed = static_cast<int>(Need(Rules::Find<TableExp>(kLevel)).upgrade_exp);
        Rewards::Give(him, { { Rewards::kExperience, needed } });
    });
    Restart();
    Do(Deeds::kStageWon, 1, 1);
    // One of the two tasks is done and nothing may be announced yet; the coins complete the
    // second.
    EXPECT_FALSE(Handbook::HasRedPoint());
    Do(Deeds::kCoinsCollected, 1);
    EXPECT_TRUE(Handbook::HasRedPoint());
    Open(UIID_UnlockFunction);
    Claim("FR_Award/BT_Get");
    Restart();
    EXPECT_EQ(PlayerEvents::Instance().GetFunctionAwardList, std::vector { 1 });
    EXPECT_FALSE(Handbook::HasRedPoint());
}

TEST_F(MissionsJourney, ANewcomerClaimsAGoalAndTheNextDayOpensMore)
{
    StartAsNewcomer({ .clock = "2027-01-04 22:00" });
    Do(Deeds::kStageWon, 2, 1);
    Open(UIID_NewbeeTarget);
    Wait(1);
    Shot("missions-goals");
    Claim("通关2次/BT_Get");
    EXPECT_EQ(Read("LB_Score"), "(20/600)");
    Tap("FR_DayList/1");
    // The second day can be tapped on the first, but its goals stay hidden until the clock has
    // passed five.
    EXPECT_FALSE(Says("通关3次"));
    SetClock("2027-01-05 05:01");
    Tap("FR_DayList/1");
    Tap("FR_Tab/0");
    // The two stages won on the first day aren't carried over: the new goal starts at 0 of 3.
    EXPECT_EQ(Read("通关3次/LB_Num"), "(0/3)");
    Shot("missions-goals-day-2");
}

TEST_F(MissionsJourney, AnUnlockedFunctionFliesToItsButtonAndOnlyTheLastCallbackRuns)
{
    StartAsVeteran();
    std::string ran;
    UI_Tips::Instance()->StartShowUnlockAni("俱乐部", "icon-guild", nullptr, [&] { ran += "guild"; });
    Wait(1);
    // Started while the first flight is still under way, which replaces it. Its callback must be
    // dropped, or the text would hold "guild" as well.
    UI_Tips::Instance()->StartShowUnlockAni("任务", "icon-quest", At("BT_Shop"), [&] { ran += "missions"; });
    Wait(1);
    Shot("missions-unlock");
    Wait(1.5f);
    EXPECT_EQ(ran, "missions");
    UI_Tips::Instance()->ShowFunctionlockUI(TableUnlockLevel::Instance()[10005]);
    Wait(1);
    Shot("missions-locked");
    Tap("FR_Functionlock(Clone)/BT_Close");
}

TEST_F(MissionsJourney, ALeaguesMissionTellsWhenRankedDuelsOpen)
{
    StartAsNewcomer();
    // Set in the client only, which is enough here because the lock is shown without the server
    // knowing of the level.
    PlayerLevel::Instance().Level = 6;
    Open(UIID_MissionAndAchieve);
    Tap("成就");
    Tap("BT_AchieveShop");
    Tap("看成就");
    Tap("主线");
    Tap("小有名气/BT_Go");
    Wait(1);
    Shot("missions-ranked-locked");
    // That it can be tapped says more than that it is shown: nothing else may lie over the notice.
    EXPECT_TRUE(CanTap("FR_Functionlock(Clone)/BT_Close"));
}
