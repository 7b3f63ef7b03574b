/*
 * Sells and hands out daily packs of two kinds, which run the same code on different terms, and
 * sells a daily discount whose limits are kept in an event tally. PackBookOf is the gate to a
 * player's pack state: it starts a new day before the book is read or changed, and mails what a
 * card left unclaimed. Claims and purchases of packs both pass through HandOutPacks, which marks
 * packs as taken, pushes the new state and returns the awards for its caller to give. A product is
 * checked by IsPackOnSale and delivered by DeliverPacks.
 */
#include "families/DailyDealAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/shops/offers/DailyDeals.h"
#include "standin/shops/paying/Payments.h"
#include "standin/shops/rebates/EventTally.h"
#include "standin/social/chat/Mail.h"
#include "tables/shops/DailyRechargeTables.h"

namespace {

// --- the day's packs, of the old kind and the new

struct PackTerms {
    int event, claimAction, stateAction, cardProduct, cardDays;
    std::string_view card;
};

// The functions below tell the kinds apart by the address of these two objects, so terms must be
// passed on by reference or pointer: a copy of kNewPacks would be treated as the old kind.
constexpr PackTerms kOldPacks { EEventType::MeiRiTeHui, 2608, 2609, 90000, 7, "特惠周卡" };
constexpr PackTerms kNewPacks { EEventType::MeiRiTeHuiNew, 6021, 6020, 90010, 10, "特惠十日卡" };
constexpr int kWholeDayProduct = 90009;

struct PackBook {
    void Keep(Keeper& keep) { keep(day, taken, boughtAll, cardFrom, cardUntil); }
    // The end day is exclusive. A card with cardFrom 101 and cardUntil 108 counts as held on day
    // 100 already, but runs from 101 to 107. With both at 0 there is no card.
    bool HasCard() const { return ServerTime::Today() < cardUntil; }
    bool CardRuns() const { return HasCard() && cardFrom <= ServerTime::Today(); }

    int day = 0; // of the next two
    std::set<int> taken;
    bool boughtAll = false;
    int cardFrom = 0, cardUntil = 0; // days
};

struct PackBooks {
    static constexpr auto kSavedAs = "dailyPacks";
    void Keep(Keeper& keep) { keep(byEvent); }
    std::map<int, PackBook> byEvent;
};

struct DealPack {
    int id, product;
    // Points into the table's row, so a pack is usable only as long as the table's rows stay in
    // place.
    const IntLists* awards;
    bool taken;
};

/// The new kind shares its group with the day's first payment.
std::string PackGroup(const Player& player, const PackTerms& terms)
{
    return &terms == &kNewPacks ? DailyFirstPayment(player).Get<std::string>("group") : "1";
}

// The list is empty while the event isn't running, which IsPackOnSale relies on to refuse the
// card. `taken` marks packs in the result but filters none out.
std::vector<DealPack> PacksNow(Player& player, const PackTerms& terms, const std::set<int>& taken)
{
    std::vector<DealPack> packs;
    const std::string group = PackGroup(player, terms);
    const auto add = [&](uint32_t id, int product, const IntLists& awards, const Strings& edition) {
        if (const auto key = static_cast<int>(id); EditionOf(edition) == group) {
            packs.push_back({ key, product, &awards, taken.contains(key) });
        }
    };
    if (!Activities::Running(player, terms.event)) {
        return packs;
    }
    if (&terms == &kNewPacks) {
        for (const auto& row : Rules::Rows<TableEvent11_DailyRechargeTableNew>()) {
            add(row.ID, row.RechargeID, row.RewardString, row.Group);
        }
    } else {
        for (const auto& row : Rules::Rows<TableDailyRecharge>()) {
            add(row.id, row.rechargeId, row.award, row.Group);
        }
    }
    return packs;
}

/// The packs of the card's days since `book.day` that nobody took come by mail, those of days on which he was away too.
void MailCardDays(Player& player, const PackTerms& terms, const PackBook& book)
{
    Rewards::Items untaken;
    const int end = std::min(ServerTime::Today(), book.cardUntil);
    // The days run from the last one on which the book was opened up to, but not including, today.
    // With book.day 100, a card for 98 to 104 and today 103, that is 100, 101 and 102; today's
    // packs can still be claimed. Without a card the end is 0 and the loop doesn't run.
    for (int day = std::max(book.day, book.cardFrom); day < end; ++day) {
        // Holds the clock at the day's end for this pass of the loop, so that PacksNow judges
        // event and group as of that day and not of today.
        const ServerTime::Moment lastSecond(ServerTime::StartOf(day + 1).AddSeconds(-1));
        // The taken packs belong to book.day alone. On the later days the book wasn't opened, so
        // nothing can have been taken.
        for (const DealPack& pack : PacksNow(player, terms, day == book.day ? book.taken : std::set<int>())) {
            if (!pack.taken) {
                Rewards::Add(untaken, Rewards::FromTable(*pack.awards));
            }
        }
    }
    Mail::SendUntaken(player, terms.card, untaken);
}

PackBook& PackBookOf(Player& player, const PackTerms& terms)
{
    PackBook& book = player.State<PackBooks>().byEvent[terms.event];
    if (const int today = ServerTime::Today(); book.day != today) {
        // The mail depends on the old day and its taken packs, which the next lines overwrite,
        // hence the copy.
        const PackBook before = book;
        book.day = today;
        book.taken.clear();
        book.boughtAll = false;
        // DeliverPacks starts a card tomorrow at the latest. With cardFrom 110, cardUntil 117 and
        // today 100, `ahead` is 9 and the card moves to 101 and 108, its length unchanged.
        if (const int ahead = book.cardFrom - today - 1; ahead > 0) { // the clock was set back
            book.cardFrom -= ahead;
            book.cardUntil -= ahead;
        }
        MailCardDays(player, terms, before);
    }
    return book;
}

std::vector<DealPack> TodaysPacks(Player& player, const PackTerms& terms)
{
    return PacksNow(player, terms, PackBookOf(player, terms).taken);
}

void PushPacks(Player& player, const PackTerms& terms)
{
    if (!player.IsOnline()) {
        return;
    }
    ActionParam::List packs;
    for (const DealPack& pack : TodaysPacks(player, terms)) {
        packs.push_back({ { "id", pack.id }, { "isGet", pack.taken ? 1 : 0 } });
    }
    const PackBook& book = PackBookOf(player, terms);
    // The new kind's message is built on top of the first payment's fields, the old kind's on an
    // empty one.
    ActionParam state = &terms == &kNewPacks ? DailyFirstPayment(player) : ActionParam();
    state.Set("group", PackGroup(player, terms));
    state.Set("weekCard", book.HasCard() ? 1 : 0);
    state.Set("weekCardStart", book.HasCard() ? ServerTime::StartOf(book.cardFrom) : DateTime());
    state.Set("oneKeyBuy", book.boughtAll ? 1 : 0);
    state.Set("Children_1", packs);
    player.Push(terms.stateAction, state);
}

/// Those of today's packs that are left and that `wanted` accepts.
template <class Test> Rewards::Items HandOutPacks(Player& player, const PackTerms& terms, Test wanted)
{
    IntLists awards;
    for (const DealPack& pack : TodaysPacks(player, terms)) {
        if (!pack.taken && wanted(pack)) {
            // Packs are marked here, but their awards are only returned: a caller that drops them
            // loses them for the player. The loop runs over a list of its own, so inserting into
            // the set doesn't disturb it.
            PackBookOf(player, terms).taken.insert(pack.id);
            awards.insert(awards.end(), pack.awards->begin(), pack.awards->end());
        }
    }
    // Comes after the marking, so that the player is told of the packs just taken.
    PushPacks(player, terms);
    return Rewards::FromTable(awards);
}

ActionParam ClaimPacks(Call& call, const PackTerms& terms)
{
    constexpr int kAll = 2;
    const bool cardRuns = PackBookOf(call.Who(), terms).CardRuns();
    const Rewards::Items items = HandOutPacks(call.Who(), terms, [&](const DealPack& pack) {
        // A running card opens the paid packs too. Without one, a pack can be claimed only if its
        // product is below 1, which marks it as free.
        return (cardRuns || pack.product < 1) && (call.Int("type") == kAll || call.Int("dailyId") == pack.id);
    });
    // Nothing is left to give when the event is over, the id is unknown, or the pack is taken or
    // must be paid for. The claim then fails.
    Require(items.begin() != items.end());
    Rewards::Present(call, items);
    return {};
}

bool HasPaidPackToday(Player& player, const PackTerms& terms)
{
    // Paid packs count however he got them, bought or claimed with a card.
    return std::ranges::any_of(
        TodaysPacks(player, terms), [](const DealPack& pack) { return pack.taken && pack.product > 0; });
}

bool IsPackOnSale(Player& player, const PackTerms& terms, int product)
{
    const std::vector<DealPack> packs = TodaysPacks(player, terms);
    const PackBook& book = PackBookOf(player, terms);
    if (product == terms.cardProduct) {
        // Asks HasCard and not CardRuns, so that no second card is sold while the first still
        // waits for tomorrow.
        return !packs.empty() && !book.HasCard();
    }
    if (product == kWholeDayProduct && &terms == &kNewPacks) {
        // The whole day is sold only while none of its paid packs is taken. A card that begins
        // tomorrow doesn't stand in the way.
        return !packs.empty() && !book.CardRuns() && !HasPaidPackToday(player, terms);
    }
    return !book.CardRuns()
        && std::ranges::any_of(packs, [=](const DealPack& pack) { return pack.product == product && !pack.taken; });
}

/// A card begins tomorrow when today's packs are broached, so that none of its days is short.
Rewards::Items DeliverPacks(Player& player, const PackTerms& terms, int product)
{
    PackBook& book = PackBookOf(player, terms);
    if (product == terms.cardProduct) {
        // A card of the new kind bought on day 200 runs from 200 to 209 if no paid pack is taken
        // yet, otherwise from 201 to 210.
        book.cardFrom = ServerTime::Today() + (HasPaidPackToday(player, terms) ? 1 : 0);
        book.cardUntil = book.cardFrom + terms.cardDays;
    }
    // Keeps the flag set when another product is delivered later on the same day.
    book.boughtAll |= product == kWholeDayProduct;
    return HandOutPacks(player, terms,
        [=](const DealPack& pack) { return product == kWholeDayProduct ? pack.product > 0 : pack.product == product; });
}

// --- the daily discount; its tally counts purchases by row

enum DiscountFunction { kDiscountInfo, kBuyDiscounted };

ActionParam DiscountPurchases(Player& player)
{
    std::string normal, vip;
    // The tally holds row ids, and one that the table doesn't have is skipped. Two purchases of
    // the row for day 3 become "3,2;".
    for (const auto& [id, count] : EventTally::Of(player, EEventType::DailyDiscount).counts) {
        if (const auto row = Rules::Find<TableDailyDiscount>(id)) {
            (row->vip_level > 0 ? vip : normal) += Format("{0},{1};", row->day, count);
        }
    }
    return { { "function", static_cast<int>(kDiscountInfo) }, { "normal", normal }, { "vip", vip } };
}

ActionParam BuyDiscounted(Call& call)
{
    Player& player = call.Who();
    const auto run = Activities::Running(player, EEventType::DailyDiscount);
    // The call names a day and whether the VIP row is meant, so these two together must pick out
    // the row.
    const DataDailyDiscount& row = Need(Rules::First<TableDailyDiscount>(
        [&](const auto& each) { return each.day == call.Value(2) && (each.vip_level > 0) == (call.Value(3) == 1); }));
    // Day 1 opens with the event and day 3 two days later. Days that have passed stay on sale as
    // long as the event runs.
    Require(run && ServerTime::Now() >= run->start.AddDays(row.day - 1) && Payments::VipLevel(player) >= row.vip_level);
    // A reference into the tally, so the increment below is what records the purchase. It follows
    // the payment: if that throws, nothing is counted.
    int& bought = EventTally::Running(player, EEventType::DailyDiscount).counts[static_cast<int>(row.id)];
    Require(bought < row.daily_count);
    Rewards::Take(player, { { Rewards::kPaidDiamonds, row.price } });
    ++bought;
    Rewards::Present(call, Rewards::FromTable({ row.item }));
    player.Did(Deeds::kBought, 1, row.item.at(0));
    return DiscountPurchases(player);
}

}

// The new kind's state carries the day's first payment, so a change to that payment makes this
// push necessary too.
void PushDailyDeals(Player& player) { PushPacks(player, kNewPacks); }

void AddDailyDealAnswers(Answers& answers)
{
    // The lambdas keep pointers to the two constants, which outlive them and preserve the
    // addresses that the comparisons need.
    for (const PackTerms* terms : { &kOldPacks, &kNewPacks }) {
        answers.Add(terms->claimAction, [terms](Call& call) { return ClaimPacks(call, *terms); });
        answers.products.push_back(
            { [terms](Player& player, const Order& order) { return IsPackOnSale(player, *terms, order.id); },
                [terms](Player& player, const Order& order) { return DeliverPacks(player, *terms, order.id); } });
    }
    answers.Add(3412, kDiscountInfo, [](Call& call) { return DiscountPurchases(call.Who()); });
    answers.Add(3412, kBuyDiscounted, BuyDiscounted);

    answers.onTellOpen += [](Player& player) {
        PushPacks(player, kOldPacks);
        PushDailyDeals(player);
        player.Push(3412, DiscountPurchases(player));
    };
    answers.onNewDay += [](Player& player) {
        if (!player.IsInvented()) {
            // Called for its effect alone: opening the book turns its day and mails what a card
            // left unclaimed.
            PackBookOf(player, kOldPacks);
            PackBookOf(player, kNewPacks);
        }
    };
    answers.onVeteran += [](Player& player) { // the old kind shows only to those who still hold its card
        // Opening the book first sets its day to today, so the two days already behind the card
        // bring no mail.
        PackBook& book = PackBookOf(player, kOldPacks);
        book.cardFrom = ServerTime::Today() - 2;
        // On day 100 this makes a card for 98 to 104, with five days left counting today.
        book.cardUntil = book.cardFrom + kOldPacks.cardDays;
    };
}
