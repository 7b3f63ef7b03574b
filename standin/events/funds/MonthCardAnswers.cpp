/*
 * Sells two thirty-day cards and hands out what belongs to them. A purchase comes through the
 * product handlers, which lengthen or restart the player's card in MonthCards; the turn of the day
 * then mails the items of the days that have begun since. PublishCards copies the derived figures
 * into the player's values and tells his client, so it has to follow a change to a card. The award
 * for both cards and the opener is judged from those published values, not from MonthCards, and
 * TurnCards depends on the difference.
 */
#include "families/MonthCardAnswers.h"
#include "features/events/HubAwards.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/funds/BenefitBuyers.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/social/chat/Mail.h"
#include "tables/ClientConfigTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kDaysOfMonthCard = 30, kBothCardsAward = 20087; // the latter is a setting

// Use the two constants below themselves and not copies of them, as MonthCards::Of tells the cards
// apart by address.
struct CardTerms {
    int event, product, renewal, dailySetting;
    PlayerBenefits benefits;
    std::string_view letter;
};

constexpr CardTerms kSmallCard { EEventType::smallCard, 20025, 20018, 20072, PlayerBenefits::ChaoZhiYueKa, "超值月卡" };
constexpr CardTerms kBigCard { EEventType::bigCard, 20098, 20060, 20073, PlayerBenefits::ZhiZunYueKa, "至尊月卡" };

// A run covers firstDay up to firstDay + days - 1. Renewing raises days and leaves firstDay, so
// paidDays goes on counting from the same start.
struct MonthCard {
    void Keep(Keeper& keep)
    {
        keep(keep.Days(firstDay), days, purchases, paidDays);
        // A day number is far larger than the length of a run, which is how the old form is known.
        // With firstDay 20000, days 30 and a saved 20004, the result is 5 paid days.
        if (paidDays > days) { // an older save has the number of the last one
            paidDays = std::clamp(paidDays - firstDay + 1, 0, days);
        }
    }
    // Today is included: a card bought today has 30 left, on its last day 1, and after that 0. One
    // that was never bought gives 0 too.
    int Left() const { return std::max(firstDay + days - ServerTime::Today(), 0); }
    DateTime Start() const { return days > 0 ? ServerTime::StartOf(firstDay) : DateTime(); }

    int firstDay = 0, days = 0, purchases = 0;
    int paidDays = 0; // whose items he has had: after a later date by mistake, more than have begun
};

struct MonthCards {
    static constexpr auto kSavedAs = "monthCards";
    void Keep(Keeper& keep) { keep(small, big, lastAward, lastGift); }
    MonthCard& Of(const CardTerms& terms) { return &terms == &kBigCard ? big : small; }

    MonthCard small, big;
    DateTime lastAward, lastGift;
};

/// Their gold counts as it stands.
Rewards::Items ItemsOfSetting(int id, int times = 1)
{
    Rewards::Items items;
    for (const auto& [item, count] : ServerText::Pairs(Need(Rules::Find<TableClientConfig>(id)).value)) {
        items[item] = count * times;
    }
    return items;
}

// Each value is a pair with the small card first, such as "12,0". AwaitsThreeCardAward parses the
// first one again, so the order and the comma matter.
ActionParam DaysLeft(const MonthCards& cards)
{
    return { { "vip_level_str", Format("{0},{1}", cards.small.Left(), cards.big.Left()) },
        { "vip_buy_times_str", Format("{0},{1}", cards.small.purchases, cards.big.purchases) } };
}

ActionParam RunsOf(const MonthCards& cards)
{
    return { { "smallCardStartTime", cards.small.Start() }, { "smallCardContineDays", cards.small.days },
        { "bigCardStartTime", cards.big.Start() }, { "bigCardContineDays", cards.big.days } };
}

ActionParam AwardsTaken(const MonthCards& cards)
{
    return { { "lastGetDoubleMonthCardAwardTime", cards.lastAward }, { "lastGetFreeAwardTime", cards.lastGift } };
}

// Changes nothing. The opener's days are read from the player's values, so after a change
// PublishCards must have set them first.
void TellCards(const Player& player)
{
    constexpr int kOpenerDays = 1002; // the client's code for them
    const MonthCards& cards = player.State<MonthCards>();
    player.Push(6019, RunsOf(cards));
    player.Push(2050, DaysLeft(cards));
    player.Push(2004, { { "currency_type", kOpenerDays }, { "value", player.Int("RestAutoChestDays") } });
    player.Push(2799, AwardsTaken(cards));
}

/// Into his values, where the snapshot and the shop find it, and to his client.
void PublishCards(Player& player)
{
    constexpr int kCardsForOpener = 2; // small ones, after which it stays for good
    const MonthCards& cards = player.State<MonthCards>();
    player.SetAll(DaysLeft(cards));
    player.SetAll(RunsOf(cards));
    // Above kOpenerForGood the value is no longer touched, or the end of a small card would take a
    // lasting opener away. Up to there it follows the small card's days, until the second small
    // purchase lifts it over the limit.
    if (player.Int("RestAutoChestDays") <= HubAwards::kOpenerForGood) { // the small card's opener
        const bool forGood = cards.small.purchases >= kCardsForOpener;
        player.Set("RestAutoChestDays", forGood ? HubAwards::kOpenerForGood + 1 : cards.small.Left());
        UnitChests::TellPlaces(player);
    }
    TellCards(player);
}

// --- the award for both cards and the opener

constexpr int kThreeCardAward = 2147; // the request for it
constexpr auto kThreeCardsTaken = "ThreeAwardGet";
constexpr int kThreeCardDiamonds = 888;

// Sees the cards as they were when last published. The size check covers a player whose text is
// still empty.
bool AwaitsThreeCardAward(const Player& player)
{
    const Ints cards = ServerText::Numbers(player.Text("vip_level_str"));
    return cards.size() > 1 && cards[0] > 0 && cards[1] > 0
        && player.Int("RestAutoChestDays") > HubAwards::kOpenerForGood && player.Int(kThreeCardsTaken) == 0;
}

ActionParam CloseThreeCards(Player& player)
{
    // With this set AwaitsThreeCardAward is false, so the award is given once, whether by request
    // or by mail.
    player.Set(kThreeCardsTaken, 1);
    return { { "is_get_three_card_award", 1 } };
}

ActionParam TakeThreeCardAward(Call& call)
{
    Require(AwaitsThreeCardAward(call.Who()));
    Rewards::Present(call, { { Rewards::kFreeDiamonds, kThreeCardDiamonds } });
    return CloseThreeCards(call.Who());
}

/// The lower price is for renewing one that runs.
bool IsCardOnSale(Player& player, const CardTerms& terms, int product)
{
    // On the last day Left is still 1 and the renewal can be bought; a day later just the full
    // product is accepted. The full product is also accepted while a card runs, and lengthens it
    // in the same way.
    return product == terms.product || (product == terms.renewal && player.State<MonthCards>().Of(terms).Left() > 0);
}

/// A new card brings its first day's items at once.
Rewards::Items DeliverCard(Player& player, const CardTerms& terms)
{
    MonthCard& card = player.State<MonthCards>().Of(terms);
    // Must be asked before the days change. A card that has run out starts again today with its
    // old days dropped, while one with 5 days left goes on to 35.
    const bool isNew = card.Left() == 0;
    if (isNew) {
        card.firstDay = ServerTime::Today();
        card.days = 0;
        // The first day counts as paid because its items are returned below; otherwise TurnCards
        // would send them again.
        card.paidDays = 1;
    }
    card.days += kDaysOfMonthCard;
    ++card.purchases;
    PublishCards(player);
    CountBenefitBuyer(player, terms.benefits);
    return isNew ? ItemsOfSetting(terms.dailySetting) : Rewards::Items();
}

/// Later days' items come by post, also those of days on which the server slept.
void TurnCards(Player& player)
{
    MonthCards& cards = player.State<MonthCards>();
    if (cards.small.purchases + cards.big.purchases == 0) {
        return;
    }
    for (const CardTerms* terms : { &kSmallCard, &kBigCard }) {
        MonthCard& card = cards.Of(*terms);
        // Days begun, at most the length of the run, less those paid. With firstDay 100, 30 days
        // and 1 paid, day 103 gives min(4, 30) - 1 = 3, and day 140 gives 29. A card never bought
        // has 0 days and so nothing due.
        if (const int due = std::min(ServerTime::Today() - card.firstDay + 1, card.days) - card.paidDays; due > 0) {
            card.paidDays += due;
            Mail::Send(player,
                { .title = std::string(terms->letter),
                    .text = due > 1 ? "这几天的月卡奖励都到啦。" : "今天的月卡奖励到啦。",
                    .items = ItemsOfSetting(terms->dailySetting, due) });
        }
    }
    // Has to be read before PublishCards, while the values still show the cards as last published.
    // If the award was waiting then and no longer is afterwards, it goes out by mail and is
    // closed.
    const bool awaited = AwaitsThreeCardAward(player);
    PublishCards(player);
    if (awaited && !AwaitsThreeCardAward(player)) { // a card has run out
        Mail::SendUntaken(player, "三卡同享", { { Rewards::kFreeDiamonds, kThreeCardDiamonds } });
        player.Push(kThreeCardAward, CloseThreeCards(player));
    }
}

ActionParam TakeDoubleCardAward(Call& call)
{
    constexpr int kFreeGift = 2;
    MonthCards& cards = call.Who().State<MonthCards>();
    const bool free = call.Int("type") == kFreeGift;
    DateTime& last = free ? cards.lastGift : cards.lastAward;
    // The free gift needs no card, the other award needs both running. Each has its own time, so
    // taking one does not hold up the other.
    Require((free || (cards.small.Left() > 0 && cards.big.Left() > 0)) && (ServerTime::Now() - last).TotalDays() >= 1);
    // An award taken at 23:00 is noted as 00:00 of that day, which makes the full day pass at the
    // next midnight and not at 23:00.
    last = ServerTime::StartOf(ServerTime::Today()); // so it is due again when the day turns
    Rewards::Present(call,
        free ? Rewards::Items { { Rewards::kGold, 2000 }, { Rewards::kFreeDiamonds, 10 } }
             : ItemsOfSetting(kBothCardsAward));
    return AwardsTaken(cards);
}

/// Cards are active from their purchase, so there is only their state to tell.
ActionParam TellMonthCards(Call& call)
{
    const MonthCards& cards = call.Who().State<MonthCards>();
    return { { "month_card_purchase1", cards.small.purchases }, { "month_card_purchase2", cards.big.purchases },
        { "month_card_rest_days_1", cards.small.Left() }, { "month_card_rest_days_2", cards.big.Left() },
        { "month_card_get_today_1", cards.small.Left() > 0 ? 1 : 0 },
        { "month_card_get_today_2", cards.big.Left() > 0 ? 1 : 0 } };
}

}

void AddMonthCardAnswers(Answers& answers)
{
    answers.Add(2799, TakeDoubleCardAward);
    answers.Add(kThreeCardAward, TakeThreeCardAward);
    answers.Add(2138, TellMonthCards);
    for (const CardTerms* terms : { &kSmallCard, &kBigCard }) {
        // The handlers outlive this loop; the pointer they capture stays valid because it leads to
        // a constant of the file.
        answers.products.push_back(
            { [terms](Player& player, const Order& order) { return IsCardOnSale(player, *terms, order.id); },
                [terms](Player& player, const Order&) { return DeliverCard(player, *terms); } });
    }
    answers.onNewDay += TurnCards;
    answers.onTell += TellCards;
    // PublishCards does not put these two times into the player's values, so they are added to the
    // snapshot here.
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        snapshot.Set("lastGetDoubleMonthCardAwardTime", player.State<MonthCards>().lastAward);
        snapshot.Set("LastGetDbMonthCardFreeAwardTime", player.State<MonthCards>().lastGift);
    };
}
