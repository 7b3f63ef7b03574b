/*
 * Plays through the yard of animals and what surrounds it: coins earned over time, feeding and
 * growth, the pond and the bowl, idle teams, chests and rewards bound to a day. The usual path is
 * to start as a veteran or a newcomer, change the player with OnServer, move the clock, tap or
 * send a request, and compare the client's records with values read before. Requests sent directly
 * are followed by Settle before their result is read. Sums still to be paid are read before the
 * claim, since claiming can empty their source.
 */
#include "core/player/PetRecords.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/StageRecords.h"
#include "core/player/UnitData.h"
#include "engine/effect/ParticleSystem.h"
#include "engine/storage/Preferences.h"
#include "features/home/QuickBattles.h"
#include "net/requests/CollectionRequests.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/UnitRequests.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "standin/Rewards.h"
#include "standin/guild/club/GuildStudies.h"
#include "standin/guild/club/Guilds.h"
#include "standin/shops/paying/Payments.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Items.h"
#include "ui/kit/Price.h"
#include "util/GuildSkill.h"
#include "util/Time.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/Pets.h"

class LivingYardJourney : public Journey {
protected:
    // Needs a reward window to come: it waits for UI_Get first, so calling it where nothing was
    // given fails instead of passing unnoticed.
    void PutRewardsAway()
    {
        WaitFor("UI_Get");
        // The condition itself taps, so the tap is repeated at each check until the window is
        // gone. A single tap could come too early, while the window is still opening.
        WaitUntil("the rewards go", [this] {
            TapAt({ 0, -330 });
            return !Shows("UI_Get");
        });
    }
    /// Only who isn't hungry shows his wish.
    void StartWithFedAnimals()
    {
        StartAsVeteran();
        // Only the client's list is emptied. The server isn't asked, so this lasts no longer than
        // the client keeps its own list.
        PlayerHome::Instance().petFoodTimeList.clear();
        Wait(2);
    }
    static int64_t Gold() { return PlayerWallet::Instance().Money; }
    /// What the bubble of the shiba shows.
    static double Earned()
    {
        // Both are filled by the call below. The progress is dropped, and the coins become a
        // double because EXPECT_NEAR compares doubles.
        int64_t coins = 0;
        float progress = 0;
        Util::GetAnimalHangUpMoneyProgress(Animals::Type(Species::Shiba), coins, progress);
        return static_cast<double>(coins);
    }
};

TEST_F(LivingYardJourney, OutsideLessonsAnAnimalWithAWishShowsItsCoins)
{
    StartWithFedAnimals();
    ASSERT_EQ(PlayerHome::Instance().petPassivityList.at(0)->typeId, 10025);
    WaitFor("10025/Award");
    EXPECT_FALSE(Shows("10025/Needs"));
}

TEST_F(LivingYardJourney, CoinsSprayFromTheBubbleOfWhoHandsThemOver)
{
    StartWithFedAnimals();
    // Ten minutes of earning, so that there is something to hand over when the bubble is tapped.
    MoveClock(TimeSpan::FromSeconds(600));
    Tap("10028/Award");
    EXPECT_GT(At("10028/FX_Coins").GetBelow<ParticleSystem>()->Count(), 0);
}

TEST_F(LivingYardJourney, AHungryAnimalIsFedOnceADayAndEarnsFaster)
{
    constexpr int kShiba = Animals::Type(Species::Shiba);
    const auto isHungry = [&] { return Util::GetShowPetGoodType(kShiba) == PetShowGoodType::Food; };
    StartAsVeteran();
    // Goes on minute by minute, for an hour at most, and stops at the first hunger. One big leap
    // could pass over the state that is looked for.
    for (int minute = 0; minute < 60 && !isHungry(); ++minute) {
        MoveClock(TimeSpan::FromSeconds(60));
    }
    ASSERT_TRUE(isHungry());
    // Has to be read before the feeding, which raises the rate to one and a half times this value.
    const double plain = Util::GetAnimalHangUpMoneyPerSec(kShiba);
    Wait(10); // for its first coin
    Tap("10028/Needs");
    Wait(2);
    EXPECT_DOUBLE_EQ(Util::GetAnimalHangUpMoneyPerSec(kShiba), plain * 1.5);
    EXPECT_FALSE(isHungry());
    EXPECT_TRUE(Says("金币")) << "it hands over what it has earned";
    // Shortly after five in the morning on a later day the count of feedings is back at zero, so
    // the animal can be fed again.
    SetClock("2027-01-06 05:01");
    EXPECT_EQ(PlayerUnits::Instance()._newActorDic.Get(kShiba)->foodCount, 0);
}

TEST_F(LivingYardJourney, WhoGetsFasterKeepsWhatHeHasEarnedAndShowsItAtOnce)
{
    // Coins in an hour: 360 before the animal has grown, 600 after.
    constexpr int kShiba = Animals::Type(Species::Shiba), kAnHour = 360, kGrownHour = 600;
    StartAsNewcomer();
    EXPECT_LE(Earned(), 1) << "it has only come";
    MoveClock(TimeSpan::FromSeconds(3600));
    EXPECT_NEAR(Earned(), kAnHour, 2);
    OnServer([](Player& him) {
        // These deeds fulfil the missions whose awards are fetched below. Without them the growth
        // would be refused and the rate would stay at 360.
        him.Did(Deeds::kStageWon, 2, 1);
        him.Did(Deeds::kCoinsCollected, 2);
        him.Did(Deeds::kAnimalCaredFor, 1);
    });
    Wait(1);
    for (const auto& mission : PlayerUnits::Instance()._newActorDic.Get(kShiba)->actorMissionList) {
        // With 1 the request fetches the award of one mission. With 2, further down, it asks for
        // the growth and needs no mission, hence the 0.
        NetManager::RequestActorMissionAwardOrGrowth(1, kShiba, mission->missionId);
    }
    Settle();
    NetManager::RequestActorMissionAwardOrGrowth(2, kShiba, 0);
    Settle();
    EXPECT_NEAR(Util::GetAnimalHangUpMoneyPerSec(kShiba) * 3600, kGrownHour, 0.1);
    // The hour already worked keeps its old rate. Were it counted anew at 600, the bubble would
    // jump from 360 to 600 coins here.
    EXPECT_NEAR(Earned(), kAnHour, 3);
    OnServer([](Player& him) {
        // The study is entered in the guild's progress and then announced as a deed, which is how
        // the client gets to know of the new rate.
        him.State<GuildStudies>().progress[Util::HangUpAdd] = 1;
        him.Did(Guilds::kStudied, 1, Util::HangUpAdd);
    });
    Wait(1);
    EXPECT_GT(Util::GetAnimalHangUpMoneyPerSec(kShiba) * 3600, kGrownHour + 1);
    EXPECT_NEAR(Earned(), kAnHour, 3);

    MoveClock(TimeSpan::FromSeconds(3600));
    const double shown = Earned();
    // One hour at the old rate and one at the new with two percent on top: 360 + 600 * 1.02 = 972,
    // give or take 4.
    EXPECT_NEAR(shown, kAnHour + kGrownHour * 1.02, 4);
    const int64_t gold = Gold();
    NetManager::RequestGetAnimalHangUpAward({ kShiba }, {});
    Settle();
    // What is paid must match the bubble, so client and server have to split the time at the same
    // changes of rate.
    EXPECT_NEAR(static_cast<double>(Gold() - gold), shown, 2);
}

TEST_F(LivingYardJourney, APondThatRisesHoldsWhatWasInItAndFillsAgain)
{
    StartAsVeteran();
    // Copied as a number, because the container changes with the requests below.
    const int held = PlayerHome::Instance().waterContainer->saveMoney;
    ASSERT_GT(held, 0);
    NetManager::RequestWaterContainerLevel({});
    Settle();
    EXPECT_EQ(PlayerHome::Instance().waterContainer->level, 2);
    // The rise alone neither pays out nor loses what the pond holds. Only the award request after
    // it empties the pond.
    EXPECT_EQ(PlayerHome::Instance().waterContainer->saveMoney, held);
    NetManager::RequestWaterContainerAward();
    Settle();
    EXPECT_EQ(PlayerHome::Instance().waterContainer->saveMoney, 0);
    MoveClock(TimeSpan::FromSeconds(2 * 3600));
    Wait(2);
    EXPECT_GE(PlayerHome::Instance().waterContainer->saveMoney, held);
}

TEST_F(LivingYardJourney, AVipsAnimalsWorkFasterAndLongerAndPayWhatTheirBubblesShow)
{
    constexpr int kShiba = Animals::Type(Species::Shiba), kHours = 12;
    StartAsVeteran();
    const auto collect = [this] {
        const int64_t gold = Kit::Owned(Kit::kGold);
        NetManager::RequestGetAnimalHangUpAward({ kShiba }, {});
        Settle();
        return Kit::Owned(Kit::kGold) - gold;
    };
    // Empties the bubble, so that the next collection holds exactly one hour.
    collect();
    MoveClock(TimeSpan::FromSeconds(3600));
    const int64_t usual = collect();
    OnServer([](Player& him) {
        Payments::AddVipExp(him, 2000);
        him.State<GuildStudies>().progress[Util::HangUpAdd] = 1;
    });
    // Clears what was earned around the change of rate, so that the twelve hours below count from
    // nothing and at the new rate alone.
    collect();
    MoveClock(TimeSpan::FromSeconds(kHours * 3600));
    const double shown = Earned();
    // More than twelve usual hours with a fifth on top. If the usual hour were 360, that would be
    // 12 * 360 * 6 / 5 = 5184. An animal that stopped before the twelfth hour would fall short of
    // it.
    EXPECT_GT(shown, kHours * usual * 6 / 5);
    EXPECT_NEAR(static_cast<double>(collect()), shown, 10);
}

TEST_F(LivingYardJourney, TheSignsListAddsUpToWhatTheSignSays)
{
    StartAsVeteran();
    Tap("FR_Total");
    Wait(1);
    Shot("yard-earners");
    const auto coinsAt = [this](const Where& label) {
        const std::string text = Read(label); // "+6/分钟"
        // The plus sign is cut off and std::stoi stops at the slash, so "+6/分钟" gives 6.
        return std::stoi(text.substr(1));
    };
    const int each = coinsAt("Earners/0/LB_Value"), all = coinsAt("FR_Gold/LB_Value");
    // Each row has one level label, so their count is the number of earners. With 6 a minute and
    // five rows the sign would have to say 30.
    EXPECT_EQ(all, each * Count("Earners/LB_GrowLevel")); // nobody has grown yet
}

TEST_F(LivingYardJourney, AnAnimalGrowsByItsMissions)
{
    StartAsVeteran();
    OnServer([](Player& him) { him.Did(Deeds::kStageWon, 2, 1); });
    WaitFor("BT_Mission/Finger");
    Tap("10028/FR_RedNotice");
    Tap("攒零花钱/BT_Go");
    EXPECT_FALSE(Shows("FR_InfoNew")); // coins are collected here
    WaitFor("BT_GoldGet");
    OnServer([](Player& him) {
        him.Did(Deeds::kCoinsCollected, 2);
        him.Did(Deeds::kAnimalCaredFor, 1);
    });
    Tap("10028/FR_RedNotice");
    Wait(1);
    Shot("yard-detail");
    // The order matters: the three missions come before the upgrade they allow. Each tap brings a
    // reward window, which has to go before the next button can be reached.
    for (const auto* row : { "Missions/0/BT_Get", "Missions/1/BT_Get", "Missions/2/BT_Get", "BT_Upgrade" }) {
        Tap(row);
        PutRewardsAway();
    }
    EXPECT_EQ(PlayerUnits::Instance()._newActorDic.Get(10028)->growStep, 2);
    Tap("FR_InfoNew/BT_Close");
    Wait(1);
    Shot("yard-names");
}

TEST_F(LivingYardJourney, WithTheLevelOfWishesComesTheFirst)
{
    constexpr int kLevelTwelve = 3300;
    StartAsNewcomer();
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kLevelTwelve } }); });
    Wait(1);
    // Stops the test on an empty list, which the next line would index. The level is printed to
    // show whether the experience was enough.
    ASSERT_EQ(PlayerHome::Instance().petPassivityList.size(), 1U) << PlayerLevel::Instance().Level;
    EXPECT_TRUE(PlayerUnits::Instance()._newActorDic.Contains(PlayerHome::Instance().petPassivityList[0]->typeId));
}

TEST_F(LivingYardJourney, WhoJoinsByPiecesIsAnnounced)
{
    StartAsNewcomer();
    OnServer([](Player& him) { Rewards::Give(him, { { Animals::PieceItem(Species::Cat), 60 } }); });
    WaitFor("UI_Get");
    Wait(1);
    Shot("yard-joined");
    // Sixty pieces were given, yet the window has to name the animal they make and not the pieces.
    EXPECT_EQ(Read("UI_Get/Grid/[0]/LB_Name"), Kit::ItemName(Animals::Item(Species::Cat)));
}

TEST_F(LivingYardJourney, ANewAnimalBeginsToGrowWhenItJoins)
{
    StartAsNewcomer();
    // The growth levels of all animals together, so one that joins at its first level raises the
    // sum by one.
    const int grown = Util::AllPetGrowLevel();
    OnServer([](Player& him) { Rewards::Give(him, { { Animals::Item(Species::Cat), 1 } }); });
    Wait(1);
    EXPECT_EQ(Util::AllPetGrowLevel(), grown + 1);
}

TEST_F(LivingYardJourney, TheBowlRisesAfterALostReply)
{
    StartAsVeteran();
    Tap("BT_Food");
    Wait(1);
    Shot("yard-bowl");
    // The first request gets no reply. The long wait lets the client give it up, so that the
    // second tap is heard again.
    Ignore(2456);
    Tap("BT_Upgrade");
    Wait(21);
    AnswerAgain();
    Tap("BT_Upgrade");
    // Two taps, but one rise: the level is 2 and not 3.
    EXPECT_EQ(PlayerHome::Instance().foodContainer->level, 2);
}

TEST_F(LivingYardJourney, GoldThatComesWhileTheBowlIsOpenPaysForItsRise)
{
    StartAsVeteran();
    const auto gold = static_cast<int>(Gold());
    // Takes exactly what he owns, so that the bowl opens with its button barred. The same sum
    // comes back while the panel is open, and the panel has to notice it by itself.
    OnServer([=](Player& him) { Rewards::Take(him, { { Rewards::kGold, gold } }); });
    Tap("BT_Food");
    WaitFor("BT_Cant");
    OnServer([=](Player& him) { Rewards::Give(him, { { Rewards::kGold, gold } }); });
    Tap("BT_Upgrade");
    EXPECT_EQ(PlayerHome::Instance().foodContainer->level, 2);
}

TEST_F(LivingYardJourney, AnIdleTeamBringsWhatThePreviewShows)
{
    StartAsVeteran();
    Open(UIID_StageNew);
    Wait(3);
    // Three hours, given in ticks.
    MoveClock(TimeSpan(3 * 3600 * TimeSpan::kTicksPerSecond));
    Wait(1);
    Shot("idle-map");
    Tap("BT_Idle");
    Shot("idle-finds");
    // Added up before the claim, which empties the list of gifts. The assertion below makes sure
    // that the gift isn't zero, since otherwise the final comparison would prove nothing.
    const int64_t expected = Gold() + ToInt(PlayerHome::Instance().GetHangUpGiftDic().Get(Kit::kGold));
    ASSERT_GT(expected, Gold());
    Tap("FR_Return/BT_OK");
    WaitFor("UI_Get");
    EXPECT_EQ(Gold(), expected);
    EXPECT_EQ(PlayerHome::Instance().GetHangUpGiftDic().Size(), 0u);
}

/// Looking at the elite stages moves the team there.
TEST_F(LivingYardJourney, OnAnEliteStageTheTeamGathersOnAndAQuickBattleAddsOneFightsDrops)
{
    constexpr int kPieces = 50025, kWhetstone = 81112; // of the farthest elite stage that is open
    StartAsVeteran();
    Open(UIID_StageNew);
    Tap("BT_Idle"); // what he has found before
    Tap("FR_Return/BT_OK");
    Tap("UI_Get/SP_BgMask");
    Wait(2);
    Tap("FR_Switch/BT_Hard");
    Wait(1);
    // The three hours count from the claim above. Without that claim the finds of the earlier
    // stage would be mixed in.
    MoveClock(TimeSpan::FromSeconds(3 * 3600));
    const int64_t pieces = Kit::Owned(kPieces), stones = Kit::Owned(kWhetstone);
    const auto experience = [] { return PlayerLevel::Instance().Exp; };
    const int64_t learnt = experience();
    Tap("BT_Idle");
    Shot("idle-elite");
    Tap("FR_Return/BT_OK");
    PutRewardsAway();
    // One whetstone a minute makes 180 in three hours. The tolerance of 1 covers the time that
    // passes while the test taps.
    EXPECT_NEAR(Kit::Owned(kWhetstone) - stones, 180, 1);
    EXPECT_GT(experience(), learnt);
    // Idle time brings no pieces. Only the quick battle further down adds one, as a fight that was
    // won would.
    EXPECT_EQ(Kit::Owned(kPieces), pieces);
    const int64_t gold = Gold();
    Tap("BT_Idle");
    Tap("BT_Quick");
    Shot("quick-elite");
    Tap("BT_Free");
    PutRewardsAway();
    EXPECT_EQ(Kit::Owned(kPieces), pieces + 1);
    // The gold of a quick battle is that of kMinutes of idling at 11 times MONEY_RATE a minute.
    EXPECT_EQ(Gold() - gold, 11 * GameDefines::MONEY_RATE * QuickBattles::kMinutes);
}

TEST_F(LivingYardJourney, WithTheMonthCardChestsUnlockOneAfterTheOther)
{
    constexpr int kSmallCard = 20025, kFee = 60; // for five hours
    // Reads the list anew at each call, so the same slot can be compared before and after a chest
    // is opened.
    const auto end
        = [](size_t slot) { return DateTime(PlayerShops::Instance().UnitChestFinishedTimeDataList.at(slot)); };
    StartAsVeteran();
    EXPECT_FALSE(Shows("LB_AutoUnlock"));
    OnServer([](Player& him) { EXPECT_TRUE(Payments::Deliver(him, kSmallCard)); });
    WaitFor("FR_Chests/1/LB_AutoUnlock");
    // Each chest starts when the one before it ends: the second takes 5 hours and the third 8, so
    // the third ends 13 hours after the first.
    EXPECT_EQ((end(1) - end(0)).TotalHours(), 5);
    EXPECT_EQ((end(2) - end(1)).TotalHours(), 8);
    GoHome();
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    Tap("FR_Chests/1");
    Shot("chest-queued");
    EXPECT_FALSE(Shows("BT_AutoOpen"));
    Tap("Fr_OpenChest/BT_Open");
    Tap("BT_Okay");
    WaitUntil("the chest is empty", [] { return PlayerShops::Instance().UnitChestIDList.at(1) == 0; });
    // With the card only the chest's own five hours are paid for, 300 minutes at 5 minutes a
    // diamond, and not the time it waits in the queue.
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - kFee);
    // The opened chest has left the queue and the third has moved up: 8 hours after the first
    // instead of 13.
    EXPECT_EQ((end(2) - end(0)).TotalHours(), 8);

    OnServer([](Player& him) { him.Set("RestAutoChestDays", 0); });
    Restart();
    Tap("FR_Chests/2");
    const double wait = (end(2) - Util::GetCurrentDateTime()).TotalMinutes();
    // More than its own 8 hours, because the first chest is still ahead of it.
    EXPECT_GT(wait, 8 * 60);
    // A begun step of five minutes is paid in full: 480 minutes cost 96 diamonds, 481 cost 97.
    const auto whole = static_cast<int64_t>(std::ceil(wait / 5));
    EXPECT_TRUE(Text::Contains(Read("Fr_OpenChest/BT_Open"), ToText(whole))) << "its whole wait without the card";
    const int64_t left = Kit::Owned(Kit::kDiamonds);
    Tap("Fr_OpenChest/BT_Open");
    Tap("BT_Okay");
    WaitUntil("the chest is empty", [] { return PlayerShops::Instance().UnitChestIDList.at(2) == 0; });
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), left - whole);
}

TEST_F(LivingYardJourney, TheGamesSpeedIsKeptALittleBeyondItsStep)
{
    const struct {
        const char* button;
        int taps;
        const char* told;
        float kept;
    } cases[] = { { "BT_Plus", 1, "x2", 1.252f }, { "BT_Plus", 5, "x6", 2.2f }, { "BT_Reduce", 1, "x5", 1.972f } };
    StartAsVeteran();
    for (const auto& [button, taps, told, kept] : cases) {
        Open(UIID_Speed);
        for (int i = 0; i < taps; ++i) {
            Tap(button);
        }
        EXPECT_TRUE(Says(told));
        Tap("BT_Okay");
        EXPECT_NEAR(GameConfige::GameTimeScalRate, kept, 0.0001f);
    }
}

TEST_F(LivingYardJourney, WhoHidesTheAnimalsReadsAtOnceWhatTheyHaveEarned)
{
    StartAsVeteran();
    Preferences::SetInt("GameHideMainAnimal", 1);
    MoveClock(TimeSpan::FromSeconds(3600));
    Restart();
    Wait(1);
    EXPECT_GT(NumberOr<int>(Read("BT_ExploreGet")), 1000);
}

TEST_F(LivingYardJourney, HiddenAnimalsSprayNoCoinsWhenTheyComeBack)
{
    // The toggle flips whatever is set, so the argument only says what must come of it. A failed
    // assertion leaves this lambda, not the whole test.
    const auto hide = [this](bool hidden) {
        Open(UIID_Speed);
        Tap("UI_Speed/Toggle");
        Tap("UI_Speed/BT_Okay");
        ASSERT_EQ(GameConfige::GameHideMainAnimal, hidden);
    };
    StartAsVeteran();
    MoveClock(TimeSpan::FromSeconds(3600));
    hide(true);
    // The coins are fetched while the animals are hidden, so nothing of that may be left to play
    // when they return.
    Tap("BT_ExploreGet");
    hide(false);
    WaitFor("10028/PetSprite");
    EXPECT_FALSE(Shows("FX_Coins"));
}

TEST_F(LivingYardJourney, AFullPiggyBreaksOnce)
{
    constexpr int kRanked = 1;
    StartAsVeteran();
    OnServer([](Player& him) { him.Did(Deeds::kDuelWon, 3, kRanked); });
    Wait(1);
    // Opening the piggy pays at once, so the sum has to be taken before.
    const int64_t expected = Gold() + PlayerWallet::Instance().EverydayBattleBuffAwardMoney;
    ASSERT_GT(expected, Gold());
    Open(UIID_Piggy);
    Wait(1);
    Shot("piggy");
    PutRewardsAway();
    EXPECT_EQ(Gold(), expected);
    EXPECT_NE(Top(), UIID_Piggy);
}

TEST_F(LivingYardJourney, QuickBattlesGetDearerUntilTheDayTurns)
{
    StartAsVeteran({ .clock = "2027-01-04 22:00" });
    const auto openPanel = [this] {
        Open(UIID_StageNew);
        Tap("BT_Idle");
        Tap("BT_Quick");
    };
    openPanel();
    Shot("idle-quick");
    const int64_t gold = Gold(), diamonds = Kit::Owned(Kit::kDiamonds);
    Tap("BT_Free");
    PutRewardsAway();
    EXPECT_GT(Gold(), gold);
    Tap("BT_Diamond"); // the tap that put the rewards away has left the panel open
    PutRewardsAway();
    // The first battle is free, the next costs 10 diamonds, and the one after it 20.
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - 10);

    Restart();
    openPanel();
    // Still 20 after a restart, so the count of the day isn't lost with the client.
    EXPECT_EQ(Read("BT_Diamond"), "20");
    SetClock("2027-01-05 05:01");
    WaitFor("BT_Free");
}

TEST_F(LivingYardJourney, TheWeekendPaysOnce)
{
    // A Friday, one hour before midnight. The reward can be fetched once Saturday has begun.
    StartAsVeteran({ .clock = "2027-01-08 23:00" });
    Open(UIID_StageNew);
    Tap("BT_StageWeeklyReward");
    EXPECT_FALSE(Shows("FR_Buttom/BT_Get"));
    SetClock("2027-01-09 00:01");
    WaitFor("FR_Buttom/BT_Get");
    Shot("weekend");
    const int64_t expected = Kit::Owned(Kit::kDiamonds) + NumberOr(Read("FR_TotalAward/LB_Num"));
    Tap("FR_Buttom/BT_Get");
    PutRewardsAway();
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), expected);
    Restart();
    Open(UIID_StageWeeklyReward);
    EXPECT_TRUE(Shows("FR_ReceiveAward"));
    EXPECT_FALSE(Shows("FR_Buttom/BT_Get"));
}

TEST_F(LivingYardJourney, AVictoryBringsTheQuestionForARatingOnceADay)
{
    // Going home, away and home again makes sure of a fresh arrival, which is when the windows get
    // their turn.
    const auto asks = [this] {
        GoHome();
        Open(UIID_Mail);
        GoHome();
        Wait(2);
        return Top() == UIID_PingJia;
    };
    StartAsVeteran({ .popUps = true });
    GameConfige::isWin = true;
    int returns = 1; // the others have their turn first
    // The visit is made before the count is checked. The question has to come by the eighth visit,
    // since one on the ninth leaves returns at 9 and fails below.
    while (!asks() && returns < 9) {
        ++returns;
    }
    EXPECT_LT(returns, 9);
    EXPECT_FALSE(asks());
    // A whole day in seconds, after which the question may come again.
    MoveClock(TimeSpan::FromSeconds(86400));
    ASSERT_TRUE(asks());
    Shot("rating-question");
    Tap("给个好评");
    EXPECT_EQ(Top(), UIID_PingJia);
    // The answer is kept at the end of the record as -1, and from then on even a new day doesn't
    // bring the question back.
    EXPECT_TRUE(PlayerProfile::Instance().PingJiaData().ends_with(";-1"));
    MoveClock(TimeSpan::FromSeconds(86400));
    EXPECT_FALSE(asks());
}

TEST_F(LivingYardJourney, EachShortcutOfANewcomerLeadsSomewhere)
{
    StartAsNewcomer();
    OnServer([](Player& him) { him.Set("level", 10); });
    Restart();
    Wait(2);
    const Node& strip = At("FR_NoticeList/gird");
    int shortcuts = 0;
    for (size_t i = 0; i < strip.ChildCount(); ++i) {
        // Copied, because the name is still needed after the tap has led to another screen.
        const std::string name = strip.Child(i)->Name();
        if (!strip.Child(i)->Active() || name == "BT_GoldGet") {
            continue;
        }
        Tap("gird/" + name);
        Wait(1);
        EXPECT_NE(Top(), UIID_Main) << name;
        GoHome();
        ++shortcuts;
    }
    // Guards against a strip whose children were all skipped, in which case the loop would have
    // checked nothing.
    EXPECT_GT(shortcuts, 0);
}

TEST_F(LivingYardJourney, ThePondsCoinsCountAsCollectedOnes)
{
    StartAsVeteran();
    const auto collected = [this] {
        int64_t times = 0;
        // The local is captured by reference and returned right after, which relies on OnServer
        // having run the function by the time it returns.
        OnServer([&](Player& him) { times = him.Total(Deeds::kCoinsCollected); });
        return times;
    };
    const int64_t before = collected();
    Tap("BT_Water/FR_Gold");
    Wait(1);
    // Counts the times and not the coins: emptying the pond is one collection, however much it
    // held.
    EXPECT_EQ(collected(), before + 1);
    WaitUntil("it says so", [this] { return Says("挂机获得："); });
}
