/*
 * Plays battles to their end while the server refuses, ignores or delays the result, then checks
 * that the player gets home and that the result is counted once. Each entry of kKinds knows how
 * its fight begins and which action reports it, and the parameterised tests run over that table.
 * Their steps are shared: begin, await the turn, disturb server or line, let Decide name the
 * winner, and leave through LeaveByAnyButton, which also makes the server answer again. The
 * remaining tests play single cases with souls, the tower, friends, stages and lost results.
 */
#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/modes/WorldBossBattleManager.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerData.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PropRecords.h"
#include "core/player/StageRecords.h"
#include "engine/storage/Preferences.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/P2VEData.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/CoopRequests.h"
#include "net/requests/FightReport.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/MatchingRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "standin/Deeds.h"
#include "standin/Realm.h"
#include "standin/modes/coop/CoopProgress.h"
#include "standin/social/friends/Friends.h"
#include "tests/journey/OtherPlayer.h"
#include "tests/versus/duel/DuelJourney.h"
#include "util/battle/BattleStart.h"

namespace {

/// How a kind of battle begins from the home screen.
struct Kind {
    // Becomes the test's suffix in googletest as well as part of the picture names, so it must be
    // unique and hold only letters and digits.
    const char* name;
    const char* clock;
    int result; // the action that tells the server of its end
    Deed counted; // what the server counts then
    void (*begin)(Journey& journey);
    // Where this is false, as for Tower and GuildBoss, the tests let the player's own side fall
    // instead.
    bool canBeWon = true; // and has a result then
    // Fights in the test that refuses or ignores results: with 2 the first is lost and refused,
    // the second ignored and, where possible, won. With 1 there is only the refused fight, which
    // is then the one to win.
    int times = 2;
    bool waitsAlone = false; // no second fight can end before its result counts
};

// googletest finds this by the type of its argument and prints the name when a test fails; without
// it the message would show the raw bytes of the struct.
void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }

void BeginCoop(Journey& journey, bool alone)
{
    // The record is changed on the server only, so the restart is needed before the game itself
    // knows of it.
    if (!alone) { // the robot helps who has yet to beat the boss
        journey.OnServer([](Player& him) { him.State<CoopProgress>().passed = { { 1001, 0 } }; });
        journey.Restart();
    }
    journey.Open(UIID_CoopeationBoss);
    journey.Tap("FR_Choose/0/BT_Enter");
    journey.Tap("BT_CreateRoom");
    // A start without a partner brings up a question that has to be confirmed; with the robot the
    // room must first show it as ready, or the start would be tapped too early.
    if (alone) {
        journey.Tap("FR_Prograss");
        journey.Tap("BT_Quickly");
        journey.Tap("确定");
    } else {
        journey.WaitFor("LB_Ready");
        journey.Tap("BT_Quickly");
    }
}

// The tests compare a kind's result with these two numbers to choose what they expect: a lost
// kFloor is not reported again, and only kCupFight adds to auditionFights. Another kind that used
// one of the numbers would get the same expectations.
constexpr int kFloor = 2442, kCupFight = 6001;
constexpr const char* kMorning = "2027-01-04 10:00";

// A new kind of battle needs only an entry here to go through all tests of EveryBattle; unless its
// waitsAlone is set, it joins FrequentBattle too.
const Kind kKinds[] = {
    { "Stage", kMorning, 2035, Deeds::kStageWon, [](Journey&) { Util::LoadPVEBattleScene(3); } },
    { "EliteStage", kMorning, 2035, Deeds::kEliteStageWon, [](Journey&) { Util::LoadPVEBattleScene(9001); } },
    { "Tower", kMorning, kFloor, Deeds::kTowerFought,
        [](Journey& journey) {
            journey.Open(UIID_TrialTower);
            journey.Tap("BT_Challenge");
        },
        false, 2, true },
    { "Daily", kMorning, 2645, Deeds::kChallengeFought,
        [](Journey& journey) {
            journey.Open(UIID_DailyChallenge);
            journey.Tap("FR_LeftButton/3");
            journey.Tap("Stages/0/BT_5_Battle");
        },
        true, 2, true },
    { "Rescue", kMorning, 2472, Deeds::kRescueFought,
        [](Journey& journey) {
            journey.Open(UIID_RescueMode);
            journey.Tap("Map/grid/1/Cards/0/FR_Visible");
            // This step does not come up each time, so it is tapped only when it shows; a plain
            // Tap would make the begin depend on what was played before.
            if (journey.Shows("FR_Go/BT_Go")) {
                journey.Tap("FR_Go/BT_Go");
            }
            journey.Tap("FR_Normal/BT_Start");
        },
        true, 2, true },
    { "CoopAlone", kMorning, 2786, Deeds::kCoopFought, [](Journey& journey) { BeginCoop(journey, true); }, true, 2,
        true },
    { "CoopWithRobot", kMorning, 2786, Deeds::kCoopFought, [](Journey& journey) { BeginCoop(journey, false); }, true, 2,
        true },
    { "WorldBoss", "2027-01-04 18:00", 4017, Deeds::kWorldBossFought,
        [](Journey& journey) {
            journey.Open(UUID_WorldPvBoss);
            journey.Tap("BT_Start");
        } },
    { "Cup", "2027-01-04 11:00", kCupFight, Deeds::kDuelFought,
        [](Journey& journey) {
            // The clock is moved before the menu is opened, with two seconds for the game to take
            // in the new time, since both visits go through the same buttons on different days.
            const auto enter = [&](const char* clock) {
                journey.SetClock(clock);
                journey.Wait(2);
                journey.Tap("BT_PVP");
                journey.Tap("LocalServer");
                journey.Tap("BT_EntranceAudition");
            };
            // The cup needs two visits: the first joins on the day the kind's clock names, the
            // second opens the fight the next morning. Whoever has joined already goes straight to
            // the second.
            if (!ArenaBattleManager::Instance().Joined(SameBattle)) {
                enter("2027-01-04 11:00");
                journey.Tap("FR_PlayerInfo/BT_Battle");
                journey.GoHome();
            }
            enter("2027-01-05 09:00");
        },
        true, 1, true },
    { "GuildBoss", kMorning, 2170, Deeds::kGuildBossFought,
        [](Journey& journey) {
            journey.Open(UIID_Guild);
            journey.Tap("FR_Buttons/BT_Battle");
            journey.Tap("BT_Mode_1");
            journey.Tap("BT_Attack");
        },
        false, 1, true },
    { "Ranked", kMorning, 1005, Deeds::kDuelFought,
        [](Journey&) {
            PlayerData::Instance().Cur_Matching_GameType = GameType::Rank;
            NetManager::JoinMatching(static_cast<int>(GameType::Rank),
                [](Ptr<ActionResult>) { UI_Tips::Instance()->StartPlayBattleMatch(); });
        } },
    { "Brawl", kMorning, 1005, Deeds::kDuelFought,
        [](Journey& journey) {
            journey.Open(UIID_ArcadeMode);
            journey.Tap("Week/0");
        } },
    { "Friendly", kMorning, 1005, Deeds::kDuelFought,
        [](Journey&) {
            constexpr int kInvented = 501; // who always accepts
            NetManager::RequestInvateIntoFight(kInvented, GameType::FriendBattle, true, false);
        } },
};

// Filters at run time what the second suite is given: Stage, EliteStage, WorldBoss, Ranked, Brawl
// and Friendly remain. They are copies, so the vector may be handed on by value.
std::vector<Kind> FrequentKinds()
{
    std::vector<Kind> kinds;
    std::ranges::copy_if(kKinds, std::back_inserter(kinds), [](const Kind& kind) { return !kind.waitsAlone; });
    return kinds;
}

}

class WaysOutJourney : public DuelJourney {
protected:
    // Stars and pieces are cleared in the game's own data only and the server keeps what it had.
    // The game therefore waits for a soul that the server does not send by itself; ShowASoul sends
    // it where a test wants one. Both must be cleared before the battle loads.
    void BeginAStageWithASoul()
    {
        constexpr int kStage = 11;
        StartAsVeteran();
        PlayerData::Instance().GetStage(kStage)->stars = { 0, 0, 0 };
        PlayerData::Instance().majorData->ClipItems.clear(); // a complete soul isn't waited for
        Util::LoadPVEBattleScene(kStage);
    }
    void ShowASoul()
    {
        OnServer([](Player& him) {
            him.Push(2705,
                { { "chips", ActionParam::List { { { "Id", 1 }, { "Count", 1 }, { "Level", 1 } } } },
                    { "isShow", 1 } });
        });
    }
    // Loading counts as battle, so a wait for the opposite ends only once the next scene stands,
    // not in the gap between two scenes.
    static bool InBattle()
    {
        const SceneLoadManager& scenes = SceneLoadManager::Instance();
        return scenes.GetCurrentScene<BattleScene>() || scenes.IsLoading();
    }
    /// One side has nothing left, and the battle finds out by itself.
    void Decide(bool won)
    {
        AwaitTurn();
        // Parts takes true for the left side. A local player on the left who shall win gives true
        // != true, so false, and the right side falls; if he shall lose, true != false picks his
        // own. For a player on the right both turn round.
        for (const Ref<ATKAndDamage>& part : ATKList(Battle().Parts(GameManager::IsLocalLeft() != won))) {
            if (part) {
                part->Hp = 0;
            }
        }
        Battle().isTuoGuan = true;
    }
    /// By the first button that leads out, of whatever shows in the end, after a look at it.
    void LeaveByAnyButton(std::string_view picture, float look = 0)
    {
        // The first entry that can be tapped wins, so the order decides where several show at
        // once. A mode whose last page has a button of its own needs an entry here, or the wait
        // below runs into its limit.
        constexpr const char* kWays[] = { "8_Replay/1", "5_BUTTONS/1", "WinP/BUTTONS/1", "Losep/BUTTONS/back",
            "WinDailyChallenge/10_bg", "WinRescueMode/10_bg", "UI_Get/SP_BgMask" };
        const char* way = nullptr;
        // True also when the battle has already been left, and then way is null. Callers must
        // therefore look at way before they tap it.
        const auto findsWay = [&] {
            const auto found = std::ranges::find_if(kWays, [this](const char* each) { return CanTap(each); });
            way = found == std::end(kWays) ? nullptr : *found;
            return way || !InBattle();
        };
        // The text that asks for a tap has no button of its own, so it ends the wait with way
        // still null and the loop below taps a bare spot on the screen.
        WaitUntil(
            "a way out", [&] { return findsWay() || Shows("点一下继续"); },
            300); // a partner fights on, also on a slow line
        // The battle may have closed by itself during the wait, and then there is no page left to
        // look at or to picture.
        if (InBattle()) {
            Wait(look);
            Shot(picture);
        }
        for (int taps = 0; taps < 30 && InBattle(); ++taps) { // rewards and a new rank show over it
            // The way is looked for anew before each tap, because one page can give place to
            // another with a different button. Where none can be tapped, the bare spot closes what
            // lies on top.
            findsWay() && way ? Tap(way) : TapAt({ 0, -340 });
            Wait(1);
        }
        WaitUntil("home", [] { return !InBattle(); });
        // Whatever Refuse or Ignore was set before ends here, so a result that still waits can get
        // through from now on. A test that fights again has to set it again.
        AnswerAgain();
        Settle();
        GoHome();
    }
};

class EveryBattle : public WaysOutJourney, public testing::WithParamInterface<Kind> {
protected:
    // Read from the server's record and not from the game, so it shows what was really booked.
    // OnServer has run its function by the time it returns, which is why a local variable can
    // carry the number out.
    int Counted()
    {
        int counted = 0;
        OnServer([&](Player& him) { counted = him.Total(GetParam().counted); });
        return counted;
    }
    int DuelsWon()
    {
        int won = 0;
        OnServer([&](Player& him) { won = him.Total(Deeds::kDuelWon); });
        return won;
    }
    /// To a victory, where there can be one, of which the server hears nothing.
    void FightInVain()
    {
        GetParam().begin(*this);
        AwaitTurn();
        // Kept in a field because the callers need it after a restart or after the way home, when
        // the game type may no longer be that of this fight.
        _versus = GameConfige::_isPVP();
        // The number of earlier requests is noted before the fight is decided. In a second fight
        // of the same session the wait below would otherwise be met at once by the first one's
        // report.
        const int result = GetParam().result, asked = Asked(result);
        // Only the result is refused; all else in the fight is still answered, so it can run to
        // its end.
        Refuse(result);
        // Gives a world boss some damage to report, since Decide ends the fight without a blow.
        // Other kinds are not steered by it.
        WorldBossBattleManager::Instance().SumDamage = 5000;
        if (GameConfige::_gameType == GameType::P2VE) { // whose boss nobody simply knocks down
            NetManager::Request2VEBattleResult(true, P2VEBattleManager::Instance().roomID, 5000, 3);
        } else {
            Decide(GetParam().canBeWon);
        }
        WaitUntil("the result", [&] { return Asked(result) > asked; }, 60);
        Settle();
    }
    // With onlyAnswer the server books the result and just its answer goes missing; without it the
    // server never takes in the first report. The count must rise by one in both cases, except for
    // a lost tower floor that was not heard.
    void LoseWithLine(bool onlyAnswer)
    {
        StartAsVeteran({ .clock = GetParam().clock });
        GetParam().begin(*this);
        AwaitTurn();
        // Taken while the fight runs, so anything that beginning the battle may have counted is
        // already in it.
        const int before = Counted(), result = GetParam().result;
        if (!onlyAnswer) {
            Ignore(result);
        }
        WorldBossBattleManager::Instance().SumDamage = 5000;
        Decide(GetParam().canBeWon && GameConfige::_gameType != GameType::P2VE);
        WaitUntil(
            "the end", [] { return Battle().IsOver() || Battle().GameState() == GameState::FormationDestory; },
            300); // a partner fights on
        // Slowed only once the fight is over, so the battle itself runs on a sound line and just
        // the report and its answer are late.
        Deliver(onlyAnswer ? Delivery::Late : Delivery::Sound);
        WaitUntil("the result", [&] { return Asked(result) > 0; }, 60);
        // The server must answer again before the line is cut, so that a report repeated on the
        // new connection is accepted.
        AnswerAgain();
        Deliver(Delivery::Sound);
        CutLine();
        Wait(15);
        LeaveByAnyButton(Format("cut-{0}-{1}", GetParam().name, onlyAnswer));
        Wait(10);
        // Tower with an ignored report gives before + 0, Tower with only its answer lost gives
        // before + 1, and a Stage gives before + 1 either way.
        EXPECT_EQ(Counted(), before + (onlyAnswer || result != kFloor));
        EXPECT_FALSE(FightReport::HasLost());
        Errors(); // a robot that may not move is one
    }
    // A look of 0 leaves at once, while the result is still on its way; 15 seconds let it arrive
    // while the last page is open. Either way the player has to end up at home.
    void LeaveWithLateAnswers(float look)
    {
        StartAsVeteran({ .clock = GetParam().clock });
        GetParam().begin(*this);
        AwaitTurn();
        Deliver(Delivery::Late);
        Decide(GetParam().canBeWon && GameConfige::_gameType != GameType::P2VE);
        // The cup soon calls to the next fight, and a ranked duel's rewards lie over its result.
        const bool hasNews = GameConfige::_gameType == GameType::Arena || GameConfige::_gameType == GameType::Rank;
        LeaveByAnyButton(Format("late-{0}-{1}", GetParam().name, look), hasNews ? 0 : look);
        Deliver(Delivery::Sound);
        Wait(20);
        GoHome();
        EXPECT_TRUE(CanTap("BT_Setting") || Shows("FR_BossUnlock(Clone)")); // a partner may have won
        Errors(); // a robot that is told too late to move is one
    }

    bool _versus = false;
};

TEST_P(EveryBattle, IsLeftThoughItsResultIsRefusedOrNeverAnswered)
{
    StartAsVeteran({ .clock = GetParam().clock });
    PlayerBag::Instance().majorData->stageScore = { 1, 1, 1 }; // he has found a soul before
    for (int time = 0; time < GetParam().times; ++time) {
        GetParam().begin(*this);
        AwaitTurn();
        // Without an argument both calls concern all requests and not just the result, so the way
        // out may not depend on any answer.
        time == 0 ? Refuse() : Ignore();
        // With two fights this gives 1 == 2, a defeat, and then 2 == 2, a victory; with a single
        // fight 1 == 1 makes that one the victory.
        Decide(time + 1 == GetParam().times && GetParam().canBeWon); // some are won only once
        LeaveByAnyButton(Format("out-{0}-{1}", GetParam().name, time), 1);
        Wait(35);
        GoHome();
        EXPECT_FALSE(FightReport::HasLost());
        Errors(); // a robot that may not move is one
    }
}

TEST_P(EveryBattle, IsLeftBeforeItsLateResultComes) { LeaveWithLateAnswers(0); }

TEST_P(EveryBattle, IsLeftAfterItsLateResultHasCome) { LeaveWithLateAnswers(15); }

/// A tower floor that is lost changes nothing, and needs no second report.
TEST_P(EveryBattle, ItsResultCountsOnceThoughTheLineTakesItAlong) { LoseWithLine(false); }

TEST_P(EveryBattle, ItsResultCountsOnceThoughTheLineTakesItsAnswerAlong) { LoseWithLine(true); }

TEST_P(EveryBattle, ItsResultCountsOnceThoughTheGameIsKilledBeforeTheAnswer)
{
    StartAsVeteran({ .clock = GetParam().clock });
    FightInVain();
    // Read while the server still refuses, so no repeated report can slip in first. The one that
    // is expected below can only come from a report sent after AnswerAgain.
    const int before = Counted(), wonBefore = DuelsWon();
    AnswerAgain();
    Restart();
    Wait(10);
    EXPECT_EQ(Counted(), before + (GetParam().result != kFloor));
    // The flag counts as 1 for a fight between players, which FightInVain has won, and as 0 for
    // the rest.
    EXPECT_EQ(DuelsWon(), wonBefore + _versus);
    EXPECT_EQ(ArenaBattleManager::Instance().auditionFights, GetParam().result == kCupFight);
    EXPECT_FALSE(FightReport::HasLost());
    Errors(); // a robot that may not move is one
}

TEST_P(EveryBattle, ItsResultCountsOnceThoughTheDayTurnsBeforeTheAnswer)
{
    StartAsVeteran({ .clock = GetParam().clock });
    FightInVain();
    const int before = Counted(), wonBefore = DuelsWon();
    // The day changes before the server answers again; in the other order the result could still
    // be booked on the old day and the test would show nothing.
    MoveClock(TimeSpan::FromSeconds(24 * 3600));
    AnswerAgain();
    Restart();
    Wait(40);
    EXPECT_EQ(Counted(), before + (GetParam().result != kFloor));
    EXPECT_EQ(DuelsWon(), wonBefore + _versus);
    EXPECT_FALSE(FightReport::HasLost());
    Errors(); // a robot that may not move is one
}

/// One against the program is lost by then; whatever else goes on is fought to its end.
TEST_P(EveryBattle, IsDecidedOnceThoughThePlayerIsAwayInItsMiddle)
{
    // Each absence gets a fresh start, so the long one does not build on what the short one left
    // behind.
    for (const double seconds : { 30., 180. }) {
        StartAsVeteran({ .clock = GetParam().clock });
        GetParam().begin(*this);
        AwaitTurn();
        const int before = Counted();
        StayAway(seconds);
        Settle();
        Wait(3);
        // Must be read before the fight is decided and left, since afterwards InBattle is false
        // for each kind.
        const bool costsNothing = GameConfige::_gameType == GameType::P2VE && !InBattle(); // nobody has won it
        if (InBattle()) {
            Decide(GetParam().canBeWon && GameConfige::_gameType != GameType::P2VE);
            LeaveByAnyButton(Format("away-{0}-{1}", GetParam().name, seconds));
        }
        Wait(20);
        GoHome();
        EXPECT_TRUE(CanTap("BT_Setting"));
        // A cooperative fight that ended during the absence adds 0. All others add 1, whether they
        // were lost meanwhile or are decided here.
        EXPECT_EQ(Counted(), before + !costsNothing) << seconds;
        EXPECT_FALSE(FightReport::HasLost());
        Errors(); // a turn that has lasted too long is one
    }
}

// A type of its own because googletest ties tests to the fixture's name: it borrows the helpers of
// EveryBattle but runs only the test below, and only for FrequentKinds.
class FrequentBattle : public EveryBattle { };

TEST_P(FrequentBattle, TwoResultsThatWaitBothCount)
{
    StartAsVeteran({ .clock = GetParam().clock });
    // Read before both fights, unlike in the tests above, so the sum of the two has to appear. For
    // a Ranked that is two duels fought and two won, for a Stage two fights and no duel.
    const int before = Counted(), wonBefore = DuelsWon();
    for (int time = 0; time < 2; ++time) {
        FightInVain();
        LeaveByAnyButton(Format("two-{0}-{1}", GetParam().name, time));
    }
    Wait(65);
    EXPECT_EQ(Counted(), before + 2);
    EXPECT_EQ(DuelsWon(), wonBefore + 2 * _versus);
    EXPECT_FALSE(FightReport::HasLost());
    Errors(); // a robot that may not move is one
}

INSTANTIATE_TEST_SUITE_P(
    Kinds, EveryBattle, testing::ValuesIn(kKinds), [](const auto& info) { return std::string(info.param.name); });
INSTANTIATE_TEST_SUITE_P(Kinds, FrequentBattle, testing::ValuesIn(FrequentKinds()),
    [](const auto& info) { return std::string(info.param.name); });

TEST_F(WaysOutJourney, AFightBesideALivePartnerIsLeftThoughItsResultIsRefusedOrNeverAnswered)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    for (const bool refused : { true, false }) {
        Open(UIID_CoopeationBoss);
        Tap("FR_Choose/0/BT_Enter");
        Tap("BT_CreateRoom");
        Settle();
        // The number exists only once the server has answered the creation of the room, hence the
        // Settle before it. The partner needs it to join this very room.
        const int room = P2VEData::Instance().my2VERoomData->roomID;
        ASSERT_TRUE(bob.Ask(2791, { { "type", 3 }, { "extraParam", ToText(room) } }));
        ASSERT_TRUE(bob.Ask(2788, { { "difficulty", 1 }, { "bSubReady", 1 } }));
        Tap("BT_Quickly");
        WaitUntil("the match", [] { return InBattle(); });
        bob.Ask(1000, { { "battle_key", GameConfige::BattleKey() } });
        AwaitTurn();
        refused ? Refuse() : Ignore();
        // The player's own side falls here, and he leaves while the partner has not yet reported
        // anything.
        Decide(false);
        LeaveByAnyButton(Format("out-partner-{0}", refused));
        // The partner sends his own report after the player has gone and the server answers again,
        // which closes the shared fight before the next round opens a new room.
        bob.Ask(2786, { { "turns", 9 }, { "bwin", 0 } });
    }
}

/// The veteran has all pieces of souls, so the server has none to show him.
TEST_F(WaysOutJourney, AStageWhoseSoulStaysAwayShowsItsResult)
{
    BeginAStageWithASoul();
    WinBattle();
    WaitFor("WinP/BUTTONS/1", 20);
    EXPECT_FALSE(Shows("8_Replay"));
    Tap("WinP/BUTTONS/1");
    WaitUntil("home", [] { return !InBattle(); });
}

// The page with the soul has no time limit: after 15 seconds the result must still be hidden, and
// only the tap brings it.
TEST_F(WaysOutJourney, ASoulIsLookedAtForAsLongAsThePlayerLikes)
{
    BeginAStageWithASoul();
    WinBattle();
    ShowASoul();
    WaitFor("LB_Continue");
    Wait(15);
    EXPECT_FALSE(Shows("UI_StageAccount"));
    Tap("LB_Continue");
    WaitFor("WinP/BUTTONS/1");
}

TEST_F(WaysOutJourney, AFriendsMessageLeadsNowhereOutOfAFight)
{
    constexpr int kVisit = 2421, kAskIfFree = 2430, kFree = 2431, kInvite = 2013, kAnswer = 2014;
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    const int own = PlayerProfile::Instance().ID;
    OnServer([&](Player& him) { Friends::Make(him, *him.realm.Find(bob.Id())); });
    // The friendship is made on the server alone; the restart lets the game load it.
    Restart();
    Util::LoadPVEBattleScene(3);
    AwaitTurn();
    bob.Ask(2114, { { "recipient_role_id", own }, { "content", "come over!" } });
    Open(FriendView); // as the bubble at the edge does
    Tap("BT_FR");
    std::string name;
    OnServer([&](Player& him) { name = him.realm.Find(bob.Id())->Name(); });
    ScrollTo("Contacts", name);
    Tap("Contacts/" + name);
    Shot("friend-in-fight");
    ASSERT_TRUE(Says("come over!"));
    EXPECT_FALSE(Shows("BT_Visit"));
    EXPECT_FALSE(Shows("Bt_Battle"));
    // This is the single request for a visit, so its answer arrives in the middle of the fight and
    // must not lead out of it. The tap on the friend above has sent none.
    NetManager::RequestFriendInteractionInfo(bob.Id(), "bob"); // asked for before the fight began
    Settle();
    EXPECT_EQ(Asked(kVisit), 1);

    bob.Heard(kFree);
    bob.Ask(kAskIfFree, { { "InviteId", bob.Id() }, { "BeInvitedId", own } });
    EXPECT_EQ(bob.Heard(kFree).at(0).Get<int>("isFighting"), 1) << "whatever screen lies over the fight";
    // The invitation is answered by the game itself, without a window that waits for the player,
    // and the fight must still be going on five seconds later.
    bob.Ask(kInvite, { { "id", own }, { "battle_type", GameType::FairBattle } });
    EXPECT_EQ(Asked(kAnswer), 1);
    EXPECT_FALSE(Shows("Fr_wait_ac_invite"));
    Wait(5);
    EXPECT_TRUE(InBattle());
    EXPECT_FALSE(Battle().IsOver());
}

TEST_F(WaysOutJourney, ADuelOverAWorldBossesResultLeavesNothingOfItsDamage)
{
    constexpr int kInvented = 501; // who always accepts
    StartAsVeteran({ .clock = "2027-01-04 18:00" });
    Open(UUID_WorldPvBoss);
    Tap("BT_Start");
    AwaitTurn();
    WorldBossBattleManager::Instance().SumDamage = 5000;
    LoseBattle();
    WaitFor("5_BUTTONS/1", 20);
    NetManager::RequestInvateIntoFight(kInvented, GameType::FriendBattle, true, false);
    // The old battle is still on the screen, so the test waits for the loading to begin; AwaitTurn
    // could otherwise look at the fight that is already over.
    WaitUntil("the duel", [] { return SceneLoadManager::Instance().IsLoading(); });
    AwaitTurn();
    EXPECT_EQ(GameConfige::_gameType, GameType::FriendBattle);
    EXPECT_EQ(WorldBossBattleManager::Instance().SumDamage, 0);
}

TEST_F(WaysOutJourney, AVictoryCantBeThrownAwayWhileTheLastOneFalls)
{
    for (const char* way : { "an_tr/RePlay", "an_tr/Back" }) {
        StartAsVeteran();
        Util::LoadPVEBattleScene(3);
        Decide(true);
        // This is the short time between the last fall and the result page. A tap on either button
        // must then bring up no question, and the victory has to show as usual.
        WaitUntil("the fall", [] { return Battle().RightAliveAnimalCount == 0; });
        Tap(way);
        EXPECT_FALSE(Shows("Fr_OkayCancel")) << way;
        WaitFor("WinP/BUTTONS/1", 20);
    }
}

/// A victory whose answer is lost with the line.
class LostResultJourney : public WaysOutJourney {
protected:
    static constexpr int kStage = 3, kStageWon = 2035, kPayment = 2607;
    static constexpr int kCost = 6; // stamina

    // Goes only as far as the first turn; the caller sets what shall happen to the report and then
    // decides the fight. The stars are cleared on the server and loaded by a restart, so that game
    // and server agree that the stage is not yet won.
    void WinAStageForTheFirstTime()
    {
        StartAsVeteran();
        OnServer([](Player& him) {
            for (ActionParam& stage : him.Records("stages")) {
                if (stage.Get<int>("stage_id") == kStage) {
                    stage.Set("stars", "0,0,0");
                }
            }
        });
        Restart();
        ASSERT_EQ(PlayerData::Instance().GetStage(kStage)->stars[0], 0);
        Util::LoadPVEBattleScene(kStage);
        AwaitTurn();
    }
    // Adds up the server's own number of fights for this stage, and gives 0 where there is no
    // record of it.
    int FightsOnServer()
    {
        int fights = 0;
        OnServer([&](Player& him) {
            for (const ActionParam& stage : him.List("stages")) {
                fights += stage.Get<int>("stage_id") == kStage ? stage.Get<int>("fightSweepCount") : 0;
            }
        });
        return fights;
    }
};

TEST_F(LostResultJourney, IsReportedAgainWhenTheServerHasNotHeardOfIt)
{
    for (const bool paymentIsLost : { false, true }) {
        WinAStageForTheFirstTime();
        // Read with the fight already begun, because the cost is expected only with its end.
        // Starting from 100, the test wants 94 in both rounds; a result reported twice must not
        // make it 88.
        const int stamina = PlayerData::Instance().vitCount;
        Ignore(kStageWon);
        if (paymentIsLost) {
            Ignore(kPayment);
        }
        Decide(true);
        WaitUntil("the report", [this] { return Asked(kStageWon) == 1; }, 60);
        AnswerAgain();
        CutLine();
        WaitUntil("the second report", [this] { return Asked(kStageWon) == 2; }, 60);
        LeaveByAnyButton("lost-result");
        EXPECT_EQ(PlayerData::Instance().GetStage(kStage)->stars[0], 1);
        EXPECT_EQ(FightsOnServer(), 1);
        Restart();
        // The number of requests outlives a restart, so 2 means that the new start has sent no
        // third report.
        EXPECT_EQ(Asked(kStageWon), 2);
        EXPECT_EQ(PlayerData::Instance().vitCount, stamina - kCost) << paymentIsLost;
    }
}

/// What the first one has changed is told late, as on a line that brings much else.
TEST_F(LostResultJourney, IsNotTakenForTheOneBefore)
{
    constexpr int kAllStars = 111;
    StartAsVeteran();
    const int fights = FightsOnServer();
    Deliver(Delivery::RepliesOnly);
    NetManager::RequestStageEnd(kStage, kAllStars, 0, 0, {});
    Settle();
    ASSERT_FALSE(FightReport::HasLost());
    Ignore(kStageWon);
    // The arguments are the same as before, so the result itself does not tell the two fights
    // apart. Taken for the first one, the second would be dropped and the server would end at
    // fights + 1.
    NetManager::RequestStageEnd(kStage, kAllStars, 0, 0, {});
    Settle();
    AnswerAgain();
    CutLine();
    WaitUntil("the answer", [] { return !FightReport::HasLost(); });
    EXPECT_EQ(FightsOnServer(), fights + 2);
}

TEST_F(LostResultJourney, CountsOnceWhenOnlyTheAnswerWasLost)
{
    WinAStageForTheFirstTime();
    Deliver(Delivery::Late);
    Decide(true);
    WaitUntil("the report", [this] { return Asked(kStageWon) == 1; }, 60);
    Deliver(Delivery::Sound);
    // The game ends before the late answer reaches it. On the new start it has to find that the
    // server already has the victory, which is why just one request is expected below.
    Restart();
    Wait(20);
    EXPECT_EQ(PlayerData::Instance().GetStage(kStage)->stars[0], 1);
    EXPECT_EQ(Asked(kStageWon), 1);
    EXPECT_EQ(FightsOnServer(), 1);
}

/// Where the player has been told that no result has come.
TEST_F(LostResultJourney, TakesThePlaceOfThePageThatMissesIt)
{
    WinAStageForTheFirstTime();
    // Refused rather than ignored, so the game learns at once that there is no result and shows
    // the page with 8_Replay. When the server answers again, the real result has to replace it
    // without a tap.
    Refuse(kStageWon);
    Decide(true);
    WaitFor("8_Replay", 60);
    Wait(2);
    Shot("result-missing");
    AnswerAgain();
    WaitFor("WinP/BUTTONS/1", 30);
    EXPECT_FALSE(Shows("8_Replay"));
    EXPECT_EQ(FightsOnServer(), 1);
}

TEST_F(LostResultJourney, TakesThePlaceOfThatPageThoughItsOwnAnswerIsLost)
{
    WinAStageForTheFirstTime();
    Deliver(Delivery::Late);
    Decide(true);
    WaitFor("8_Replay", 60);
    Deliver(Delivery::Sound);
    // The late answer goes down with the old connection, so the page can only be replaced by what
    // the game finds out after it has connected again.
    CutLine();
    WaitFor("WinP/BUTTONS/1", 60);
    Wait(2);
    Shot("result-without-answer");
    EXPECT_FALSE(Shows("8_Replay"));
    EXPECT_EQ(FightsOnServer(), 1);
}

TEST_F(WaysOutJourney, AResultThatIsLateReplacesThePageThatMissesItAlsoWhereASoulWaits)
{
    BeginAStageWithASoul();
    AwaitTurn();
    Deliver(Delivery::Late);
    Decide(true);
    // The order matters: first the page that misses the result, then, still on the slow line, the
    // result that takes its place. A soul that arrives even later must lead back to the result and
    // not to the first page.
    WaitFor("8_Replay", 60);
    WaitFor("WinP/BUTTONS/1", 30);
    EXPECT_FALSE(Shows("8_Replay"));
    Deliver(Delivery::Sound);
    ShowASoul();
    Tap("LB_Continue");
    WaitFor("WinP/BUTTONS/1");
    EXPECT_FALSE(Shows("8_Replay"));
}

TEST_F(WaysOutJourney, ADuelThatIsWonWithoutALineCountsAfterTheNextStart)
{
    StartAsVeteran();
    // Taken before the match, since the victory must show as a higher score after the restart
    // although the server answered nothing during the fight's end.
    const int score = PlayerScores::Instance().Score_normal;
    PlayerData::Instance().Cur_Matching_GameType = GameType::Rank;
    NetManager::JoinMatching(
        static_cast<int>(GameType::Rank), [](Ptr<ActionResult>) { UI_Tips::Instance()->StartPlayBattleMatch(); });
    AwaitTurn();
    Ignore();
    Decide(true);
    WaitUntil("the victory", [this] { return Asked(1012) > 0; }, 60);
    Wait(2);
    AnswerAgain();
    Restart();
    Wait(10);
    EXPECT_GT(PlayerScores::Instance().Score_normal, score);
    EXPECT_FALSE(FightReport::HasLost());
    Errors();
}

/// A victory without a new star shows only in the day's number of fights.
TEST_F(LostResultJourney, CountsOnTheNextDayToo)
{
    StartAsVeteran({ .clock = "2027-01-04 23:00" });
    Util::LoadPVEBattleScene(kStage);
    AwaitTurn();
    Refuse(kStageWon);
    Decide(true);
    WaitUntil("the report", [this] { return Asked(kStageWon) == 1; }, 60);
    Settle();
    // Set while the server still refuses, so the second report can only arrive on the new day.
    SetClock("2027-01-05 09:00");
    AnswerAgain();
    Restart();
    Wait(10);
    EXPECT_EQ(FightsOnServer(), 1);
    // One refused report in the evening and one accepted the next morning; the refused one has
    // left no fight behind.
    EXPECT_EQ(Asked(kStageWon), 2);
    EXPECT_FALSE(FightReport::HasLost());
    Errors();
}

TEST_F(LostResultJourney, WaitsForItsPlayerWhileAnotherOneIsHere)
{
    constexpr const char* kGuest = "guest_guid";
    StartAsVeteran();
    const int first = PlayerProfile::Instance().ID;
    Util::LoadPVEBattleScene(kStage);
    AwaitTurn();
    Refuse(kStageWon);
    Decide(true);
    WaitUntil("the report", [this] { return Asked(kStageWon) == 1; }, 60);
    Settle();
    AnswerAgain();
    // Has to be saved before the key is deleted, for it is the only way back to the first player.
    const std::string guest = Preferences::GetString(kGuest);
    Preferences::DeleteKey(kGuest);
    Restart();
    Wait(10);
    ASSERT_NE(PlayerProfile::Instance().ID, first);
    // Still the one refused report: the waiting result may not be sent in the name of the other
    // player.
    EXPECT_EQ(Asked(kStageWon), 1);
    Preferences::SetString(kGuest, guest);
    Restart();
    Wait(10);
    ASSERT_EQ(PlayerProfile::Instance().ID, first);
    EXPECT_EQ(FightsOnServer(), 1);
}

TEST_F(WaysOutJourney, ATowerFloorShowsItsRewardOnceTheServerHasIt)
{
    constexpr int kFloorWon = 2442;
    StartAsVeteran();
    Open(UIID_TrialTower);
    Tap("BT_Challenge");
    const int floor = TrialTowerManager::Instance().currentPass;
    AwaitTurn();
    Refuse(kFloorWon);
    WinBattle();
    WaitFor("再试一次");
    Shot("tower-not-saved");
    EXPECT_FALSE(Shows("LB_Contine"));
    // This attempt is still refused and must leave the page as it is; only the one after
    // AnswerAgain gets through.
    Tap("再试一次");
    AnswerAgain();
    Tap("再试一次");
    WaitFor("LB_Contine");
    Wait(2);
    Shot("tower-saved");
    Tap("LB_Contine");
    // The pass moves once for each floor the server has: from 10 it would be 11 here and 12 at the
    // end, after the second floor has been reported late.
    EXPECT_EQ(TrialTowerManager::Instance().currentPass, floor + 1);
    AwaitTurn();
    Ignore(kFloorWon);
    WinBattle();
    CutLine();
    AnswerAgain();
    // Leaves without another attempt, so the second floor has to be reported by the game on its
    // own while the tower's screen is open.
    Tap("离开无尽试炼");
    WaitFor("UI_TrialTower");
    WaitUntil("the floor", [&] { return TrialTowerManager::Instance().currentPass == floor + 2; });
    Shot("tower-told-later");
    EXPECT_FALSE(FightReport::HasLost());
}

TEST_F(WaysOutJourney, AClearedFloorIsLeftAfterTheQuestionToo)
{
    StartAsVeteran();
    Open(UIID_TrialTower);
    Tap("BT_Challenge");
    AwaitTurn();
    WinBattle();
    WaitFor("LB_Contine");
    // Takes the button of the battle screen instead of the one that goes on to the next floor; it
    // asks first, and the answer has to lead to the tower.
    Tap("an_tr/Back");
    Tap("确定");
    WaitFor("UI_TrialTower");
}

/// His guild may be gone, and then nobody tells him of its boss any more.
TEST_F(WaysOutJourney, AResultThatCantBeCheckedHoldsUpNoOther)
{
    constexpr int kGuildBoss = 2170, kStateOfGuildBoss = 2169;
    StartAsVeteran();
    const int floor = TrialTowerManager::Instance().currentPass + 1;
    Refuse(kStateOfGuildBoss);
    // The order of the two calls is the point of the test: the guild's result waits in front and
    // its state is refused, yet the floor behind it has to get through.
    FightReport::Expect(kGuildBoss, { { "guild_id", 1 }, { "sum_damage", 5 } });
    FightReport::Expect(kFloor, { { "trialId", floor }, { "isWin", 1 } });
    WaitUntil("the floor", [&] { return TrialTowerManager::Instance().currentPass == floor; }, 70);
    // The guild's result is neither confirmed nor dropped, so something must still be waiting at
    // the end.
    EXPECT_TRUE(FightReport::HasLost());
}

TEST_F(WaysOutJourney, AnOwnAnimalThatTheTablesLackEndsTheStageAtHome)
{
    StartAsVeteran();
    // Changed only in the game's memory, right before the battle is loaded from it, with a type
    // that the tables do not hold.
    PlayerData::Instance().GetCurrentPlayerFormation()->actorsDic[1]->typeId = 987654;
    Util::LoadPVEBattleScene(3);
    WaitUntil("the way back", [] { return !InBattle(); }, 30);
    Wait(2);
    Shot("unknown-animal");
    Wait(5);
    EXPECT_EQ(Top(), UIID_Main);
    EXPECT_TRUE(CanTap("BT_Setting"));
    // Here an entry in the log is required, and the way home alone is not enough.
    EXPECT_FALSE(Errors().empty()) << "the log names it";
}
