/*
 * Runs the treasure hunt, in which a player draws from a weighted table with a free turn a day or
 * with tickets. Both ways end in Dig, which draws the finds, adds points, hands everything out and
 * answers with the hunt's state. TreasureHunt holds what lasts between calls: the tickets, the
 * day's purchases and the draws since the last main prize. Tickets are also registered as goods,
 * so that rewards and prices can move them like items.
 */
#include "families/HuntAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/role/TreasureCase.h"
#include "standin/shops/paying/Payments.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/DrawTables.h"
#include "tables/role/TreasureTables.h"
#include "tables/shops/VipTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kHuntTicket = 84001, kHuntBundle = 5;
enum HuntSetting { kHuntPoints = 30059, kHuntChest = 30060, kHuntPrices = 30061, kHuntFloor = 30071 };

struct TreasureHunt {
    static constexpr auto kSavedAs = "hunt";
    void Keep(Keeper& keep) { keep(tickets, bought, floor, lastFree, lastBought); }
    int tickets = 0, bought = 0;
    int floor = 1; // the number of the next draw since the last main prize
    DateTime lastFree, lastBought;
};

// The setting's text is split into entries of two numbers each.
IntLists HuntPairs(HuntSetting id) { return ServerText::Entries(Need(Rules::Find<TableClientConfig>(id)).value, 2); }

bool IsHuntDay(DateTime time) { return ServerTime::DayOf(time) == ServerTime::Today(); }

// Dig alone passes awards; elsewhere the text stays empty and the answer just tells the state.
ActionParam HuntState(Player& player, const std::string& awards = {})
{
    const TreasureHunt& hunt = player.State<TreasureHunt>();
    return { { "function", 0 }, { "Tickets", hunt.tickets }, { "LastTakeFreeTime", hunt.lastFree },
        { "DailyBuyTicketCount", hunt.bought }, { "LastBuyTicketTime", hunt.lastBought }, { "FloorCount", hunt.floor },
        { "awards", awards } };
}

bool IsTreasure(int item)
{
    return Rules::First<TableTreasureLevel>([=](const auto& row) { return row.typeId == item; }) != nullptr;
}

/// Who has no treasure yet finds one with his first draw.
const DataEventXunBao& DrawFind(Player& player)
{
    constexpr int kUsualWeight = 10;
    const bool needsTreasure = player.State<TreasureCase>().treasures.empty();
    int& floor = player.State<TreasureHunt>().floor;
    const auto pool = Rules::Rows<TableEventXunBao>();
    std::vector<int> weights;
    for (const DataEventXunBao& row : pool) {
        // A main prize weighs 1 against 10 for another row. Once the floor reaches the setting,
        // the others weigh 0 and a main prize is certain: with a setting of 50, the 50th draw
        // after 49 without one.
        const int weight = row.main == 1 ? 1 : floor >= Rules::Setting(kHuntFloor) ? 0 : kUsualWeight;
        // While he has no treasure, rows whose first item isn't one weigh 0.
        weights.push_back(needsTreasure && !IsTreasure(row.items.at(0)) ? 0 : weight);
    }
    const DataEventXunBao& find = pool[player.realm.DrawByWeight(weights)];
    floor = find.main == 1 ? 1 : floor + 1;
    return find;
}

ActionParam Dig(Player& player, int count)
{
    constexpr int kPointsForDraw = 10;
    IntLists finds;
    for (int i = 0; i < count; ++i) {
        finds.push_back(DrawFind(player).items);
    }
    // The points join the finds as one more entry, so the loop below gives and lists them, too:
    // five draws bring 50.
    finds.push_back({ Rules::Setting(kHuntPoints), kPointsForDraw * count });
    std::string awards;
    for (const Ints& find : finds) {
        const Rewards::Items items = Rewards::FromTable({ find });
        Rewards::Give(player, items);
        awards += Format("{0},{1};", find[0], items.Get(find[0]));
    }
    // The deed counts draws, not calls; the titles for treasure hunts build on its total.
    player.Did(Deeds::kTreasureHunted, count);
    return HuntState(player, awards);
}

ActionParam BuyHuntTickets(Call& call)
{
    Player& player = call.Who();
    TreasureHunt& hunt = player.State<TreasureHunt>();
    // A count from an earlier day is taken as 0 here, so nothing has to reset it at midnight.
    const int count = call.Value(2), bought = IsHuntDay(hunt.lastBought) ? hunt.bought : 0;
    const auto& vip
        = Need(Rules::First<TableVIPNew>([&](const auto& row) { return row.level == Payments::VipLevel(player); }));
    // A bundle must fit into the day's limit as a whole: with a limit of 10 and 6 bought, five are
    // refused but one is still sold.
    Require((count == 1 || count == kHuntBundle) && bought + count <= vip.value12);
    // The first pair prices a single ticket and the second the whole bundle, so the price isn't
    // multiplied by the count.
    const int price = HuntPairs(kHuntPrices).at(count == 1 ? 0 : 1)[1];
    // The discount is a factor and applies to bundles alone: 0.8 turns a price of 500 into 400. It
    // is used up only after the payment.
    const float discount = count > 1 ? GradeRights::Left(player, GradeType::TreasureDiscount) : 0;
    Rewards::Take(
        player, { { Rewards::kPaidDiamonds, discount > 0 ? ToInt(discount * static_cast<float>(price)) : price } });
    if (discount > 0) {
        GradeRights::Use(player, GradeType::TreasureDiscount);
    }
    hunt.tickets += count;
    hunt.bought = bought + count;
    hunt.lastBought = ServerTime::Now();
    return HuntState(player);
}

}

void AddHuntAnswers(Answers& answers)
{
    enum { kInfo, kFree, kTake, kBuy };
    answers.Add(3407, kInfo, [](Call& call) { return HuntState(call.Who()); });
    answers.Add(3407, kBuy, BuyHuntTickets);
    answers.Add(3407, kFree, [](Call& call) {
        DateTime& lastFree = call.Who().State<TreasureHunt>().lastFree;
        Require(!IsHuntDay(lastFree));
        // Stored before Dig, whose answer tells the client this time.
        lastFree = ServerTime::Now();
        return Dig(call.Who(), 1);
    });
    answers.Add(3407, kTake, [](Call& call) {
        const int count = call.Value(2);
        Require(count == 1 || count == kHuntBundle);
        Rewards::Take(call.Who(), { { kHuntTicket, count } });
        return Dig(call.Who(), count);
    });
    // The setting holds two numbers: the item that serves as points, and how many of them the
    // chest costs.
    answers.Add(2647, [](Call& call) -> ActionParam {
        Rewards::Take(call.Who(), { { Rules::Setting(kHuntPoints), Rules::Setting(kHuntPoints, 1) } });
        Rewards::Present(call, Rewards::FromTable(HuntPairs(kHuntChest)));
        return {};
    });

    // The tickets live in TreasureHunt, so the goods need their own way to change and count them.
    // BuyHuntTickets adds to the field directly, as its answer already carries the new state.
    answers.goodsOfItem[kHuntTicket] = {
        .change =
            [](Player& player, const DataItem&, int amount) {
                player.State<TreasureHunt>().tickets += amount;
                player.Push(3407, HuntState(player));
            },
        .count = [](Player& player, const DataItem&) -> int64_t { return player.State<TreasureHunt>().tickets; },
    };
    answers.onTell += [](Player& player) { player.Push(3407, HuntState(player)); };
    answers.onVeteran += [](Player& player) { player.State<TreasureHunt>().tickets = 10 * kHuntBundle; };
}
