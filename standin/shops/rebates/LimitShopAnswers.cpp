/*
 * Sells the gifts of two events, the limited shop and the server's opening, through one template,
 * and beside them two fate funds, which are paid once and then give rewards day by day. A gift is
 * on sale while a run of its event has the same edition as its group; free ones are claimed by an
 * action and paid ones come as products. Purchases are counted in the event's tally, so they start
 * anew with a new run. What a fund's buyer hasn't taken is gathered when its event ends.
 */
#include "families/LimitShopAnswers.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/shops/rebates/EventTally.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EventGroups.h"
#include "tables/events/FundTables.h"
#include "tables/shops/GiftTables.h"
#include "tables/shops/ShopTables.h"

namespace {

// --- the limited shop and the gifts of the server's opening

const Strings& GiftGroup(const DataOpenServerGift& row) { return row.Group; }
const Strings& GiftGroup(const DataLimitShopNew& row) { return row.group; }

// Works for both tables because GiftGroup hides the different spelling of their group field; the
// other fields used here have one name in both.
template <class Table, int Type> struct GiftShop {
    using Row = Rules::RowOf<Table>;

    /// Each with the calendar's entry that sells it.
    static std::vector<std::pair<const Row*, int>> Goods(Player& player)
    {
        std::vector<std::pair<const Row*, int>> goods;
        for (const Activities::Run& run : Activities::AllRunning(player, Type)) {
            for (const Row& row : Rules::Rows<Table>()) {
                if (EditionOf(GiftGroup(row)) == EditionOf(run.row.Group)) {
                    goods.emplace_back(&row, run.row.Id);
                }
            }
        }
        return goods;
    }

    static int& Bought(Player& player, const Row& row)
    {
        return EventTally::Of(player, Type).counts[static_cast<int>(row.id)];
    }

    /// What he may have now: the gift of a product, or with product 0 the free one of that id.
    static Maybe<const Row> Offered(Player& player, int product, int id = 0)
    {
        for (const auto& [row, activity] : Goods(player)) {
            // The limit by day goes first, and the one for the whole run counts only without it.
            // With neither, the gift can be had any number of times.
            const int limit = row->dayLimitCount > 0 ? row->dayLimitCount : row->turnLimitCount;
            // Free gifts all have product 0, so there the id must decide; for a paid one the id is
            // ignored.
            if (row->rechargeId == product && (product > 0 || static_cast<int>(row->id) == id)
                && player.Level() >= row->limitLevel && (limit < 1 || Bought(player, *row) < limit)) {
                return row;
            }
        }
        return nullptr;
    }

    static void Push(Player& player)
    {
        ActionParam::List records;
        int group = 0;
        for (const auto& [row, activity] : Goods(player)) {
            group = NumberOr<int>(EditionOf(GiftGroup(*row)));
            records.push_back(
                { { "key", activity }, { "id", static_cast<int>(row->id) }, { "bought", Bought(player, *row) } });
        }
        player.Push(Type == EEventType::OpenServer ? 2650 : 2636, { { "group", group }, { "Children_1", records } });
    }

    static Rewards::Items HandOut(Player& player, const Row& row)
    {
        // Checks nothing, so a caller must have asked Offered first. The count rises before the
        // push, which thus tells the new number.
        ++Bought(player, row);
        Push(player);
        return Rewards::FromTable(row.awardList);
    }

    static void Join(Answers& answers, int freeClaim)
    {
        answers.Add(freeClaim, [](Call& call) -> ActionParam {
            Rewards::Present(call, HandOut(call.Who(), Need(Offered(call.Who(), 0, call.Int("shopId")))));
            return {};
        });
        answers.products.push_back(
            { [](Player& player, const Order& order) { return Offered(player, order.id) != nullptr; },
                [](Player& player, const Order& order) { return HandOut(player, *Offered(player, order.id)); } });
        answers.onTellOpen += Push;
        answers.onNewDay += [](Player& player) {
            if (player.IsInvented()) {
                return;
            }
            for (const auto& [row, activity] : Goods(player)) {
                if (row->dayLimitCount > 0) {
                    Bought(player, *row) = 0;
                }
            }
        };
    }
};

// --- the fate funds; their tally counts the purchases by fund type

constexpr int kCommonFateProduct = 550001, kFateSaleDays = 3;

ActionParam FateFundState(Player& player)
{
    EventTally& tally = EventTally::Of(player, EEventType::FateFund);
    // For activity 7 with only the first fund bought, "buy" is "7;1,0".
    return { { "id", ToText(tally.activity) },
        { "buy", Format("{0};{1},{2}", tally.activity, tally.counts[1], tally.counts[2]) },
        { "award", Format("{0};{1}", tally.activity, tally.TakenText()) } };
}

bool IsFateFundOffered(Player& player, const Order& order)
{
    const int fund = order.id - kCommonFateProduct + 1;
    // Product 550001 is fund 1 and 550002 fund 2. Any other id leaves the run empty, and the
    // lookup of counts below is never reached.
    const auto run = fund == 1 || fund == 2 ? Activities::Running(player, EEventType::FateFund) : std::nullopt;
    return run && ServerTime::Now() < run->start.AddDays(kFateSaleDays)
        && EventTally::Of(player, EEventType::FateFund).counts[fund] == 0;
}

Rewards::Items DeliverFateFund(Player& player, const Order& order)
{
    // The purchase itself brings no items; it opens the rows that TakeFateReward gives out.
    EventTally::Of(player, EEventType::FateFund).counts[order.id - kCommonFateProduct + 1] = 1;
    player.Push(6016, FateFundState(player));
    return {};
}

bool HasBoughtFate(const EventTally& tally, const Activities::Run& run, const DataEvent15_MouthFund& row)
{
    const auto bought = tally.counts.find(row.FundType);
    return EditionOf(row.Group) == EditionOf(run.row.Group) && bought != tally.counts.end() && bought->second > 0;
}

ActionParam TakeFateReward(Call& call)
{
    EventTally& tally = EventTally::Running(call.Who(), EEventType::FateFund);
    const Activities::Run run = *Activities::Running(call.Who(), EEventType::FateFund);
    const auto& row = Need(Rules::Find<TableEvent15_MouthFund>(call.Int("id")));
    // The row's place among those of its fund and group is its day, from 0: the third can be had
    // two days after the start. Comparing addresses needs `row` to lie in the table itself, not in
    // a copy.
    const auto day = std::ranges::count_if(Rules::Rows<TableEvent15_MouthFund>(),
        [&](const auto& each) { return &each < &row && each.FundType == row.FundType && each.Group == row.Group; });
    tally.Take(call.Int("id"),
        HasBoughtFate(tally, run, row) && ServerTime::Now() >= run.start.AddDays(static_cast<int>(day)));
    Rewards::Present(call, Rewards::FromTable({ row.Award }));
    return FateFundState(call.Who());
}

void TakeAllFateRewards(Player& player, Rewards::Items& untaken)
{
    EventTally& tally = EventTally::Of(player, EEventType::FateFund);
    // The run is read without a check, so this must be called while the event still runs.
    const Activities::Run run = *Activities::Running(player, EEventType::FateFund);
    for (const auto& row : Rules::Rows<TableEvent15_MouthFund>()) {
        // The days aren't looked at: a buyer gets even the rows whose day hasn't come. The mark is
        // set last, so rows of a fund he didn't buy stay unmarked.
        if (HasBoughtFate(tally, run, row) && tally.taken.insert(static_cast<int>(row.ID)).second) {
            Rewards::Add(untaken, Rewards::FromTable({ row.Award }));
        }
    }
}

}

void AddLimitShopAnswers(Answers& answers)
{
    GiftShop<TableLimitShopNew, EEventType::LimitShop>::Join(answers, 2635);
    GiftShop<TableOpenServerGift, EEventType::OpenServer>::Join(answers, 2649);
    answers.Add(6016, TakeFateReward);
    answers.products.push_back({ IsFateFundOffered, DeliverFateFund });
    answers.onEventEnds[EEventType::FateFund] += TakeAllFateRewards;
    answers.onTellOpen += [](Player& player) { player.Push(6016, FateFundState(player)); };
}
