/*
 * Keeps RescueModeManager in step with the replies and pushes about the rescue map, and raises
 * events for whoever displays it. A push of the whole map replaces the events held, while a chosen
 * event hands over just the ones it names, without clearing. The outcome of a fight takes one of
 * two ways: a battle goes through ModeResults::Show, a fight settled on the map refreshes the map
 * instead. The gold of a fight is looked up through currentInfo, which must therefore still be
 * that of the fight when the reply arrives.
 */
#include "families/RescueMessages.h"

#include "core/events/Modes.h"
#include "core/player/PlayerDaily.h"
#include "features/modes/RescueModeManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/modes/solo/ModeResults.h"
#include "tables/modes/RescueTables.h"
#include "ui/kit/Boxes.h"
#include "util/battle/BattleStart.h"
#include "util/text/ServerText.h"

namespace {

RescueModeManager& Rescue() { return RescueModeManager::Instance(); }

// Shared by 2467 and 2469. StoreEvents reads the records by these names, so a name changed here
// has to change there as well.
constexpr Wire::Field kMapEvent[] = { { "eventId", Wire::Int32 }, { "posId", Wire::Int32 }, { "subId", Wire::Int32 },
    { "state", Wire::Int32 }, { "extraParam", Wire::String } };
constexpr Wire::Field kNumber[] = { { "id", Wire::Int32 } };

// Turns a list of kNumber records into plain ids, in the order of the reply and with repeats kept.
// An empty list gives an empty vector, which empties the field it is assigned to.
std::vector<int> NumbersOf(const ActionResult& reply, std::string_view list)
{
    std::vector<int> numbers;
    for (const ActionResult& record : reply.GetList(list)) {
        numbers.push_back(record.Get<int>("id"));
    }
    return numbers;
}

// Leaves eventDic uncleared, so a caller that wants to replace the whole map clears it first, as
// 2467 does.
void StoreEvents(const ActionResult& reply)
{
    for (const ActionResult& event : reply.GetList("events")) {
        Rescue().Store({ event.Get<int>("eventId"), event.Get<int>("posId"), event.Get<int>("subId"),
            event.Get<int>("state"), event.Get<std::string>("extraParam") });
    }
    // Runs once, after the last event has been handed over, so that it has the complete set to
    // work on.
    Rescue().CheckAndExchangeParam();
}

/// Tells one state of the map from another.
std::string StateOfMap()
{
    // Buffs and hurt enter by their number, events by id and state: events 12 and 15 in states 0
    // and 1 append " 12:0 15:1". A value whose change alone should make 2467 send its event has to
    // be part of this text.
    std::string state = Format("{0} {1} {2} {3} {4}", Rescue().nextRefreshTime, Rescue().isGetBossAward,
        Rescue().pagerUseCount, Rescue().buffList.size(), Rescue().hurtList.size());
    for (const auto& [column, events] : Rescue().eventDic) {
        for (const RescueEventInfo& event : events) {
            state += Format(" {0}:{1}", event.eventId, event.state);
        }
    }
    return state;
}

/// Push: the whole map.
struct Action2467 final : Message<Action2467, 2467> {
    static constexpr Field Reply[] = { { "nextRefreshTime", Int64 }, { "bossAward", String }, { "isGet", Int32 },
        { "events", List, kMapEvent }, { "pagerUseCount", Int32 }, { "rescueTurnCount", Int32 },
        { "buffs", List, kNumber }, { "hurt", List, kNumber }, { "onlineDays", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        RescueModeManager& rescue = Rescue();
        // Has to be taken before the clearing and the assignments below, because StateOfMap reads
        // the manager and not the reply.
        const std::string before = StateOfMap();
        // StoreEvents does no clearing itself; without this, events the push no longer names could
        // stay in the dictionary.
        rescue.eventDic.Clear();
        StoreEvents(reply);
        rescue.nextRefreshTime = reply.Get<int64_t>("nextRefreshTime");
        rescue.bossAwardList = ServerText::Entries(reply.Get<std::string>("bossAward"), 2);
        rescue.isGetBossAward = reply.Get<int>("isGet") > 0;
        rescue.pagerUseCount = reply.Get<int>("pagerUseCount");
        rescue.rescueTurnCount = reply.Get<int>("rescueTurnCount");
        rescue.buffList = NumbersOf(reply, "buffs");
        rescue.hurtList = NumbersOf(reply, "hurt");
        PlayerDaily::Instance().OnlineDays = reply.Get<int>("onlineDays");
        // The values above are stored in either case; just the event depends on the comparison.
        if (StateOfMap() != before) { // else it is told again, and what is open there stays
            SendEvent(EID_RescueAllInfo);
        }
    }
};

/// Takes the boss's reward.
struct Action2468 final : Message<Action2468, 2468> {
    static constexpr Field Reply[] = { { "isGet", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        Rescue().isGetBossAward = reply.Get<int>("isGet") > 0;
        SendEvent(EID_RescueBossAward);
    }
};

/// Chooses an event; also a push.
struct Action2469 final : Message<Action2469, 2469> {
    static constexpr Field Request[] = { { "eventStr", String } };
    static constexpr Field Reply[] = { { "events", List, kMapEvent }, { "isShowAnimation", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        StoreEvents(reply);
        auto change = MakePtr<EventChangeParam>();
        change->isShowAnimation = reply.Get<int>("isShowAnimation") > 0;
        SendEvent(EID_RescueEventChange, change);
    }
};

/// Push: who is hurt.
struct Action2470 final : Message<Action2470, 2470> {
    static constexpr Field Request[] = { { "hurtStr", String } };
    static constexpr Field Reply[] = { { "hurt", List, kNumber } };
    void Apply(const ActionResult& reply) override
    {
        Rescue().hurtList = NumbersOf(reply, "hurt");
        SendEvent(EID_RescueHurtChange);
    }
};

/// Picks a buff.
struct Action2471 final : Message<Action2471, 2471> {
    static constexpr Field Request[] = { { "posId", Int32 }, { "eventId", Int32 }, { "subId", Int32 },
        { "buffId", Int32 }, { "tempBuffId", Int32 } };
    static constexpr Field Reply[] = { { "pagerUseCount", Int32 }, { "buffs", List, kNumber } };
    void Apply(const ActionResult& reply) override
    {
        Rescue().pagerUseCount = reply.Get<int>("pagerUseCount");
        // The reply brings the full list, so it replaces the old one instead of adding the buff
        // that was picked. No event follows.
        Rescue().buffList = NumbersOf(reply, "buffs");
    }
};

/// How a fight ended: in a battle (type 0), or settled on the map (1).
struct Action2472 final : Message<Action2472, 2472> {
    static constexpr Field Request[] = { { "posId", Int32 }, { "eventId", Int32 }, { "subId", Int32 },
        { "isWin", Int32 }, { "hurtStr", String }, { "type", Int32 } };
    static constexpr Field Reply[] = { { "win", Int32 }, { "hurtCount", Int32 }, { "type", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kDefeated = 3319098; // language text
        // A victory is exactly 1, while every type from 1 up counts as settled on the map.
        const bool win = reply.Get<int>("win") == 1, onMap = reply.Get<int>("type") >= 1;
        // A fight settled on the map has no battle waiting for a result, so it skips the display
        // and leaves battleResult as it was.
        if (!onMap) {
            Rescue().battleResult = win;
            auto result = MakePtr<Event_Rescue>();
            result->win = win;
            result->hurtCount = reply.Get<int>("hurtCount");
            ModeResults::Show(result);
        }
        // Set on both ways and after a defeat too. The reply carries no awards, so the amount
        // comes from the table row of the current event.
        Rescue().money = GoldOfFight();
        Util::TAPointEndGame(win, Rescue().money, 0, 0);
        if (onMap) {
            if (!win) {
                Kit::Say(Kit::Words(kDefeated));
            }
            // Unlike 2467, this compares nothing with the earlier state: a fight settled on the
            // map refreshes it whether won or lost.
            SendEvent(EID_RescueAllInfo);
        }
    }

    // Gives the count of the first award whose id is kGold, so a row with { 80001, 300 } gives
    // 300. The result is 0 when there is no current event, when it has no table row, or when none
    // of its awards is gold.
    static int GoldOfFight()
    {
        const auto row = Rescue().currentInfo ? Rescue().currentInfo->DataRescueMode() : nullptr;
        for (const Ints& award : row ? TableRescueMode::GetAward(*row) : IntLists()) {
            if (award[0] == ModeResults::kGold) {
                return award[1];
            }
        }
        return 0;
    }
};

/// Uses the pager.
struct Action2475 final : Message<Action2475, 2475> {
    static constexpr Field Reply[] = { { "used", Int32 } };
    void Apply(const ActionResult& reply) override
    {
        constexpr int kHelpHasCome = 530110; // language text
        // A "used" of 0 or less stays silent, and nothing in the manager changes either way.
        if (reply.Get<int>("used") > 0) {
            Kit::Say(Kit::Words(kHelpHasCome));
        }
    }
};

/// The rest of the map at one touch; 2467 tells what came of it.
struct Action6012 final : Message<Action6012, 6012> { };

}

void AddRescueMessages(ActionFactory& all)
{
    all.Add<Action2467, Action2468, Action2469, Action2470, Action2471, Action2472, Action2475, Action6012>();
}
