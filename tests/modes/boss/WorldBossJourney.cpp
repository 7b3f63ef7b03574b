/*
 * Plays the fight against the world boss through the screens: fighting, sweeping, buying another
 * try and claiming a goal, and what the clock, a slow line and incoming news do to the page.
 * Scores are read from WorldBossData and rewards from the player's own records, so the tests see
 * what the client holds as well as what it shows.
 */
#include "core/EventManager.h"
#include "core/events/Modes.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/SocialRecords.h"
#include "features/modes/boss/WorldBossData.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "tests/journey/Journey.h"
#include "tests/journey/tour/TourHint.h"

const TourHint kRivalsHaveChineseNames(UUID_WorldPvBoss, { .meant = { "is your friend now" } });

class WorldBossJourney : public Journey { };

TEST_F(WorldBossJourney, FightSweepBuyAndClaim)
{
    StartAsVeteran({ .clock = "2027-01-04 18:00" });
    Open(UUID_WorldPvBoss);
    Tap("BT_Skip");
    EXPECT_FALSE(Shows("SP_Gou")) << "nothing to sweep with yet";
    // Refused, the start must leave him on the page, and after AnswerAgain the same button has to
    // work.
    Refuse(4029);
    Tap("BT_Start");
    EXPECT_EQ(Top(), UUID_WorldPvBoss);
    AnswerAgain();
    Wait(4);
    Shot("world-boss");

    Tap("BT_Start");
    PlayBattle();
    WaitFor("3_WIN_LOSE_WorldBoss");
    const int best = PlayerEvents::Instance().WorldPvBossHighHurt;
    ASSERT_GT(best, 0);
    EXPECT_EQ(Read("3_WIN_LOSE_WorldBoss/LB_Damage"), ToText(best));
    Tap("5_BUTTONS/1");

    Tap("BT_Skip");
    Tap("BT_Start");
    const WorldBossData& data = WorldBossData::Instance();
    // The sweep scores as much as the best fight, so fight and sweep together make 2 * best.
    // OwnRank counts from 1, the list from 0.
    EXPECT_EQ(data.PersonRankList.at(data.OwnRank() - 1).Score, 2 * best);
    EXPECT_LT(data.PersonRankList.at(0).Score, 12 * best) << "out of reach of the fights that can be bought";

    Restart();
    Open(UUID_WorldPvBoss);
    const auto diamonds = PlayerWallet::Instance().RmbDiamond;
    Tap("BT_Start");
    Tap("确定");
    EXPECT_EQ(PlayerWallet::Instance().RmbDiamond, diamonds - 20);
    EXPECT_EQ(Read("FR_Times/Label"), "剩余次数 1/2");

    Tap("BT_Rank");
    Shot("world-boss-goals");
    Tap("Goals/0/BT_Get");
    EXPECT_EQ(PlayerEvents::Instance().WorldPvBossGetAwardList, std::vector { 1 });
}

TEST_F(WorldBossJourney, TheClockTellsWhoComesAndWhen)
{
    StartAsVeteran({ .clock = "2027-01-04 05:30" });
    Open(UUID_WorldPvBoss);
    EXPECT_TRUE(Shows("BT_Wait") && !Shows("BT_Start") && Says("后开启"));
    EXPECT_NEAR(UI_WorldPvBoss::GetStartTime().TotalMinutes(), 30, 1);
    // The boss changes between 03:00 and 05:30 and not at midnight: at 03:00 on the 7th it is
    // still number 8 of the day before, at 05:30 it is number 2.
    const std::pair<const char*, int> bosses[] = { { "2027-01-04 05:40", 7 }, { "2027-01-04 12:00", 1 },
        { "2027-01-06 12:00", 8 }, { "2027-01-07 03:00", 8 }, { "2027-01-07 05:30", 2 }, { "2027-01-09 12:00", 9 } };
    for (const auto& [time, boss] : bosses) {
        SetClock(time);
        EXPECT_EQ(UI_WorldPvBoss::WeekId(), boss) << time;
    }
    GoHome();
    Open(UUID_WorldPvBoss);
    Wait(4);
    EXPECT_TRUE(Says("【S")) << Read("FR_Left");
    EXPECT_FALSE(Says("伤害榜首"));
    Shot("world-boss-shared");
    Tap("BT_MultiServerList");
    EXPECT_EQ(Count("LB_ServerName"), 4);
}

TEST_F(WorldBossJourney, TheDaysPlaceIsPaidAndACutOffFightCountsAsFarAsItCame)
{
    StartAsVeteran({ .clock = "2027-01-04 06:10" });
    NetManager::RequestDevilBattle();
    // The fight is never finished: 3000 damage is reported, then the client restarts. A minute
    // later the damage has to stand as his score.
    NetManager::RequestBattleAttack(3000);
    Settle();
    Restart();
    Wait(62);
    const WorldBossData& data = WorldBossData::Instance();
    EXPECT_EQ(data.ownScore, 3000);
    const int early = data.OwnRank();
    ASSERT_GT(early, 0);
    SetClock("2027-01-05 05:01");
    Wait(2);
    Restart();
    int place = 0;
    for (const Ptr<PlayerSocial::MailData>& letter : PlayerSocial::Instance().GetMails(false)) {
        const std::vector<std::string> lines = Text::Split(letter->mailMsg, "\n");
        // The letter is known by its first line and carries the place in its last. Any other
        // letter leaves place as it was, and if none fits, the 0 fails the check below, as early
        // is above 0.
        place = lines.front() == "你的伤害名次：" ? std::atoi(lines.back().c_str()) : place;
    }
    EXPECT_GT(place, early) << "the others have fought since";
}

/// Its news are asked for every few seconds, and may take longer than that.
TEST_F(WorldBossJourney, ASlowLineLocksNobodyIn)
{
    StartAsVeteran({ .clock = "2027-01-04 18:00" });
    Open(UUID_WorldPvBoss);
    Deliver(Delivery::Late);
    Wait(20);
    Tap("BT_Back");
    EXPECT_NE(Top(), UUID_WorldPvBoss);
}

TEST_F(WorldBossJourney, TheBarSinksButRestsAfterEachOwnRecord)
{
    StartAsVeteran({ .clock = "2027-01-04 18:00", .english = true });
    Open(UUID_WorldPvBoss);
    const std::string life = Read("FR_BossBlood");
    // Twelve seconds pass with news every three, and the bar must not move. Eight seconds without
    // any are then enough for it to sink.
    for (int pushes = 0; pushes < 4; ++pushes) {
        EventManager::Instance().SendEvent(EID_RefreshMyWorldPvBossData);
        Wait(3);
    }
    EXPECT_EQ(Read("FR_BossBlood"), life);
    Wait(8);
    EXPECT_NE(Read("FR_BossBlood"), life);

    Tap("BT_Start");
    AwaitTurn();
    Shot("world-boss-battle");
    EXPECT_EQ(Read("FR_Monster/LB_BossName"), "Lion Behind the Clouds");
}
