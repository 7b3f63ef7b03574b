/*
 * Stores the trial tower's progress, idle sweep, ranking and gifts in TrialTowerManager, then
 * raises events so that listeners can read the manager. Replies carry different parts of that
 * state, and the helpers for floors and sweep are separate so that each reply stores just what it
 * brings. The outcome of a floor's battle goes further: it is stored, shown if it was a defeat in
 * a battle scene, and reported to the analytics in either case.
 */
#include "families/TowerMessages.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/events/Modes.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/BattleResultRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/modes/solo/ModeResults.h"
#include "settings/GameConfige.h"
#include "util/battle/BattleStart.h"

namespace {

TrialTowerManager& Tower() { return TrialTowerManager::Instance(); }

// Needs both floors in the reply. They are read by name, so it doesn't matter that 2461 declares
// them in the opposite order to 2441 and 2442.
void StoreFloors(const ActionResult& reply)
{
    Tower().historyMaxPass = reply.Get<int>("historyMaxPass");
    Tower().currentPass = reply.Get<int>("currentPass");
}

// For replies that bring count and start time together, as 2441 and 2444 do. 2442 has no
// "sweepCount" and therefore sets the start time by itself.
void StoreSweep(const ActionResult& reply)
{
    Tower().sweepCount = reply.Get<int>("sweepCount");
    Tower().sweepStartTime = reply.Get<DateTime>("sweepStartTime");
}

/// Push: all of the tower.
struct Action2441 final : Message<Action2441, 2441> {
    static constexpr Field Reply[] = { { "historyMaxPass", Int32 }, { "currentPass", Int32 },
        { "sweepStartTime", Ticks }, { "sweepCount", Int32 }, { "YesterDayHistoryMaxPass", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        StoreFloors(reply);
        StoreSweep(reply);
        Tower().YesterDayHistoryMaxPass = reply.Get<int>("YesterDayHistoryMaxPass");
        SendEvent(EID_TrialTowerRefresh);
    }
};

/// How a floor's battle ended. After a victory the battle goes on by itself.
struct Action2442 final : Message<Action2442, 2442> {
    static constexpr Field Request[] = { { "trialId", Int32 }, { "isWin", Int32 } };
    static constexpr Field Reply[] = { { "historyMaxPass", Int32 }, { "currentPass", Int32 },
        { "sweepStartTime", Ticks }, { "result", Int32 }, { "awards", List, ModeResults::kAward } };
    void Apply(const ActionResult& reply) override
    {
        StoreFloors(reply);
        Tower().sweepStartTime = reply.Get<DateTime>("sweepStartTime");
        const auto result = ModeResults::Read(reply.Get<int>("result") == 1, reply);
        // Show would raise EID_StageAccount and stop the battle's waiting, so a victory must not
        // get there. A defeat that arrives when the current scene is no BattleScene isn't shown
        // either.
        if (!result->win && SceneLoadManager::Instance().GetCurrentScene<BattleScene>()) {
            ModeResults::Show(result);
        }
        // Stands outside the condition, so victories and defeats that weren't shown are reported
        // as well.
        Report(*result);
    }

    // Sends two reports with different views of the awards: the gold alone for TAPointEndGame, and
    // a text of them all for "trial_end". Awards { 80001, 50 } and { 7, 2 } give gold 50 and the
    // text "80001,50;7,2"; without awards the gold is 0 and the text is empty.
    static void Report(const Event_TrialTower& result)
    {
        int gold = 0;
        std::string awards;
        for (const Ints& award : result.awardList) {
            gold = award[0] == ModeResults::kGold ? award[1] : gold;
            // The separator goes in front of each entry but the first, so the text neither begins
            // nor ends with a semicolon.
            awards += Format("{0}{1},{2}", awards.empty() ? "" : ";", award[0], award[1]);
        }
        Util::TAPointEndGame(result.win, gold, 0, 0);
        const auto texts = NetManager::GetBattleResultStr();
        // The reply doesn't name the floor. CurrentBatttleID, the selected map and the start time
        // are read as they stand now, so they must still belong to the battle that has just ended.
        QoDataAnalyticsManager::Instance().OnTAEvent("trial_end",
            { { "level_id", Tower().CurrentBatttleID },
                { "battle_array_id", PlayerUnits::Instance().playerSelectMapID }, { "pet_list", texts.animals },
                { "rope_list", texts.boards }, { "pet_using_list", texts.animalused },
                { "pet_remaining_list", texts.animalrest }, { "rope_remaining_list", texts.boardrest },
                { "is_win", result.win }, { "battle_begin_time", GameConfige::battleStartTime },
                { "get_award_list", awards } });
    }
};

/// Back to the ground floor.
struct Action2443 final : Message<Action2443, 2443> {
    static constexpr Field Reply[] = { { "currentPass", Int32 }, { "resetCount", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // historyMaxPass is left alone, since the reply doesn't bring it; the reset concerns the
        // current climb.
        Tower().currentPass = reply.Get<int>("currentPass");
        Tower().resetCount = reply.Get<int>("resetCount");
        SendEvent(EID_TrialTowerReset);
    }
};

/// Collects the idle rewards.
struct Action2444 final : Message<Action2444, 2444> {
    static constexpr Field Reply[] = { { "sweepCount", Int32 }, { "sweepStartTime", Ticks } };
    void Apply(const ActionResult& reply) override
    {
        StoreSweep(reply);
        SendEvent(EID_TrialTowerSweep);
    }
};

// Sends a formation as a single string and declares no reply fields.
struct Action2446 final : Message<Action2446, 2446> {
    static constexpr Field Request[] = { { "formation", String } };
};

/// The ranking.
struct Action2447 final : Message<Action2447, 2447> {
    static constexpr Field Climber[] = { { "userId", Int32 }, { "userName", String }, { "userIcon", String },
        { "level", Int32 }, { "guildName", String }, { "guileIcon", Int32 }, { "rankScore", Int32 } };
    static constexpr Field Reply[] = { { "climbers", List, Climber }, { "myRank", Int32 }, { "myScore", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // Rank and score from the reply serve a player who is not among the climbers; if he is
        // found in the list below, both are replaced.
        TrialTowerRankTotal total { .myRank = reply.Get<int>("myRank"), .myScore = reply.Get<int>("myScore") };
        std::vector<TrialTowerRankInfo>& list = total.totalList;
        for (const ActionResult& each : reply.GetList("climbers")) {
            // Filled by position, so the order of these reads must follow the members of
            // TrialTowerRankInfo.
            list.push_back({ each.Get<int>("userId"), each.Get<std::string>("userName"),
                each.Get<std::string>("userIcon"), each.Get<int>("level"), each.Get<std::string>("guildName"),
                each.Get<int>("guileIcon"), each.Get<int>("rankScore") });
        }
        // Highest score first, and equal scores keep the order of the reply. Scores 30, 50 and 50
        // become 50, 50 and 30.
        std::ranges::stable_sort(list, std::greater(), &TrialTowerRankInfo::rankScore);
        // Searched after the sort, because the position found becomes the rank.
        const auto own = std::ranges::find(list, PlayerProfile::Instance().ID, &TrialTowerRankInfo::userId);
        if (own != list.end()) {
            // Positions count from 0 and ranks from 1. With scores 50, 50 and 30 the two leaders
            // get ranks 1 and 2, and the third gets 3.
            total.myRank = static_cast<int>(own - list.begin()) + 1;
            total.myScore = own->rankScore;
        }
        // Moved last, since the list and the iterator above refer into total.
        Tower().rankInfo = std::move(total);
        SendEvent(EID_TrialTowerRank);
    }
};

/// Jumps the floors that are far too easy.
struct Action2461 final : Message<Action2461, 2461> {
    static constexpr Field Reply[] = { { "currentPass", Int32 }, { "historyMaxPass", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        StoreFloors(reply);
        SendEvent(EID_TrialTowerSkip);
    }
};

/// A ticket's worth of idle time.
struct Action2619 final : Message<Action2619, 2619> {
    static constexpr Field Reply[] = { { "used", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // A ticket that wasn't used raises no event. The new sweep values are not part of this
        // reply.
        if (reply.Get<int>("used") > 0) {
            SendEvent(EID_TrialSweepUse);
        }
    }
};

struct Action2653 final : Message<Action2653, 2653> {
    static constexpr Field Request[] = { { "giftId", Int32 } };
    static constexpr Field Reply[] = { { "giftId", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        // An id of 0 or less means no gift was taken: the list stays as it is and no event is
        // sent.
        if (const int gift = reply.Get<int>("giftId"); gift > 0) {
            Tower().giftGetedList.push_back(gift);
            SendEvent(EID_TrialGiftUpdate);
        }
    }
};

/// A floor that was passed before, without its battle.
struct Action3408 final : Message<Action3408, 3408> {
    static constexpr Field Request[] = { { "v_1", Int32 } };
    static constexpr Field Reply[] = { { "result", Bool } };
};

}

void AddTowerMessages(ActionFactory& all)
{
    // An action added to this file must be named here too, or this function won't hand it to the
    // factory.
    all.Add<Action2441, Action2442, Action2443, Action2444, Action2446, Action2447, Action2461, Action2619, Action2653,
        Action3408>();
}
