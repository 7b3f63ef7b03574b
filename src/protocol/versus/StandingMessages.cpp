/*
 * Applies server replies about the ranked grade, the scores of each mode and the day's wins and
 * rewards to the shared player objects. An Apply reads the reply's fields by name and overwrites
 * the matching members of singletons such as PlayerScores and PlayerDaily; two of them then send
 * an event. A grade change met in battle and the piggy bank's flag are kept in static fields of
 * their structs, so they outlive the reply and other code can read them later. AddStandingMessages
 * hands the structs to the factory.
 */
#include "protocol/versus/StandingMessages.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/EventManager.h"
#include "core/events/Player.h"
#include "core/events/Versus.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerWallet.h"
#include "core/player/RankRecords.h"
#include "families/StandingMessages.h"
#include "net/requests/BattleRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIFactory.h"

// The statics are cleared first, so a reply that opens the panel or finds no area data leaves
// zeros there and not an older change. For example, last_grade 4 and new_grade 5 during a battle
// set grade_before to 4 and grade_after to 5 and open nothing; elsewhere the statics stay 0 and
// the panel gets the numbers. Either way grade_id becomes 5.
void Action2057::Apply(const ActionResult& reply)
{
    constexpr int kNewGrade = 2;
    gain_frame_id = grade_before = grade_after = 0;
    // The last line writes the new grade through my_areaData, so nothing can be done while it is
    // null.
    if (!PlayerScores::Instance().my_areaData) {
        return;
    }
    auto change = MakePtr<LevelUpOpenParam>();
    change->showType = kNewGrade;
    change->gain_frame_id = reply.Get<int>("gain_head_frame_id");
    change->grade_before = reply.Get<int>("last_grade");
    change->grade_after = reply.Get<int>("new_grade");
    if (SceneLoadManager::Instance().GetCurrentScene<BattleScene>()) {
        gain_frame_id = change->gain_frame_id;
        grade_before = change->grade_before;
        grade_after = change->grade_after;
    } else {
        UIFactory::Instance().PushGamePanel(UIID_LevelUp, change);
    }
    PlayerScores::Instance().my_areaData->grade_id = change->grade_after;
}

void Action2184::Apply(const ActionResult& reply)
{
    constexpr size_t kRewards = 4;
    PlayerDaily::Instance().EverydayBattleMissionWinTimes = reply.Get<int>("TodayEveryDayMissionWinCounts");
    PlayerEvents::Instance().CurFinishedPiggyTimes = reply.Get<int>("RestPiggyTimes");
    PlayerWallet::Instance().EverydayBattleBuffAwardMoney = reply.Get<int>("TodayEveryDayMissionBuffAwardMoney");
    PlayerEvents::Instance().RequestFinishPiggyTimes = reply.Get<int>("RequestPiggyTimes");

    const std::vector<std::string> items = Text::Split(reply.Get<std::string>("EveryDayMissionGetAwardState"), ",");
    // The states are gathered aside and moved in only when all four are read, so a failure midway
    // can't leave a partly filled list. "1,0,0,1,1" gives 1, 0, 0, 1 and the fifth number is
    // ignored; with "1,0,0" the call of at(3) throws. By then the four numbers above are already
    // stored, but neither the event nor PushPiggy follows.
    std::vector<int> taken;
    for (size_t i = 0; i < kRewards; ++i) {
        taken.push_back(ParseNumber<int>(items.at(i)).value()); // a bad text leaves the former states
    }
    PlayerDaily::Instance().EverydayBattleMissionGetAwardState = std::move(taken);
    SendEvent(EID_BattleMissionGetAwardStateChanged);
    PushPiggy = reply.Get<int>("bOpenAccountUnlock") > 0;
}

namespace {

struct Action2032 final : Message<Action2032, 2032> {
    static constexpr Field Reply[] = { { "win_time", Int32 }, { "lose_time", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        NetManager::RecieveWinTimes(reply.Get<int>("win_time"));
        NetManager::RecieveLoseTime(reply.Get<int>("lose_time"));
    }
};

struct Action2033 final : Message<Action2033, 2033> {
    static constexpr Field Reply[] = { { "talks_str", String } };
    void Apply(const ActionResult& reply) override
    {
        PlayerProfile::Instance().UpdateTalks(reply.Get<std::string>("talks_str"));
    }
};

struct Action2063 final : Message<Action2063, 2063> {
    static constexpr Field Request[] = { { "cost", Int32 } };
    static constexpr Field Reply[] = { { "today_run_away_times", Int32 }, { "type", Int32 } };
};

/// Scores and results of each mode.
struct Action2069 final : Message<Action2069, 2069> {
    static constexpr Field Reply[] = { { "score_normal", Int32 }, { "best_score_normal", Int32 },
        { "win_normal", Int32 }, { "lose_normal", Int32 }, { "win_prop", Int32 }, { "lose_prop", Int32 },
        { "win_sniper", Int32 }, { "lose_sniper", Int32 }, { "win_wizzle", Int32 }, { "lose_wizzle", Int32 },
        { "win_relax", Int32 }, { "lose_relax", Int32 }, { "top_cup", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerScores& player = PlayerScores::Instance();
        player.Score_normal = reply.Get<int>("score_normal");
        player.Bestscore = reply.Get<int>("best_score_normal");
        player.SumWin = reply.Get<int>("win_normal");
        player.SumLose = reply.Get<int>("lose_normal");
        // The counts that the reply calls "prop" are kept in the Arcade members.
        player.Win_Arcade = reply.Get<int>("win_prop");
        player.Lose_Arcade = reply.Get<int>("lose_prop");
        player.Win_sniper = reply.Get<int>("win_sniper");
        player.Lose_sniper = reply.Get<int>("lose_sniper");
        player.Win_wizzle = reply.Get<int>("win_wizzle");
        player.Lose_wizzle = reply.Get<int>("lose_wizzle");
        player.relaxLoseCountFromBeginning = reply.Get<int>("lose_relax");
        player.relaxWinCountFromBeginning = reply.Get<int>("win_relax");
        // This has to come after the assignments: current_pvp_grade is read back from
        // Score_normal, and it carries the score, not a grade number.
        QoDataAnalyticsManager::Instance().SetSuperProperties(
            { { "total_battle_number", player.SumBattleTimesFromBeginning() },
                { "current_pvp_grade", player.Score_normal } });
        SendEvent(EID_PlayerBaseDataChanged);
    }
};

/// The player has rated the game.
struct Action2096 final : Message<Action2096, 2096> { };

// The reply's counters replace the stored ones and aren't added to them, so the same reply applied
// twice changes nothing. No event is sent from here.
struct Action2183 final : Message<Action2183, 2183> {
    static constexpr Field Reply[] = { { "today_win_times", Int32 }, { "today_streak_win", Int32 },
        { "today_streak_win_now", Int32 }, { "last_day_streak_win", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        PlayerDaily::Instance().TodayArcadeWinTimes = reply.Get<int>("today_win_times");
        PlayerDaily::Instance().TodayArcadeStreakWin = reply.Get<int>("today_streak_win");
        PlayerDaily::Instance().TodayArcadeStreakWinNow = reply.Get<int>("today_streak_win_now");
        PlayerDaily::Instance().LastDayStreakWin = reply.Get<int>("last_day_streak_win");
    }
};

}

void AddStandingMessages(ActionFactory& factory)
{
    // The structs in the unnamed namespace can't be named outside this source file, so they have
    // to be added here.
    factory.Add<Action2032, Action2033, Action2057, Action2063, Action2069, Action2096, Action2183, Action2184>();
}
