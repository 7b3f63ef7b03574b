/*
 * Plays the pass from the player's side: experience and levels, rewards, weekly missions, its shop
 * and the change of seasons. Most tests begin with OpenPass, then act either by taps or by deeds
 * and deliveries on the server, and compare the page with the client's token. Where the server
 * acts, the test waits with Settle, Wait or WaitUntil before it looks, since the client learns of
 * the change afterwards. Moves of the clock are followed by a Restart, so that the new week or
 * season is met on arrival.
 */
#include "core/player/PlayerScores.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "features/events/UserTokenManager.h"
#include "standin/shops/paying/Payments.h"
#include "tests/journey/Journey.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Tabs.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Items.h"

class PassJourney : public Journey {
protected:
    // A reference to the live token: values to compare with later must be copied before the next
    // step changes them.
    static UserToken& Token() { return UserTokenManager::Instance().Token; }
    void OpenPass()
    {
        StartAsVeteran();
        Tap("BT_UserToken");
        // The test goes on only when the reward page stands, since the taps that follow rely on
        // its buttons.
        WaitFor("BT_Buylevel");
    }
};

TEST_F(PassJourney, BattlesAdvanceItAndASeasonsEndEmptiesIt)
{
    OpenPass();
    const int exp = Token().TokenExp, done = Token().WeeklyMissions.back().at(1).CompletedCount;
    // Four wins are booked on the server and the fifth is fought for real; together the five raise
    // the mission's count by one.
    OnServer([](Player& him) { him.Did(Deeds::kStageWon, 4, 1); });
    GoHome();
    Util::LoadPVEBattleScene(1);
    WinBattle();
    Wait(5);
    // A lower bound, because the battle may advance other missions too.
    EXPECT_GE(Token().TokenExp, exp + 40);
    EXPECT_EQ(Token().WeeklyMissions.back().at(1).CompletedCount, done + 1);

    // The jump of 28 days ends the season: level and count begin anew, and rewards that were not
    // taken come by letter.
    MoveClock(TimeSpan::FromSeconds(28 * 86400));
    Restart();
    EXPECT_EQ(Token().TokenLevel, 1);
    EXPECT_EQ(Token().Count, 1000);
    EXPECT_TRUE(std::ranges::any_of(PlayerSocial::Instance().GetMails(false), [](const auto& mail) {
        return mail->mailMsg.find("通行证奖励") != std::string::npos;
    })) << "what he had not taken is kept for him";
}

TEST_F(PassJourney, LevelsAndTheBetterPassAreBoughtAndAllIsTaken)
{
    OpenPass();
    Shot("pass-rewards");
    // Reads the selected tab at the moment of each call, so it can be compared before and after a
    // jump.
    const auto page = [this] { return Tabs::On(At("Views")).Selected(); };
    const int rewards = page();
    Tap("BT_Mission");
    Tap("0SP_TokenCoin/BT_how");
    EXPECT_EQ(page(), rewards);
    Tap("BT_Mission");
    // The free pack is taken before experience and level are noted, so that it can't disturb the
    // sums below.
    Tap("BT_ExpPack/BT_Get");
    Tap("FR_ShowTokenExpPack/BT_OK");
    Tap("BT_Award");

    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    const int exp = Token().TokenExp, level = Token().TokenLevel;
    Tap("BT_Buylevel");
    // The window first offers all levels up to 10, at 50 diamonds each. From level 4 that would be
    // 50 * 6 = 300.
    EXPECT_EQ(Read("FR_BuyLevel/LB_Price"), ToText(50 * (10 - level)));
    Shot("pass-levels");
    // The refused purchase must change nothing: had it cost diamonds or given levels, the sums
    // after the second tap would be wrong.
    Refuse(2530);
    Tap("FR_BuyLevel/BT_Buy");
    AnswerAgain();
    Tap("FR_BuyLevel/BT_Buy");
    EXPECT_EQ(Token().TokenLevel, 10);
    // A level is worth 100 experience. From level 4 the purchase would add 600 on top of what he
    // had, rather than set it to the start of level 10.
    EXPECT_EQ(Token().TokenExp, exp + (10 - level) * 100) << "what he had gathered towards the next level stays";
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - 50 * (10 - level));

    constexpr int kPieces = 50028;
    const int pieces = Util::GetGoodCountByItemId(kPieces);
    // The row of level 9 has to be scrolled into view before its item can be tapped.
    ScrollTo("FR_Center", "FR_Center/9");
    Tap("FR_Center/9/FR_Item_0/Item");
    Tap("Candidates/1");
    Tap("BT_OK");
    Shot("pass-chosen");
    Tap("FR_Center/9/BT_Get");
    EXPECT_EQ(Util::GetGoodCountByItemId(kPieces), pieces + 10) << "the pack's option that he has chosen";
    Tap("UI_Get/SP_BgMask");

    Tap("BT_BuyPass");
    Shot("pass-kinds");
    Tap("FR_BuyToken/FR_Right/BT_Button_Discount");
    Tap("BT_Pay");
    WaitUntil("the better pass", [] { return Token().Type == UserToken::Types::Superior; });
    // The better pass brings ten levels with it, 10 + 10 = 20.
    EXPECT_EQ(Token().TokenLevel, 20);
    Wait(3);
    EXPECT_FALSE(Shows("BT_BuyPass"));
    Shot("pass-superior");
    Tap("BT_Mission");
    EXPECT_FALSE(Shows("BT_ExpPack"));
    Shot("pass-paid-pack");
    const int before = Token().TokenExp;
    Tap("BT_ExpPack_Type_2");
    EXPECT_TRUE(Token().UpgradeWeeklyExpFinished);
    EXPECT_EQ(Token().TokenExp, before + 200) << "beside the free one's 100";
    EXPECT_FALSE(Shows("BT_ExpPack_Type_2"));
    // Now the offer reaches to 30, the top, after which there is nothing left to buy and the
    // button goes.
    Tap("BT_Buylevel");
    Tap("FR_BuyLevel/BT_Buy");
    EXPECT_EQ(Token().TokenLevel, 30);
    EXPECT_FALSE(Shows("BT_Buylevel"));
    Shot("pass-top");
    Tap("BT_Award");
    Tap("BT_ReceiveAll");
    // One entry for each of the 30 levels, on the free side and on the paid one.
    EXPECT_EQ(Token().GainedTokenNormalReward.size(), 30u);
    EXPECT_EQ(Token().GainedTokenUpgradeReward.size(), 30u);
}

TEST_F(PassJourney, LevelsOfTheBestPassThatNoLongerFitArePaidBack)
{
    constexpr int kSuperiorPass = 80002, kLevelPrice = 50;
    OpenPass();
    while (Token().TokenLevel < 28) {
        // Asks only for the levels still missing, and Settle lets the answer arrive before the
        // level is read again.
        UserTokenService::BuyTokenLevel(28 - Token().TokenLevel);
        Settle();
    }
    const int64_t diamonds = PlayerWallet::Instance().RmbDiamond;
    OnServer([](Player& him) { EXPECT_TRUE(Payments::Deliver(him, kSuperiorPass)); });
    Settle();
    // The pass brings ten levels, but 28 + 10 = 38 is 8 above the top. Those 8 are paid back at
    // the price of a level, 8 * 50 = 400 diamonds.
    EXPECT_EQ(Token().TokenLevel, 30);
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds + 8 * kLevelPrice);
}

TEST_F(PassJourney, APaidPassesPackOfAWeekThatHeMissedCountsByItself)
{
    constexpr int kAdvancedPass = 80001, kPackExp = 300;
    OpenPass();
    OnServer([](Player& him) { EXPECT_TRUE(Payments::Deliver(him, kAdvancedPass)); });
    Wait(1);
    const int exp = Token().TokenExp;
    // Nobody taps the pack in its week; its experience has to arrive with the new week by itself.
    // The 300 are as much as the 100 and 200 of the two packs that are taken by hand in the test
    // above.
    MoveClock(TimeSpan::FromSeconds(7 * 86400));
    Restart();
    EXPECT_EQ(Token().TokenExp, exp + kPackExp);
}

TEST_F(PassJourney, AnEveningWithAWrongDateEndsNothingForGood)
{
    constexpr int kAdvancedPass = 80001, kEventPass = 80003, kDay = 86400;
    OpenPass();
    OnServer([](Player& him) {
        EXPECT_TRUE(Payments::Deliver(him, kAdvancedPass));
        EXPECT_TRUE(Payments::Deliver(him, kEventPass));
    });
    Restart();
    const int exp = Token().TokenExp;
    // The moves are relative, so the second one brings the clock back to the true day. The Restart
    // between them makes him meet the wrong date in earnest.
    for (const int days : { 40, -40 }) {
        MoveClock(TimeSpan::FromSeconds(days * kDay));
        Restart();
    }
    EXPECT_EQ(Token().TokenExp, exp);
    EXPECT_EQ(Token().Type, UserToken::Types::Advanced);
    EXPECT_TRUE(std::ranges::any_of(PlayerSocial::Instance().GetMails(false), [](const auto& mail) {
        return mail->mailMsg.find("条纹的，左手") != std::string::npos;
    })) << "a letter of the first evening";
    OnServer([](Player& him) { EXPECT_FALSE(Payments::Deliver(him, kEventPass)) << "he has it"; });

    const int score = PlayerScores::Instance().Score_normal; // that evening has taken a fifth
    // Two steps of 14 days: the first must leave the score alone and the second must lower it. So
    // the wrong evening neither takes from the score again too early nor keeps the later season
    // from counting.
    MoveClock(TimeSpan::FromSeconds(14 * kDay));
    Restart();
    EXPECT_EQ(PlayerScores::Instance().Score_normal, score);
    MoveClock(TimeSpan::FromSeconds(14 * kDay));
    Restart();
    EXPECT_LT(PlayerScores::Instance().Score_normal, score);
}

TEST_F(PassJourney, OpenPagesFollowWhatTheServerChanges)
{
    OpenPass();
    Tap("BT_Mission");
    const std::string weekly = Read("LB_MissionExp"), exp = Read("FR_LevelBar/FR_Value");
    // The page stays open: its texts must follow the server without being opened again.
    OnServer([](Player& him) { him.Did(Deeds::kStageWon, 5, 1); });
    Settle();
    EXPECT_NE(Read("LB_MissionExp"), weekly);
    EXPECT_NE(Read("FR_LevelBar/FR_Value"), exp);
    Tap("BT_ExpPack/BT_Get");
    Tap("FR_ShowTokenExpPack/BT_OK");
    EXPECT_TRUE(Shows("BT_ExpPack/BT_Finish"));

    Tap("Navbar/BT_Shop");
    Tap("FR_WashStone/BT_Choose");
    const std::string limit = Read("FR_WashStone/LB_Limit");
    Refuse(2530);
    Tap("FR_ShopItemFlag/BT_Buy");
    EXPECT_TRUE(Says("没买成"));
    AnswerAgain();
    // The message of the refusal has to fade first, or the check that it is absent would still
    // find it.
    Wait(5);
    Tap("FR_ShopItemFlag/BT_Buy");
    EXPECT_FALSE(Says("没买成"));
    EXPECT_NE(Read("FR_WashStone/LB_Limit"), limit);
}

TEST_F(PassJourney, HomesButtonTellsOfRewardsAsSoonAsTheyWait)
{
    OpenPass();
    // Takes the weekly pack and then all rewards, so that no notice is left and the later one can
    // come only from the new deeds.
    UserTokenService::GetWeeklyExp(true);
    Settle();
    UserTokenService::TakeAllRewards("");
    Settle();
    GoHome();
    const int level = Token().TokenLevel;
    Restart(); // the pass isn't opened again
    EXPECT_FALSE(Shows("BT_UserToken/red_notice_obj"));
    // The deeds lift him by at least one level, whose reward then waits; the button at home has to
    // show it though the pass was never opened since the restart.
    OnServer([](Player& him) { him.Did(Deeds::kEquipmentStrengthened, 200); });
    Wait(1);
    EXPECT_GT(Token().TokenLevel, level);
    EXPECT_TRUE(Shows("BT_UserToken/red_notice_obj"));
}

TEST_F(PassJourney, AChoiceOutlastsTheScreenWhereDiamondsAreBought)
{
    OpenPass();
    // Lays the event screen over the pass and takes only that screen away again. The check on
    // Navbar/BT_Shop makes sure that the pass was really covered meanwhile.
    const auto buyDiamonds = [this] {
        Open(UIID_Event);
        Wait(1);
        EXPECT_FALSE(Shows("Navbar/BT_Shop"));
        UIFactory::Instance().PopGamePanel(UIID_Event);
        Wait(1);
    };
    Tap("Navbar/BT_Shop");
    EXPECT_TRUE(Shows("FR_LegendChest/SP_Seleceted"));
    EXPECT_TRUE(Text::Contains(Read("FR_LegendChest/LB_Limit"), "0/2")) << "nothing is bought yet";
    // Differs from the choice the shop begins with, so a page that had forgotten it would show.
    Tap("FR_HeadFrame/BT_Choose");
    buyDiamonds();
    EXPECT_TRUE(Shows("FR_HeadFrame/SP_Seleceted"));
    EXPECT_TRUE(Shows("FR_ShopItemFlag/BT_Diamond"));

    Tap("BT_Award");
    Tap("BT_Buylevel");
    const int offered = NumberOr(Read("FR_BuyLevel/LB_Price"));
    Tap("FR_BuyLevel/BT_Minus");
    buyDiamonds();
    // One level fewer than offered, thus 50 diamonds less, and still so after the other screen.
    EXPECT_EQ(Read("FR_BuyLevel/LB_Price"), ToText(offered - 50));
    GoHome();
    Tap("BT_UserToken");
    Tap("Navbar/BT_Shop");
    EXPECT_TRUE(Shows("FR_LegendChest/SP_Seleceted")) << "opened anew it begins with the first";
}

TEST_F(PassJourney, TheChosenWeekStaysUntilItsMissionsChange)
{
    StartAsVeteran();
    // A week later there is an earlier week that BT_Last can go back to.
    MoveClock(TimeSpan::FromSeconds(7 * 86400));
    Restart();
    Tap("BT_UserToken");
    Tap("BT_Mission");
    const std::string last = Read("LB_Week");
    Tap("BT_Last");
    const std::string chosen = Read("LB_Week");
    EXPECT_NE(chosen, last);
    Tap("BT_Award");
    Tap("BT_Mission");
    EXPECT_EQ(Read("LB_Week"), chosen);
    Tap("BT_FinalMission");
    Tap("BT_FinalMissionBack");
    EXPECT_EQ(Read("LB_Week"), chosen);

    Tap("BT_Award");
    // The wins change the missions, so the page returns to the latest week instead of keeping the
    // chosen one.
    OnServer([](Player& him) { him.Did(Deeds::kStageWon, 5, 1); });
    Settle();
    Tap("BT_Mission");
    EXPECT_EQ(Read("LB_Week"), last);
    // The earlier week is chosen once more, but going home closes the pass, and opened anew it
    // begins with the latest.
    Tap("BT_Last");
    GoHome();
    Tap("BT_UserToken");
    Tap("BT_Mission");
    EXPECT_EQ(Read("LB_Week"), last);
}

TEST_F(PassJourney, AnEmptyFieldBuysOneLevel)
{
    OpenPass();
    const int level = Token().TokenLevel;
    Tap("BT_Buylevel");
    Type("SP_InputBg", "5");
    // A number comes first so that the field is really emptied. The field stays empty, while the
    // price already stands for one level.
    Type("SP_InputBg", "");
    EXPECT_EQ(Read("SP_InputBg"), "") << "he is about to write another number";
    EXPECT_EQ(Read("FR_BuyLevel/LB_Price"), "50");
    Tap("FR_BuyLevel/BT_Buy");
    EXPECT_EQ(Token().TokenLevel, level + 1);
}

TEST_F(PassJourney, AMissionThatTheTablesLackLeavesThePassWhole)
{
    OpenPass();
    OnServer([](Player& him) {
        // Builds one week of two missions: 999, which the tables lack, and one that they have.
        const auto week = [](int number, int mission) {
            return ActionParam { { "Week", number },
                { "Missions", ActionParam::List { { { "MissionID", 999 } }, { { "MissionID", mission } } } } };
        };
        him.Push(2530,
            { { "function", 11 }, { "Level", 7 },
                { "WeeklyMissions", ActionParam::List { week(2, 22), week(1, 11) } } });
    });
    // Level 7 was pushed together with the missions, so it tells that the whole push has arrived.
    WaitUntil("the push", [] { return Token().TokenLevel == 7; });
    // These two assertions end the test if a list is short, since the next line would read past
    // its end.
    ASSERT_EQ(Token().WeeklyMissions.size(), 2u);
    ASSERT_EQ(Token().WeeklyMissions[0].size(), 1u);
    EXPECT_EQ(Token().WeeklyMissions[0][0].MissionName, "热身");
}

TEST_F(PassJourney, JumpsAndChoicesAreWrittenAsTheServerKnowsThem)
{
    OpenPass();
    UserTokenWeeklyMission mission;
    mission.Skip("UI_Guild,2;UI_ShopNew,5;x");
    // Of the entries between the semicolons, the one for the shop is kept with its argument 5, and
    // x leaves no trace.
    EXPECT_EQ(mission.SkipMode, std::pair(UIID_ShopNew, std::vector<std::string> { "5" }));
    mission.Skip("UI_WorldPvBoss");
    EXPECT_EQ(mission.SkipMode.first, UUID_WorldPvBoss);

    UserTokenRewardModel reward = UserTokenManager::Instance().Rewards.at(2);
    EXPECT_EQ(reward.GetString(), "");
    reward.slots[0].originalCount = 2;
    reward.slots[0].Choose("81112,3");
    reward.slots[1].Choose("81112,x");
    // The first choice has its count multiplied by originalCount, 3 * 2 = 6. The second one's
    // count is no number, so it adds nothing to the text.
    EXPECT_EQ(reward.GetString(), "3:181112,6");
}

TEST_F(PassJourney, ASeasonIsAnnouncedOnce)
{
    StartAsVeteran({ .popUps = true, .day = 52 });
    Wait(2);
    GoHome(); // from a poster
    WaitFor("FR_Buttons/BT_Go");
    Shot("pass-tip");
    Tap("FR_Buttons/BT_Go");
    EXPECT_EQ(Top(), UIID_UserToken);
    Restart();
    // The announcement gets time to appear, otherwise its absence would prove nothing.
    Wait(3);
    EXPECT_FALSE(Shows("FR_Buttons/BT_Go"));
}
