/*
 * Keeps how much a player has bought of a shop's row in its running period, and carries out sales.
 * SellRow checks the limit, sells, then counts; a caller that works out its own price calls
 * MayBuy, Sell and Count in that order. Old counts aren't cleared: Bought compares their period
 * with the running one and takes them for 0 once it has passed.
 */
#include "standin/shops/stores/Stores.h"

#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "tables/modes/ModeShopTables.h"

namespace {

struct RowPurchases {
    void Keep(Keeper& keep) { keep(period, count); }
    int period = 0, count = 0;
};

struct StorePurchases {
    static constexpr auto kSavedAs = "store purchases";
    void Keep(Keeper& keep) { keep(rows); }
    std::map<int, std::map<int, RowPurchases>> rows; // by counter and row
};

/// A number that changes when the limit begins anew.
int RunningPeriod(const Ints& limit)
{
    enum Period { kDay = 1, kWeek, kMonth };
    constexpr int kDaysOfWeek = 7, kMonths = 12;
    const int today = ServerTime::Today();
    switch (limit.at(0)) {
    case kDay:
        return today;
    case kWeek:
        return today / kDaysOfWeek;
    case kMonth:
        // Year and month together, or next year's May would still be counted with this year's.
        return ServerTime::StartOf(today).Year() * kMonths + ServerTime::StartOf(today).Month();
    default:
        return 0;
    }
}

}

void Stores::Sell(Call& call, const Rewards::Items& goods, const Rewards::Items& price)
{
    // Taken first, so that a player who can't pay gets nothing.
    Rewards::Take(call.Who(), price);
    Rewards::Present(call, goods);
    for (const auto& [item, amount] : goods) {
        call.Who().Did(Deeds::kBought, 1, item);
    }
}

Rewards::Items Stores::AsShown(const IntLists& awards)
{
    Rewards::Items items;
    for (const Ints& award : awards) {
        items[award.at(0)] += award.at(1);
    }
    return items;
}

int Stores::CountOf(int asked)
{
    constexpr int kMost = 1'000'000;
    Require(asked >= 1 && asked <= kMost);
    return asked;
}

int Stores::Bought(const Player& player, Counter counter, uint32_t row, const Ints& limit)
{
    const auto& all = player.State<StorePurchases>().rows;
    const auto rows = all.find(counter);
    if (rows == all.end()) {
        return 0;
    }
    const auto found = rows->second.find(static_cast<int>(row));
    return found != rows->second.end() && found->second.period == RunningPeriod(limit) ? found->second.count : 0;
}

bool Stores::MayBuy(const Player& player, Counter counter, uint32_t row, const Ints& limit, int count)
{
    // A period below 1 means no limit, and the second number isn't read then.
    return limit.at(0) < 1 || Bought(player, counter, row, limit) + count <= limit.at(1);
}

void Stores::Count(Player& player, Counter counter, uint32_t row, const Ints& limit, int count)
{
    const RowPurchases now { RunningPeriod(limit), Bought(player, counter, row, limit) + count };
    player.State<StorePurchases>().rows[counter][static_cast<int>(row)] = now;
}

void Stores::SellRow(Call& call, Counter counter, uint32_t row, const Ints& limit, const IntLists& goods,
    const IntLists& price, int count)
{
    // CountOf runs before the limit is checked, since a count of -5 would pass that check.
    Require(MayBuy(call.Who(), counter, row, limit, CountOf(count)));
    Sell(call, Rewards::FromTable(goods, count), Rewards::FromTable(price, count));
    Count(call.Who(), counter, row, limit, count);
}

std::string Stores::DecorationsOf(const Player& player)
{
    std::vector<std::string> owned;
    for (const DataAchieveShop& row : Rules::Rows<TableAchieveShop>()) {
        // Ownership follows the row's period: under a daily, weekly or monthly limit it would end
        // with the day, week or month.
        if (Bought(player, kDecorations, row.id, row.limits) > 0) {
            owned.push_back(ToText(row.id));
        }
    }
    return Text::Join(owned, ",");
}
