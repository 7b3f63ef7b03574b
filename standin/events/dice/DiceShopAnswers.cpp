/*
 * Sells an event's goods for three sorts of coins and remembers, for the current run, how many of
 * a row were bought and which of its awards was chosen. One action does both: a call with a choice
 * stores it, and a call without one buys. The records are reached through ShoppingOf, which drops
 * those of another run.
 */
#include "families/DiceShopAnswers.h"

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "tables/events/CalendarTables.h"
#include "tables/stages/ForestTables.h"

namespace {

struct DiceShopping {
    struct Row {
        void Keep(Keeper& keep) { keep(bought, chosen); }
        // -1 stands for no choice yet, as 0 is the first award.
        int bought = 0, chosen = -1;
    };
    static constexpr auto kSavedAs = "diceShop";
    void Keep(Keeper& keep) { keep(run, rows); }
    int run = 0; // the calendar's row; limits and choices last as long as it does
    std::map<int, Row> rows;
};

DiceShopping& ShoppingOf(Player& player)
{
    DiceShopping& shopping = player.State<DiceShopping>();
    const auto running = Activities::Running(player, EEventType::ZillionaireShop);
    // While the shop is closed the run is 0, so opening the records then clears them as well.
    if (const int run = running ? static_cast<int>(running->row.Id) : 0; run != shopping.run) {
        shopping = { .run = run, .rows = {} };
    }
    return shopping;
}

ActionParam DiceShopRecords(Player& player)
{
    constexpr int kGoldCoin = 81148, kSilverCoin = 81149, kCopperCoin = 81150;
    std::map<int, ActionParam::List> byCoin;
    for (const auto& [id, record] : ShoppingOf(player).rows) {
        if (const auto row = Rules::Find<TableEvent17_ForestStore>(id)) {
            // The first number of the cost names the coin and so decides the list. A record whose
            // row isn't in the table is left out.
            byCoin[row->Cost.at(0)].push_back(
                { { "Id", id }, { "TypeId", row->TypeId }, { "limitCount", record.bought },
                    { "chooseDic", record.chosen < 0 ? std::string() : Format("{0},{1}", id, record.chosen) } });
        }
    }
    return { { "gold", byCoin[kGoldCoin] }, { "silver", byCoin[kSilverCoin] }, { "copper", byCoin[kCopperCoin] } };
}

ActionParam BuyForCatCoins(Call& call)
{
    constexpr int kNoChoice = 99;
    Player& player = call.Who();
    const int id = call.Int("Id"), count = call.Int("count"), choice = call.Int("chooseIndex");
    const DataEvent17_ForestStore& row = Need(Rules::Find<TableEvent17_ForestStore>(id));
    Require(Activities::Running(player, EEventType::ZillionaireShop));
    DiceShopping::Row& record = ShoppingOf(player).rows[id];
    if (choice != kNoChoice) {
        // A choice can't be changed until the records are dropped. This call takes no payment.
        Require(record.chosen < 0 && choice >= 0 && choice < std::ssize(row.Award));
        record.chosen = choice;
        return DiceShopRecords(player);
    }
    // A row with several awards and no choice yields -1, which the next check refuses. A row with
    // one award needs no choice.
    const int award = row.Award.size() > 1 ? record.chosen : 0;
    // A limit of 0 or less means none. With a limit of 5 and 3 bought, a count of 2 passes and 3
    // is refused.
    Require(award >= 0 && count > 0 && (row.LimitCount <= 0 || count <= row.LimitCount - record.bought));
    // Looked up before the payment, so that a place outside the list throws while he still has his
    // coins.
    const Ints& goods = row.Award.at(static_cast<size_t>(award));
    const Rewards::Items items = Rewards::FromTable({ goods }, count);
    Rewards::Take(player, Rewards::FromTable({ row.Cost }, count));
    record.bought += count;
    Rewards::Present(call, items);
    player.Did(Deeds::kBought, count, goods.at(0));
    return DiceShopRecords(player);
}

}

void AddDiceShopAnswers(Answers& answers)
{
    answers.Add(5042, BuyForCatCoins);
    answers.onTellOpen += [](Player& player) { player.Push(5042, DiceShopRecords(player)); };
}
