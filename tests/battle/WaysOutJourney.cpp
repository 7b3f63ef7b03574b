#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "features/modes/ArenaBattleManager.h"
#include "net/requests/MatchingRequests.h"
#include "screens/tips/UI_Tips.h"
#include "standin/Player.h"
#include "standin/modes/coop/CoopProgress.h"
#include "tests/versus/duel/DuelJourney.h"
#include "util/battle/BattleStart.h"

namespace {

/// How a kind of battle begins from the home screen.
struct Kind {
    const char* name;
    const char* clock;
    void (*begin)(Journey& journey);
    bool canBeWon = true; // and has a result then
    int times = 2;
};

void PrintTo(const Kind& kind, std::ostream* out) { *out << kind.name; }

void BeginCoop(Journey& journey, bool alone)
{
    if (!alone) { // the robot helps who has yet to beat the boss
        journey.OnServer([](Player& him) { him.State<CoopProgress>().passed = { { 1001, 0 } }; });
        journey.Restart();
    }
    journey.Open(UIID_CoopeationBoss);
    journey.Tap("FR_Choose/0/BT_Enter");
    journey.Tap("BT_CreateRoom");
    if (alone) {
        journey.Tap("FR_Prograss");
        journey.Tap("BT_Quickly");
        journey.Tap("确定");
    } else {
        journey.WaitFor("LB_Ready");
        journey.Tap("BT_Quickly");
    }
}

constexpr const char* kMorning = "2027-01-04 10:00";

const Kind kKinds[] = {
    { "Stage", kMorning, [](Journey&) { Util::LoadPVEBattleScene(3); } },
    { "EliteStage", kMorning, [](Journey&) { Util::LoadPVEBattleScene(9001); } },
    { "Tower", kMorning,
        [](Journey& journey) {
            journey.Open(UIID_TrialTower);
            journey.Tap("BT_Challenge");
        },
        false },
    { "Daily", kMorning,
        [](Journey& journey) {
            journey.Open(UIID_DailyChallenge);
            journey.Tap("FR_LeftButton/3");
            journey.Tap("Stages/0/BT_5_Battle");
        } },
    { "Rescue", kMorning,
        [](Journey& journey) {
            journey.Open(UIID_RescueMode);
            journey.Tap("Map/grid/1/Cards/0/FR_Visible");
            if (journey.Shows("FR_Go/BT_Go")) {
                journey.Tap("FR_Go/BT_Go");
            }
            journey.Tap("FR_Normal/BT_Start");
        } },
    { "CoopAlone", kMorning, [](Journey& journey) { BeginCoop(journey, true); } },
    { "CoopWithRobot", kMorning, [](Journey& journey) { BeginCoop(journey, false); } },
    { "WorldBoss", "2027-01-04 18:00",
        [](Journey& journey) {
            journey.Open(UUID_WorldPvBoss);
            journey.Tap("BT_Start");
        } },
    { "Cup", "2027-01-04 11:00",
        [](Journey& journey) {
            const auto enter = [&](const char* clock) {
                journey.SetClock(clock);
                journey.Wait(2);
                journey.Tap("BT_PVP");
                journey.Tap("LocalServer");
                journey.Tap("BT_EntranceAudition");
            };
            if (!ArenaBattleManager::Instance().Joined(SameBattle)) {
                enter("2027-01-04 11:00");
                journey.Tap("FR_PlayerInfo/BT_Battle");
                journey.GoHome();
            }
            enter("2027-01-05 09:00");
        },
        true, 1 },
    { "GuildBoss", kMorning,
        [](Journey& journey) {
            journey.Open(UIID_Guild);
            journey.Tap("FR_Buttons/BT_Battle");
            journey.Tap("BT_Mode_1");
            journey.Tap("BT_Attack");
        },
        false, 1 },
    { "Ranked", kMorning,
        [](Journey&) {
            PlayerData::Instance().Cur_Matching_GameType = GameType::Rank;
            NetManager::JoinMatching(static_cast<int>(GameType::Rank),
                [](Ptr<ActionResult>) { UI_Tips::Instance()->StartPlayBattleMatch(); });
        } },
    { "Brawl", kMorning,
        [](Journey& journey) {
            journey.Open(UIID_ArcadeMode);
            journey.Tap("Week/0");
        } },
};

}

class WaysOutJourney : public DuelJourney {
protected:
    static bool InBattle()
    {
        const SceneLoadManager& scenes = SceneLoadManager::Instance();
        return scenes.GetCurrentScene<BattleScene>() || scenes.IsLoading();
    }
    /// One side has nothing left, and the battle finds out by itself.
    void Decide(bool won)
    {
        AwaitTurn();
        for (const Ref<ATKAndDamage>& part : ATKList(Battle().Parts(GameManager::IsLocalLeft() != won))) {
            if (part) {
                part->Hp = 0;
            }
        }
        Battle().isTuoGuan = true;
    }
    /// By the first button that leads out, of whatever shows in the end.
    void LeaveByAnyButton(std::string_view picture)
    {
        constexpr const char* kWays[]
            = { "8_Replay/1", "5_BUTTONS/1", "WinP/BUTTONS/1", "Losep/BUTTONS/back", "WinDailyChallenge/BT_Back" };
        const char* way = nullptr;
        WaitUntil(
            "a way out",
            [&] {
                for (const char* each : kWays) {
                    way = CanTap(each) ? each : way;
                }
                return way || !InBattle();
            },
            90);
        if (way && InBattle()) {
            Shot(picture);
            Tap(way);
        }
        WaitUntil("home", [] { return !InBattle(); });
        AnswerAgain();
        Settle();
        GoHome();
    }
};

class EveryBattle : public WaysOutJourney, public testing::WithParamInterface<Kind> { };

TEST_P(EveryBattle, IsLeftThoughItsResultIsRefusedOrNeverAnswered)
{
    StartAsVeteran({ .clock = GetParam().clock });
    for (int time = 0; time < GetParam().times; ++time) {
        GetParam().begin(*this);
        AwaitTurn();
        time == 0 ? Refuse() : Ignore();
        Decide(time == 0 && GetParam().canBeWon);
        LeaveByAnyButton(Format("out-{0}-{1}", GetParam().name, time));
        Errors(); // a robot that may not move is one
    }
}

INSTANTIATE_TEST_SUITE_P(
    Kinds, EveryBattle, testing::ValuesIn(kKinds), [](const auto& info) { return std::string(info.param.name); });

/// The veteran has all pieces of souls, so the server has none to show him.
TEST_F(WaysOutJourney, AStageWhoseSoulStaysAwayShowsItsResult)
{
    constexpr int kStageWithSoul = 11;
    StartAsVeteran();
    PlayerData::Instance().GetStage(kStageWithSoul)->stars = { 0, 0, 0 };
    Util::LoadPVEBattleScene(kStageWithSoul);
    WinBattle();
    WaitFor("WinP/BUTTONS/1", 20);
    EXPECT_FALSE(Shows("8_Replay"));
    Tap("WinP/BUTTONS/1");
    WaitUntil("home", [] { return !InBattle(); });
}

TEST_F(WaysOutJourney, ASoulIsLookedAtForAsLongAsThePlayerLikes)
{
    constexpr int kStageWithSoul = 11;
    StartAsVeteran();
    PlayerData::Instance().GetStage(kStageWithSoul)->stars = { 0, 0, 0 };
    Util::LoadPVEBattleScene(kStageWithSoul);
    WinBattle();
    OnServer([](Player& him) {
        him.Push(2705,
            { { "chips", ActionParam::List { { { "Id", 1 }, { "Count", 1 }, { "Level", 1 } } } }, { "isShow", 1 } });
    });
    WaitFor("LB_Continue");
    Wait(15);
    EXPECT_FALSE(Shows("UI_StageAccount"));
    Tap("LB_Continue");
    WaitFor("WinP/BUTTONS/1");
}
