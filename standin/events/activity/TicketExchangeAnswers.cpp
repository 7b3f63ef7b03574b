/*
 * Trades tickets for goods while the activity of a trade runs, up to a limit per run, and lets the
 * player switch the reminder of a trade on or off. Both the counts and the switches lie in a
 * TradeBook, which PerRun replaces when a new run begins, so reminders are then on again.
 */
#include "families/TicketExchangeAnswers.h"
#include "standin/Rules.h"
#include "standin/events/activity/ActivityRun.h"
#include "tables/events/LimitedEventTables.h"

namespace {

struct TradeBook {
    void Keep(Keeper& keep) { keep(made, silent); }
    std::map<int, int> made;
    std::set<int> silent; // the trades whose reminder is off
};
struct TradeBooks : PerRun<TradeBook> {
    static constexpr auto kSavedAs = "ticket exchanges";
};

void PushTicketTrades(Player& player)
{
    ActionParam::List trades;
    for (const auto& row : Rules::Rows<TableEvent19Exchange>()) {
        // Trades whose activity doesn't run are left out of the list.
        if (const auto book = player.State<TradeBooks>().Of(player, row.TypeId)) {
            const int id = static_cast<int>(row.Id);
            trades.push_back({ { "Id", id }, { "TypeId", row.TypeId }, { "limitCount", book->made[id] },
                { "IsRed", book->silent.contains(id) ? 0 : 1 } });
        }
    }
    player.Push(5051, { { "list", trades } });
}

ActionParam MakeTicketTrade(Call& call)
{
    Player& player = call.Who();
    const auto& row = Need(Rules::Find<TableEvent19Exchange>(call.Int("Id")));
    // A reference into the saved book, so the increment below is the record itself. Running
    // refuses if the activity is over.
    int& made = player.State<TradeBooks>().Running(player, row.TypeId).made[call.Int("Id")];
    Require(made < row.LimitCount);
    // Taken before the trade is counted, so if payment throws, the limit isn't used up.
    Rewards::Take(player, Rewards::FromTable({ row.Cost }));
    ++made;
    Rewards::Present(call, Rewards::FromTable(row.AwardList));
    PushTicketTrades(player);
    return {};
}

ActionParam SwitchTradeReminder(Call& call)
{
    const int id = call.Int("id");
    const auto& row = Need(Rules::Find<TableEvent19Exchange>(id));
    std::set<int>& silent = call.Who().State<TradeBooks>().Running(call.Who(), row.TypeId).silent;
    // Erasing succeeds only if the reminder was off, and so switches it on; otherwise the trade is
    // added as silent.
    const bool reminds = silent.erase(id) > 0;
    if (!reminds) {
        silent.insert(id);
    }
    return { { "id", id }, { "state", reminds ? 1 : 0 } };
}

}

void AddTicketExchangeAnswers(Answers& answers)
{
    constexpr int kExchange = 6; // of the things that action 5028 pays for
    constexpr int kHarvestBox = 81180, kVeteransBoxes = 200;
    // Shares action 5028 with the activity gifts, whose cost types are 1 to 5, so the conditions
    // don't overlap.
    answers.AddWhen(5028, [](Call& call) { return call.Int("costType") == kExchange; }, MakeTicketTrade);
    answers.Add(5052, SwitchTradeReminder);
    answers.goodsOfItem[kHarvestBox] = Rewards::Currency("ExchangeBox", kHarvestBox);
    // Sets the amount instead of adding to it, under the name that the harvest box is tied to
    // above.
    answers.onVeteran += [](Player& player) { player.Set("ExchangeBox", kVeteransBoxes); };
    answers.onTellOpen += PushTicketTrades;
}
