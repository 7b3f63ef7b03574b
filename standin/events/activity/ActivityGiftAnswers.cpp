/*
 * Sells the gifts of activities for a currency of the game, for money or for nothing, and counts
 * the purchases against their limits. The counts lie in one GiftBook per activity type, which
 * PerRun empties when a new run begins. Action 5028 serves both the coin gifts and the free packs,
 * told apart by `costType`, while packs for money come in as orders through `products`. After a
 * sale the client is sent the full list of counts again, 5030 for coin gifts and 5029 for packs.
 */
#include "families/ActivityGiftAnswers.h"
#include "features/events/activity/GiftPrice.h"
#include "standin/Rules.h"
#include "standin/events/activity/ActivityRun.h"

namespace {

struct GiftBook {
    void Keep(Keeper& keep) { keep(bought, periods); }
    std::map<int, int> bought; // by row
    std::map<int, int> periods; // the day, week or month that each count belongs to
};
struct GiftBooks : PerRun<GiftBook> {
    static constexpr auto kSavedAs = "activity gifts";
};

ActionParam GiftCount(int id, int type, int count)
{
    return { { "Id", id }, { "TypeId", type }, { "limitCount", count } };
}

// --- for a currency of the game

constexpr struct {
    // The item that a request's `costType` pays with. Type 3 is left out because it claims a free
    // pack.
    int costType, item;
} kGiftCosts[] = { { 1, 81135 }, { 2, Rewards::kPaidDiamonds }, { 4, 81136 }, { 5, 81137 } };

bool IsCoinGiftType(int type) { return type == EEventType::LimitTimeDiscount || type == EEventType::WelfareExchange; }

void PushCoinGifts(Player& player)
{
    ActionParam::List counts;
    for (const int type : { EEventType::LimitTimeDiscount, EEventType::WelfareExchange }) {
        if (const auto book = player.State<GiftBooks>().Of(player, type)) {
            for (const auto& [id, count] : book->bought) {
                counts.push_back(GiftCount(id, type, count));
            }
        }
    }
    player.Push(5030, { { "list", counts } });
}

// Gives the end of the table for an unlisted `costType`. The condition on action 5028 tests for
// that, so BuyCoinGift may use the result directly.
auto GiftCostOf(Call& call)
{
    return std::ranges::find(kGiftCosts, call.Int("costType"), [](const auto& cost) { return cost.costType; });
}

ActionParam BuyCoinGift(Call& call)
{
    constexpr int kMostAtOnce = 9999;
    Player& player = call.Who();
    const auto& gift = Need(Rules::Find<TableEvent15_gift>(call.Int("Id")));
    const int count = call.Int("count");
    // A discount has a fixed currency, while an exchange names its coin first in `price`. The next
    // check compares it with the `costType` sent, so a request can't pay with another coin.
    const int coin = gift.type == EEventType::LimitTimeDiscount ? Rewards::kPaidDiamonds : gift.price.at(0);
    Require(IsCoinGiftType(gift.type) && GiftCostOf(call)->item == coin && count >= 1 && count <= kMostAtOnce);
    int& bought = player.State<GiftBooks>().Running(player, gift.type).bought[call.Int("Id")];
    // A negative limit means none. With a limit of 5 and 3 bought, 2 more pass and 3 are refused.
    Require(gift.limitCount < 0 || bought + count <= gift.limitCount);
    const Rewards::Items goods = Rewards::FromTable(gift.rewards, count);
    // Payment comes before the count and the goods, so if it throws, neither of them changes.
    Rewards::Take(player, Rewards::FromTable({ { coin, UnitPriceOf(gift) } }, count));
    bought += count;
    Rewards::Present(call, goods);
    player.Did(Deeds::kBought, count, gift.rewards.at(0).at(0));
    PushCoinGifts(player);
    return {};
}

// --- for money, or free

/// A row of either table of packs.
struct Pack {
    int id, type;
    int product; // 0: it is free
    // A period of 0 means that the count is renewed only with the activity's run.
    int limit, period;
    const IntLists& rewards;
};

// Gives a number that stays the same throughout a period and differs in the next one. It is only
// compared for equality, so it needn't be a day within the period.
int PeriodOfLimit(int kind)
{
    enum { kDaily = 1, kWeekly, kMonthly };
    constexpr int kWeek = 7;
    const int today = ServerTime::Today();
    const DateTime date = ServerTime::StartOf(today);
    switch (kind) {
    case kDaily:
        return today;
    case kWeekly:
        // Sunday is 0, so it goes back (0 + 6) % 7 = 6 days, a Monday none and a Wednesday 2.
        return today - (static_cast<int>(date.DayOfWeek()) + kWeek - 1) % kWeek; // its Monday
    case kMonthly:
        // The last day of the month before: on the 10th, day 100 gives 90, and so does day 101 on
        // the 11th.
        return today - date.Day();
    default:
        return 0;
    }
}

std::vector<Pack> AllPacks()
{
    std::vector<Pack> packs;
    for (const auto& row : Rules::Rows<TableEvent15_GiftSuper>()) {
        if (row.type == EEventType::SpecialGifts) {
            packs.push_back({ static_cast<int>(row.Id), row.type, row.price < 1 ? 0 : row.purchaseId, row.limitCount, 0,
                row.rewards });
        }
    }
    for (const auto& row : Rules::Rows<TableEvent15_GiftPurchase>()) {
        if (row.type == EEventType::GratitudeMajorCredit) {
            // The first number is the kind of period, the second the limit. A kind below 1 has no
            // limit, and the second number isn't read.
            const int kind = row.limitCount.at(0);
            packs.push_back({ static_cast<int>(row.Id), row.type, row.price < 1 ? 0 : row.purchaseId,
                kind < 1 ? INT32_MAX : row.limitCount.at(1), PeriodOfLimit(kind), row.rewards });
        }
    }
    return packs;
}

/// In the pack's present period; nothing while its activity doesn't run.
Maybe<int> TimesBought(Player& player, const Pack& pack)
{
    const auto book = player.State<GiftBooks>().Of(player, pack.type);
    // Stores the present period and compares it with the one before. A missing entry reads as 0,
    // which equals the period of packs without one, so their counts are left alone.
    if (book && std::exchange(book->periods[pack.id], pack.period) != pack.period) {
        book->bought[pack.id] = 0;
    }
    return book ? &book->bought[pack.id] : nullptr;
}

template <class Test> std::optional<Pack> PackForSale(Player& player, Test test)
{
    for (const Pack& pack : AllPacks()) {
        // Goes on past a matching pack that is sold out, so a later one with the same product can
        // still be found.
        if (const auto bought = test(pack) ? TimesBought(player, pack) : nullptr; bought && *bought < pack.limit) {
            return pack;
        }
    }
    return std::nullopt;
}

std::optional<Pack> PackOfOrder(Player& player, const Order& order)
{
    return PackForSale(player, [&](const Pack& pack) { return pack.product == order.id; });
}

void PushPacks(Player& player)
{
    ActionParam::List counts;
    for (const Pack& pack : AllPacks()) {
        if (const auto bought = TimesBought(player, pack)) {
            counts.push_back(GiftCount(pack.id, pack.type, *bought));
        }
    }
    player.Push(5029, { { "list", counts } });
}

// Needs a pack that PackForSale has just found, because the count is used without a test for a
// running activity. It counts first, so that the list pushed already includes this purchase.
Rewards::Items HandOutPack(Player& player, const Pack& pack)
{
    ++*TimesBought(player, pack);
    PushPacks(player);
    return Rewards::FromTable(pack.rewards);
}

ActionParam ClaimFreePack(Call& call)
{
    const auto pack
        = PackForSale(call.Who(), [&](const Pack& each) { return each.id == call.Int("Id") && each.product == 0; });
    // Packs with a price have a product other than 0 and are not found here.
    Require(pack.has_value());
    Rewards::Present(call, HandOutPack(call.Who(), *pack));
    return {};
}

void PushActivityGifts(Player& player)
{
    PushCoinGifts(player);
    PushPacks(player);
}

}

void AddActivityGiftAnswers(Answers& answers)
{
    constexpr int kFreeClaim = 3;
    answers.AddWhen(5028, [](Call& call) { return GiftCostOf(call) != std::end(kGiftCosts); }, BuyCoinGift);
    answers.AddWhen(5028, [](Call& call) { return call.Int("costType") == kFreeClaim; }, ClaimFreePack);
    // `deliver` looks the pack up again and counts on an order that `offers` accepts.
    answers.products.push_back(
        { .offers = [](Player& player, const Order& order) { return PackOfOrder(player, order).has_value(); },
            .deliver
            = [](Player& player, const Order& order) { return HandOutPack(player, *PackOfOrder(player, order)); } });
    answers.goodsOfItem[81135] = Rewards::Currency("luckyCoin1", 1032);
    answers.goodsOfItem[81136] = Rewards::Currency("luckyCoin2", 1033);
    answers.goodsOfItem[81137] = Rewards::Currency("luckyCoin3", 1034);
    answers.onTellOpen += PushActivityGifts;
}
