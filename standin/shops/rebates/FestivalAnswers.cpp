/*
 * Runs the festival's tasks and its exchange of goods on top of the event tallies. Tasks are
 * judged afresh from the day's deeds or the counted days of login whenever they are listed or
 * taken, and trades are counted by id against their limit. Duels, stage wins, logins and new days
 * push the tasks again. The handlers of actions 5032, 5028 and 5052 are joined with a test of the
 * request, and lean on what that test has settled.
 */
#include "families/FestivalAnswers.h"
#include "standin/Rules.h"
#include "standin/shops/rebates/EventTally.h"
#include "tables/events/EEventType.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/LimitedEventTables.h"

namespace {

// --- tasks: days of login over the whole run, and the festival's, which are new each day

bool IsFestivalTaskType(int type) { return type == EEventType::EveryDayLogin || type == EEventType::FestivalEvent; }

// The first list of `EventType` tells what is counted and the second how much of it is needed: { {
// 2 }, { 3 } } is done with three duels won today. Kinds that have no case here stay at 0.
int FestivalTaskStep(Player& player, const DataEvent15_Mission& row)
{
    enum { kWinDuels = 2, kFightDuels = 6, kWinStages = 10, kLogIn = 18 };
    switch (row.EventType.at(0).at(0)) {
    case kWinDuels:
        return static_cast<int>(player.TotalToday(Deeds::kDuelWon));
    case kFightDuels:
        return static_cast<int>(player.TotalToday(Deeds::kDuelFought));
    case kWinStages:
        return static_cast<int>(player.TotalToday(Deeds::kStageWon));
    case kLogIn:
        return EventTally::Of(player, row.TypeId).total;
    default:
        return 0;
    }
}

bool IsFestivalTaskDone(Player& player, const DataEvent15_Mission& row)
{
    return FestivalTaskStep(player, row) >= row.EventType.at(1).at(0);
}

ActionParam FestivalTask(Player& player, const DataEvent15_Mission& row)
{
    const bool taken = EventTally::Of(player, row.TypeId).taken.contains(static_cast<int>(row.Id));
    return { { "isUpdate", 1 }, { "Id", static_cast<int>(row.Id) }, { "TypeId", row.TypeId },
        { "Step", FestivalTaskStep(player, row) },
        { "State",
            taken                                 ? 2
                : IsFestivalTaskDone(player, row) ? 1
                                                  : 0 },
        { "Count", taken ? 1 : 0 } };
}

void PushFestivalTasks(Player& player)
{
    if (!player.IsOnline()) {
        return;
    }
    // Counted before the list is built, so that today's login is already in the steps. This runs
    // after each duel too, but the tally adds one a day at most.
    EventTally::Of(player, EEventType::EveryDayLogin).CountToday();
    EventTally::Of(player, EEventType::FestivalEvent).CountToday();
    ActionParam::List tasks;
    for (const auto& row : Rules::Rows<TableEvent15_Mission>()) {
        if (IsFestivalTaskType(row.TypeId)) {
            tasks.push_back(FestivalTask(player, row));
        }
    }
    player.Push(5027, { { "Tasks", tasks } });
}

ActionParam TakeFestivalTask(Call& call)
{
    const auto& row = Need(Rules::Find<TableEvent15_Mission>(call.Int("Id")));
    // The test for 5032 saw only the type named in the request. This ties it to the row, so that a
    // task of another event can't be taken here.
    Require(row.TypeId == call.Int("type"));
    EventTally::Running(call.Who(), row.TypeId).Take(call.Int("Id"), IsFestivalTaskDone(call.Who(), row));
    Rewards::Present(call, Rewards::FromTable(row.award));
    return FestivalTask(call.Who(), row);
}

// --- the exchange; its tally counts the trades, and has "taken" those whose reminder is off

bool IsFestivalTrade(int id)
{
    const auto row = Rules::Find<TableEvent19Exchange>(id);
    return row && row->TypeId == EEventType::FestivalExchangeEvent;
}

void PushFestivalTrades(Player& player)
{
    EventTally& tally = EventTally::Of(player, EEventType::FestivalExchangeEvent);
    ActionParam::List trades;
    for (const auto& row : Rules::Rows<TableEvent19Exchange>()) {
        if (const int id = static_cast<int>(row.Id); row.TypeId == EEventType::FestivalExchangeEvent) {
            trades.push_back({ { "Id", id }, { "TypeId", row.TypeId }, { "limitCount", tally.counts[id] },
                { "IsRed", tally.taken.contains(id) ? 0 : 1 } });
        }
    }
    player.Push(5051, { { "list", trades } });
}

ActionParam MakeFestivalTrade(Call& call)
{
    // Read without a check, since the test for action 5028 has already found this row.
    const auto& row = *Rules::Find<TableEvent19Exchange>(call.Int("Id"));
    int& made = EventTally::Running(call.Who(), row.TypeId).counts[call.Int("Id")];
    // With a limit of 3, he passes with 0, 1 or 2 trades made. The count grows only after the cost
    // is taken, so a refusal there uses up no trade.
    Require(made < row.LimitCount);
    Rewards::Take(call.Who(), Rewards::FromTable({ row.Cost }));
    ++made;
    Rewards::Present(call, Rewards::FromTable(row.AwardList));
    PushFestivalTrades(call.Who());
    return {};
}

ActionParam SwitchTradeReminder(Call& call)
{
    const int id = call.Int("id");
    std::set<int>& silent = EventTally::Running(call.Who(), EEventType::FestivalExchangeEvent).taken;
    // Erasing succeeds only if the reminder was off, so each call flips it, and the state sent is
    // the new one: 1 for on.
    const bool reminds = silent.erase(id) > 0;
    if (!reminds) {
        silent.insert(id);
    }
    return { { "id", id }, { "state", reminds ? 1 : 0 } };
}

}

void AddFestivalAnswers(Answers& answers)
{
    constexpr int kExchange = 6; // of the things that action 5028 pays for
    answers.AddWhen(
        5032, [](Call& call) { return IsFestivalTaskType(call.Int("type")); }, TakeFestivalTask);
    answers.AddWhen(
        5028, [](Call& call) { return call.Int("costType") == kExchange && IsFestivalTrade(call.Int("Id")); },
        MakeFestivalTrade);
    answers.AddWhen(
        5052, [](Call& call) { return IsFestivalTrade(call.Int("id")); }, SwitchTradeReminder);
    for (const Deed deed : { Deeds::kDuelWon, Deeds::kDuelFought, Deeds::kStageWon }) {
        answers.OnDeed(deed) += [](Player& player, int, int) { PushFestivalTasks(player); };
    }
    answers.onLogin += PushFestivalTasks;
    answers.onLogin += PushFestivalTrades;
    answers.onNewDay += [](Player& player) {
        if (!player.IsInvented()) {
            // Only the festival's marks go each day. Those of EveryDayLogin stay, as its days of
            // login add up over the whole run. The marks must go before the push, or the tasks
            // would still show as taken.
            EventTally::Of(player, EEventType::FestivalEvent).taken.clear();
            PushFestivalTasks(player);
            PushFestivalTrades(player);
        }
    };
}
