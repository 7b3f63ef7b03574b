/*
 * Plays the tower, the rescue map, the daily stages and other modes through their screens, and
 * compares what is shown with what the managers and the server hold. Taps act on whatever screen
 * is open, so the order of steps and the waits between them are part of each test. Refuse makes
 * one kind of request fail until AnswerAgain, clock moves stand for hours of waiting, and OnServer
 * reaches the server's own player. The RescuePath and RescueFormation tests call the rules
 * directly, without a screen.
 */
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "core/player/PlayerBattle.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "features/missions/MissionManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/RescuePath.h"
#include "features/modes/TrialTowerManager.h"
#include "features/ranks/GradeRules.h"
#include "net/FunctionalSetter.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/Request.h"
#include "net/requests/TrialRequests.h"
#include "standin/Deeds.h"
#include "standin/Player.h"
#include "standin/ranks/grade/GradeRights.h"
#include "tables/ranks/GradeRightTables.h"
#include "tests/journey/Journey.h"
#include "tests/journey/Sight.h"
#include "ui/kit/Price.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/room/FormationJson.h"

class SoloModesJourney : public Journey {
protected:
    // The window has to be awaited first: the loop ends as soon as UI_Get isn't shown, so it would
    // end at once if the rewards were still on their way. It then taps once a second, which also
    // closes further windows that follow.
    void TakeRewards()
    {
        WaitFor("UI_Get");
        for (Wait(1); Shows("UI_Get"); Wait(1)) {
            TapAt({ 0, -340 });
        }
    }
    void Look(std::string_view name)
    {
        Wait(3);
        Shot(name);
    }
    // Relies on a veteran who has passed 12 floors. Floors 13 to 29 are only reported as won, one
    // settled request at a time, and floor 30 alone is fought, so that its result window is the
    // real one.
    void WinTheTopFloor()
    {
        for (int floor = 13; floor < 30; ++floor) {
            NetManager::RequestTrialTowerResult(floor, true);
            Settle();
        }
        Open(UIID_TrialTower);
        Tap("BT_Challenge");
        WinBattle();
        WaitFor("WinTrialTower");
    }
    // Columns and rows count from 1, as in RescuePath, but the nodes count from 0: TapCard(2, 1)
    // taps Map/grid/1/Cards/0.
    void TapCard(int column, int row) { Tap(Format("Map/grid/{0}/Cards/{1}/FR_Visible", column - 1, row - 1)); }
    void BeginFight(int column, int row)
    {
        TapCard(column, row);
        Tap("FR_Go/BT_Go");
        Tap("FR_Normal/BT_Start");
    }
};

TEST_F(SoloModesJourney, FloorsAreClimbedUntilADefeatAndTheirRewardsGather)
{
    StartAsVeteran();
    const TrialTowerManager& tower = TrialTowerManager::Instance();
    Open(UIID_TrialTower);
    Look("tower");
    Tap("BT_Challenge");
    WinBattle();
    Look("tower-floor");
    Tap("LB_Contine");
    EXPECT_EQ(tower.currentPass, 13);
    AwaitTurn();
    ATKAndDamage& part = *Battle().RightATKList().front();
    const float life = part.Hp;
    part.TakeDamage(DamageInfo::Direct(1), DamageType::石头, false, false);
    EXPECT_FLOAT_EQ(life - part.Hp, 3) << "whatever number this floor's rule has";
    LoseBattle();
    Tap("Losep/BUTTONS/back");
    WaitFor("UI_TrialTower");
    EXPECT_EQ(tower.currentPass, 13);

    constexpr int kTowerCoin = 80020;
    const int64_t coins = Kit::Owned(kTowerCoin);
    // A refused claim must neither pay nor use up the gathered hours; the next claim shows that
    // they are still there.
    Refuse(2444);
    Tap("SP_Mop/BT_Get");
    EXPECT_EQ(Kit::Owned(kTowerCoin), coins);
    AnswerAgain();
    MoveClock(TimeSpan::FromSeconds(10 * 3600));
    Tap("SP_Mop/BT_Get");
    TakeRewards();
    // A day brings 2880 and 360 more for each passed floor, 7560 at floor 13, so half a day brings
    // 3780. The clock moved by 10 hours only; the other 2 had gathered before. At 5.25 coins a
    // minute, the tolerance of 10 allows for about two minutes of play.
    EXPECT_NEAR(Kit::Owned(kTowerCoin) - coins, (2880 + 360 * 13) / 2, 10); // 12 hours
    Tap("SP_Mop/BT_Get");
    EXPECT_TRUE(Says("还没有攒下什么"));

    const auto isSuggested = [this] {
        Open(UIID_NewMode);
        return Shows("FR_NoticeList/BT_Trial");
    };
    // The claim above has just emptied the tower, so there is nothing to remind him of until more
    // hours have gathered.
    EXPECT_FALSE(isSuggested());
    MoveClock(TimeSpan::FromSeconds(3 * 3600));
    EXPECT_TRUE(isSuggested());
    Open(UIID_TrialTower);
    Tap("FR_ChestGet");
    Look("tower-gathered");
    EXPECT_TRUE(Says("已挂机 03:00"));
    Tap("FR_GetDetail/BT_Close");

    Tap("BT_Gift");
    Look("tower-gifts");
    // Taking the fourth gift takes the three before it too. The list is read after a restart, so
    // it has to come from what was saved.
    Tap("Gifts/3/BT_Get");
    TakeRewards();
    Restart();
    EXPECT_EQ(TrialTowerManager::Instance().giftGetedList, (std::vector { 1, 2, 3, 4 }));
}

TEST_F(SoloModesJourney, TheFightsBetweenWhichTheRescueLetsHimChooseDiffer)
{
    StartAsVeteran();
    for (const auto& [column, events] : RescueModeManager::Instance().eventDic) {
        std::set<std::string> teams;
        size_t fights = 0;
        for (const RescueEventInfo& event : events) {
            if (event.eventId == RescuePath::kFight || event.eventId == RescuePath::kHardFight) {
                // Equal formations give equal text and fall together in the set: two fights
                // against one team would leave 1 team for 2 fights.
                teams.insert(Util::GetFormationToJson(*RescueModeManager::EnemyOf(event).formation));
                ++fights;
            }
        }
        EXPECT_EQ(teams.size(), fights) << column;
    }
}

TEST_F(SoloModesJourney, TheTowersCoinsAreSpentInItsShop)
{
    constexpr int kTowerCoin = 80020, kStone = 81118;
    StartAsVeteran();
    const int64_t coins = Kit::Owned(kTowerCoin), stones = Kit::Owned(kStone);
    Open(UIID_TrialTower);
    Tap("BT_Shop");
    Tap("突破石/BT_Buy");
    Look("tower-shop");
    Tap("BT_Okay");
    TakeRewards();
    EXPECT_EQ(Kit::Owned(kTowerCoin), coins - 300);
    EXPECT_EQ(Kit::Owned(kStone), stones + 5);
    Tap("UI_AllShops/BT_Close");
    EXPECT_EQ(Top(), UIID_TrialTower);
}

TEST_F(SoloModesJourney, ATicketIsWorthTwiceAsMuchAtTheWeekend)
{
    // With 12 floors passed a day is worth 7200, so 2 hours bring 600 and 4 hours 1200.
    constexpr int kTowerCoin = 80020, kPerDay = 2880 + 360 * 12;
    StartAsVeteran({ .clock = "2027-01-08 23:00" });
    Open(UIID_TrialTower);
    for (const int hours : { 2, 4 }) {
        const int64_t coins = Kit::Owned(kTowerCoin);
        EXPECT_EQ(Shows("FR_Double"), hours == 4);
        Tap("BT_Ticket");
        TakeRewards();
        EXPECT_EQ(Kit::Owned(kTowerCoin) - coins, kPerDay * hours / 24);
        // From Friday night to Saturday morning. The screen stays open, so the second round also
        // checks that FR_Double appears without opening it again.
        SetClock("2027-01-09 10:00");
        Look("tower-weekend");
    }
}

TEST_F(SoloModesJourney, TheTopFloorEndsWithAResult)
{
    StartAsVeteran();
    WinTheTopFloor();
    Look("tower-top");
    Tap("5_BUTTONS/5");
    WaitFor("UI_TrialTower");
    EXPECT_EQ(TrialTowerManager::Instance().historyMaxPass, 30);

    constexpr int kClimb = 10;
    const auto steps = [] { return MissionManager::Instance().GetMissionInfo(kClimb)->step; };
    MoveClock(TimeSpan::FromSeconds(24 * 3600));
    // The floor won a day earlier no longer counts for the mission, so the step that follows can
    // only come from the claim.
    EXPECT_EQ(steps(), 0);
    Tap("SP_Mop/BT_Get");
    TakeRewards();
    EXPECT_EQ(steps(), 1) << "there is no floor left to fight on";
}

TEST_F(SoloModesJourney, AFloorThatWasPassedBeforeCanBeSkipped)
{
    StartAsVeteran();
    WinTheTopFloor();
    NetManager::RequestTrialTowerReset();
    Settle();
    EXPECT_FALSE(Shows("BT_Toggle"));
    // The game hides the button here, so it is shown by hand to reach the skipping behind it.
    View(At("WinTrialTower"))["BT_Toggle"].Show();
    Tap("BT_Toggle");
    // The reset put currentPass to 0. A refused skip must leave it there, and the same tap must
    // work once requests are answered again.
    Refuse(3408);
    Tap("5_BUTTONS/5");
    EXPECT_EQ(TrialTowerManager::Instance().currentPass, 0);
    AnswerAgain();
    Tap("5_BUTTONS/5");
    EXPECT_EQ(TrialTowerManager::Instance().currentPass, 1);
}

TEST_F(SoloModesJourney, TheGradeGrantsASweepAndAFight)
{
    StartAsVeteran();
    // PaidSweeps lies below zero by the number of free sweeps left. It is read before the
    // upgrades, because the loop below adds the grade's share itself and would otherwise count it
    // twice.
    const int free = -DailyChallengeManager::Instance().PaidSweeps(1);
    for (const DataGradeRight& right : TableGradeRight::Instance().Values()) {
        // Each request raises a right by one level, so it is repeated up to MaxLevel. Rights of a
        // LevelID above 4 are left alone.
        for (int step = 0; right.LevelID <= 4 && step < right.MaxLevel(); ++step) {
            Request(3453, FunctionalSetter(GradeRules::Upgrade, static_cast<int>(right.ID)));
            Settle();
        }
    }
    const auto ofGrade = [this](GradeType right) {
        int times = 0;
        OnServer([&](Player& him) { times = ToInt(GradeRights::Of(him, right)); });
        // A right that grants nothing would let the loops below pass without testing the grade.
        EXPECT_GT(times, 0);
        return times;
    };
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    Open(UIID_DailyChallenge);
    for (int sweep = 0; sweep < free + ofGrade(GradeType::DailyChangeFreeCount); ++sweep) {
        Tap("Stages/0/BT_6_SwapFree");
        TakeRewards();
    }
    EXPECT_FALSE(Shows("BT_6_SwapFree"));
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds);

    GoHome();
    Open(UIID_CoopeationBoss);
    Tap("FR_Choose/0/BT_Enter");
    // Three fights come without any grade. Each tap must take exactly one from the rest, and the
    // ASSERT stops at the first count that is off.
    for (int left = 3 + ofGrade(GradeType::JoinBattleChange); left > 0; --left) {
        ASSERT_EQ(P2VEData::Instance().GetStageBattleRestCount(1001), left);
        Tap("BT_Operation");
        TakeRewards();
    }
    EXPECT_EQ(P2VEData::Instance().GetStageBattleRestCount(1001), 0);
}

TEST_F(SoloModesJourney, ADailyStageIsWonThenSweptFreeThenPaidThenNoMore)
{
    StartAsVeteran();
    DailyChallengeManager& daily = DailyChallengeManager::Instance();
    Open(UIID_DailyChallenge);
    Tap("FR_LeftButton/3");
    Tap("Stages/0/BT_5_Battle");
    WinBattle();
    WaitFor("WinDailyChallenge");
    Look("daily-won");
    Tap("WinDailyChallenge/10_bg");
    Look("daily");
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    const int others = daily.PaidSweeps(1);
    ASSERT_LT(daily.PaidSweeps(3), 0); // the tab is that of the battle
    Tap("BT_OnceSwap");
    TakeRewards();
    EXPECT_EQ(daily.PaidSweeps(3), 0);
    EXPECT_EQ(daily.PaidSweeps(1), others) << "the other tabs keep theirs";
    EXPECT_TRUE(Shows("BT_OnceSwap/SP_RedNotice")) << "he can pay for the next";
    Look("daily-swept");
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds);
    // Read before anything is paid, so it covers all the paid sweeps, including the one for 10
    // diamonds that comes next. That is why the last comparison subtracts cost alone. If that
    // sweep is the only one, cost is 10 and the branch below is skipped.
    const int cost = daily.CheckOnekeySweep(3).cost;
    Tap("Stages/0/BT_7_SwapDiamond");
    TakeRewards();
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - 10);
    if (daily.CheckOnekeySweep(3).count > 0) {
        Tap("BT_OnceSwap");
        Tap("确定");
        TakeRewards();
    }
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds - cost);
    EXPECT_FALSE(Shows("BT_7_SwapDiamond"));
}

TEST(RescuePath, TheNumberOfAnEventThatIsAloneDoesntMatter)
{
    // Columns 1 and 9 hold a single event, which may be numbered 0 or 1. Way has to give the same
    // answer for both.
    for (const int lone : { 0, 1 }) {
        EXPECT_EQ(RescuePath::Way(1, lone, 1), 1);
        EXPECT_EQ(RescuePath::Way(1, lone, 2), 2);
        EXPECT_EQ(RescuePath::Way(8, 1, lone), 2);
        EXPECT_EQ(RescuePath::Way(8, 2, lone), 1);
    }
    EXPECT_EQ(RescuePath::Way(3, 3, 1), 0);
}

TEST_F(SoloModesJourney, TheRescueMapIsCrossedWithAFriendABuffAndADefeat)
{
    StartAsVeteran();
    RescueModeManager& rescue = RescueModeManager::Instance();
    Open(UIID_RescueMode);
    Look("rescue");
    EXPECT_NE(Read("Map/grid/3/Cards/0/LB_Title"), Read("Map/grid/3/Cards/1/LB_Title")) << "both are still covered";
    TapCard(2, 1);
    Look("rescue-fight");
    Tap("FR_Go/BT_Go");
    std::map<int, int64_t> promised; // with what he has
    for (const auto& cell : At("FR_Detail/Awards").AllBelow<FloatGoodsItemInstance>(false)) {
        // The sum is taken before the fight, as Owned changes with the win. The + 1 steps over the
        // first character of the label, where atoi would otherwise begin.
        promised[cell->Item()]
            = Kit::Owned(cell->Item()) + std::atoi(Sight::Words(*Sight::Labels(cell->GetNode()).at(0)).c_str() + 1);
    }
    EXPECT_FALSE(promised.empty());
    Tap("FR_Normal/BT_Start");
    WinBattle();
    WaitFor("WinRescueMode");
    Wait(2);
    for (const auto& [item, count] : promised) {
        EXPECT_EQ(Kit::Owned(item), count) << item;
    }
    Tap("WinRescueMode/10_bg");
    WaitFor("FR_ChooseBuff");
    Look("rescue-buff");
    Tap("Offered/0");
    EXPECT_EQ(rescue.buffList.size(), 1u);

    // From row 1 of column 2 the ways lead to rows 1 and 2 of column 3, so row 3 is turned down
    // and row 2 is open.
    TapCard(3, 3);
    EXPECT_TRUE(Says("还走不到那里"));
    TapCard(3, 2);
    Tap("确定");
    TakeRewards();
    while (Shows("FR_GetAnimal")) {
        Wait(1);
        TapAt({ 0, -340 });
    }
    // An ASSERT, because the next line reads the first entry.
    ASSERT_EQ(rescue.GetCanTempActorList().size(), 1u);
    const int friendId = rescue.GetCanTempActorList()[0].typeId;

    BeginFight(4, 2);
    AwaitTurn();
    EXPECT_TRUE(std::ranges::any_of(PlayerBattle::Instance()._leftFormation->actorsDic,
        [=](const auto& animal) { return animal.value->typeId == friendId; }));
    LoseBattle();
    Tap("Losep/BUTTONS/back");
    WaitFor("UI_RescueMode");
    EXPECT_FALSE(rescue.hurtList.empty());
    // A defeat doesn't move him on: he stands before column 4, and columns 4 to 9 make 6.
    EXPECT_EQ(Read("BT_OneKey/SP_Count"), "6") << "columns are left";
    Look("rescue-hurt");
    Tap("BT_Phone");
    Tap("FR_PhoneAsk/BT_Okay");
    EXPECT_TRUE(rescue.hurtList.empty());

    const auto fights = [this] {
        int64_t fights = 0;
        OnServer([&](Player& him) { fights = him.Total(Deeds::kRescueFought); });
        return fights;
    };
    // The server's total is taken after the lost fight, so that only the fights of the one-key run
    // are counted.
    const int64_t before = fights();
    Tap("BT_OneKey");
    Tap("确定");
    TakeRewards();
    while (Shows("FR_Win")) {
        Wait(1);
        TapAt({ 0, -340 });
    }
    EXPECT_EQ(fights(), before + 4) << "each counts, and so does the boss";
    Tap("BT_OneKey");
    EXPECT_TRUE(Says("整张地图都走完了"));
    Tap("BT_Chest");
    Tap("FR_RewardDetail/BT_Get");
    EXPECT_TRUE(rescue.isGetBossAward);
    TakeRewards();
    EXPECT_FALSE(Shows("BT_OneKey"));

    const auto chestWhenTold = [this](bool taken) {
        OnServer([=](Player& him) { him.Push(2467, { { "isGet", taken } }); });
        Wait(1);
        return Sight::Find("BT_Chest").at(0)->Get<Sprite>()->SpriteName();
    };
    // The chest has already been taken, so the client is first told otherwise to get the closed
    // picture. Then the message alone, without a claim, has to change it.
    const std::string closed = chestWhenTold(false);
    EXPECT_NE(chestWhenTold(true), closed) << "its answer was lost";
}

TEST_F(SoloModesJourney, AFightEndsThoughTheRescueMapHasChangedMeanwhile)
{
    StartAsVeteran({ .clock = "2027-01-05 04:50" });
    Open(UIID_RescueMode);
    BeginFight(2, 1);
    AwaitTurn();
    // The map changes at 05:00, in the middle of the battle. The result must still be accepted,
    // and card (2, 1) can then be opened again on the new map.
    SetClock("2027-01-05 05:00");
    Wait(2);
    WinBattle();
    WaitFor("WinRescueMode");
    Tap("WinRescueMode/10_bg");
    TapCard(2, 1);
    EXPECT_TRUE(Shows("FR_Detail"));
    // The next change comes while a card's details are open, and they have to close, since they
    // belong to the old map.
    SetClock("2027-01-06 05:00");
    Wait(2);
    EXPECT_FALSE(Shows("FR_Detail"));
}

TEST_F(SoloModesJourney, ABattleWhoseResultIsRefusedHasAWayOut)
{
    StartAsVeteran({ .clock = "2027-01-04 18:00" });
    // The request is refused before the defeat, because the result is sent when the battle ends.
    // After the wait the battle must offer a button to leave by. Answers come back before GoHome,
    // so the next mode starts undisturbed.
    const auto loseUnanswered = [this](int request) {
        Refuse(request);
        LoseBattle();
        Wait(12);
        Tap("8_Replay/1");
        AnswerAgain();
        GoHome();
    };
    Open(UIID_TrialTower);
    Tap("BT_Challenge");
    loseUnanswered(2442);
    Open(UIID_RescueMode);
    BeginFight(2, 1);
    loseUnanswered(2472);
    Open(UUID_WorldPvBoss);
    Tap("BT_Start");
    loseUnanswered(4017);
    Open(UIID_Guild);
    Tap("FR_Buttons/BT_Battle");
    Tap("BT_Mode_1");
    Tap("BT_Attack");
    loseUnanswered(2170);
}

TEST(RescuePath, AWayLeadsOnlyToTheTwoNeighboursInTheNextColumn)
{
    // Way 1 or 2 names the branch taken, 0 means there is none. Where the columns widen, row r
    // leads to r by way 1 and to r + 1 by way 2: (4, 2) reaches 2 and 3. Where they narrow, it
    // leads to r - 1 by way 1 and to r by way 2: (3, 2) reaches 1 and 2, while (3, 1) has only way
    // 2 and (3, 3) only way 1.
    const struct {
        int column, from, to, way;
    } cases[] = { { 1, 1, 1, 1 }, { 1, 1, 2, 2 }, { 3, 1, 1, 2 }, { 3, 1, 2, 0 }, { 3, 2, 1, 1 }, { 3, 2, 2, 2 },
        { 3, 3, 1, 0 }, { 3, 3, 2, 1 }, { 3, 3, 3, 0 }, { 4, 1, 1, 1 }, { 4, 1, 3, 0 }, { 4, 2, 2, 1 }, { 4, 2, 3, 2 },
        { 8, 1, 1, 2 }, { 8, 2, 1, 1 } };
    for (const auto& each : cases) {
        EXPECT_EQ(RescuePath::Way(each.column, each.from, each.to), each.way) << each.column << each.from << each.to;
    }
}

TEST(RescueFormation, FreePlacesGoFirstThenThoseOfTheHurtAndNoMoreThanThereAre)
{
    Dict<int, Ptr<NewActorData>> animals;
    for (const int place : { 1, 2, 5, 8, 9 }) {
        animals[place] = MakePtr<NewActorData>();
        animals[place]->typeId = 10000 + place;
    }
    RescueModeManager& rescue = RescueModeManager::Instance();
    // The typeId is 10000 plus the place, so the hurt animal is the one on place 2. Place 12 is
    // the only free one and comes first, then 2.
    rescue.hurtList = { 10002 };
    EXPECT_EQ(rescue.GetRandomPosId(2, animals), (std::vector { 12, 2 }));
    // Eight are asked for, but there are only the free place and the five taken ones, so 6 come
    // back. They are sorted because the order among the healthy is random.
    std::vector<int> all = rescue.GetRandomPosId(8, animals);
    std::ranges::sort(all);
    EXPECT_EQ(all, (std::vector { 1, 2, 5, 8, 9, 12 }));
}
