/*
 * Gives out awards for what a player has paid: three for his first purchase and larger totals, a
 * daily series of targets after the first, tiers by total, and one for each day's payments. A
 * claim compares the sum paid with its target and marks the award in PayTargets before handing it
 * over. Payments and logins also send some awards by letter, and a day's award left unclaimed is
 * added to what the day's end hands out. The new day then clears the daily mark and moves the
 * series on.
 */
#include "families/PayTargetAnswers.h"
#include "standin/Rules.h"
#include "standin/shops/offers/DailyDeals.h"
#include "standin/shops/paying/Payments.h"
#include "standin/shops/stores/Stores.h"
#include "standin/social/chat/Mail.h"
#include "tables/ClientConfigTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/text/ServerText.h"

namespace {

/// What has to be paid for the first purchase's award and for the two after it. Their contents are settings.
constexpr int kFirstAwardTargets[] = { 1, 30, 98 };
// The place is added to it: 10190 is the first purchase's award, 10191 and 10192 are the two after
// it.
constexpr int kFirstAwardSetting = 10190;

// The first set holds places from 0 to 2, the second ids of tiers. A step of 0 means that the
// first award hasn't been taken and the series hasn't begun.
struct PayTargets {
    static constexpr auto kSavedAs = "payTargets";
    void Keep(Keeper& keep) { keep(firstTaken, tiersTaken, stepId, stepTaken, stepSince, dailyTaken); }
    std::set<int> firstTaken, tiersTaken;
    int stepId = 0; // one target a day follows the first purchase's award
    bool stepTaken = false;
    DateTime stepSince;
    bool dailyTaken = false;
};

// 2 is taken, 1 can be taken, 0 isn't reached. With 30 paid and nothing taken, places 0 and 1 give
// 1 and place 2 gives 0, as it needs 98.
int FirstAwardState(const Player& player, int place)
{
    return player.State<PayTargets>().firstTaken.contains(place)   ? 2
        : Payments::PaidInAll(player) >= kFirstAwardTargets[place] ? 1
                                                                   : 0;
}

ActionParam FirstAwards(const Player& player)
{
    return { { "first", ToText(FirstAwardState(player, 0)) },
        { "total", Format("{0},{1}", FirstAwardState(player, 1), FirstAwardState(player, 2)) } };
}

ActionParam DayStep(const Player& player)
{
    const PayTargets& targets = player.State<PayTargets>();
    return { { "todayId", targets.stepId }, { "state", targets.stepTaken ? 1 : 0 },
        { "lastRefreshTime", targets.stepSince } };
}

// Starts a target as untaken and tells the client at once. GiveFirstAward begins the series with
// 1, TurnPayTargets moves it on.
void BeginStep(Player& player, int id)
{
    PayTargets& targets = player.State<PayTargets>();
    targets.stepId = id;
    targets.stepTaken = false;
    targets.stepSince = ServerTime::Now();
    player.Push(2906, DayStep(player));
}

/// Marks it as taken.
Rewards::Items TakeFirstAward(Player& player, int place)
{
    const auto& award = Need(Rules::Find<TableClientConfig>(kFirstAwardSetting + place));
    player.State<PayTargets>().firstTaken.insert(place);
    return Rewards::FromTable(ServerText::Entries(award.value, 2));
}

/// With the first award taken, home's button leads to the day's targets for good: the others come by letter.
void MailFirstAwards(Player& player)
{
    // Starts at 1, since the first award has to be claimed by hand. Taking an award marks it, so
    // later payments and logins don't send it again.
    for (int place = 1; place < std::ssize(kFirstAwardTargets); ++place) {
        if (FirstAwardState(player, 0) == 2 && FirstAwardState(player, place) == 1) {
            Mail::SendUntaken(player, "累充", TakeFirstAward(player, place));
        }
    }
}

void GiveFirstAward(Call& call, int place)
{
    Player& player = call.Who();
    // The range is checked first because the state is looked up by place; the state must be 1,
    // which rules out both unpaid and taken awards.
    Require(place >= 0 && place < std::ssize(kFirstAwardTargets) && FirstAwardState(player, place) == 1);
    Rewards::Present(call, TakeFirstAward(player, place));
    // The first award opens the daily series. Others already paid for go out by letter at the next
    // payment or login, not here.
    if (place == 0) {
        BeginStep(player, 1);
    }
}

ActionParam ClaimFirstAward(Call& call)
{
    // Type 1 means the first award; otherwise the day is already the place, counted from 0, unlike
    // in the two requests below.
    GiveFirstAward(call, call.Int("type") == 1 ? 0 : call.Int("day"));
    return FirstAwards(call.Who());
}

/// Two older requests for the same three awards; both count them from 1.
ActionParam TakeFirstAwardByType(Call& call)
{
    Player& player = call.Who();
    // Turns 1, 2 and 3 into the places 0, 1 and 2. Zero and anything negative become -1, which
    // GiveFirstAward refuses.
    GiveFirstAward(call, std::max(call.Int("type"), 0) - 1);
    player.Push(2481, FirstAwards(player));
    return { { "FirstPurchaseAwardState", FirstAwardState(player, 0) }, { "SumPurchase", Payments::PaidInAll(player) },
        { "FirstPurchaseAwardState_30", FirstAwardState(player, 1) },
        { "FirstPurchaseAwardState_68", FirstAwardState(player, 2) } };
}

ActionParam TakeFirstAwardByDay(Call& call)
{
    Player& player = call.Who();
    GiveFirstAward(call, std::max(call.Int("day"), 0) - 1);
    player.Push(2481, FirstAwards(player));
    return { { "FirstPurchaseAwardStateStrNew",
        Format("{0},{1},{2}", FirstAwardState(player, 0), FirstAwardState(player, 1), FirstAwardState(player, 2)) } };
}

ActionParam TakeDayStep(Call& call)
{
    PayTargets& targets = call.Who().State<PayTargets>();
    const DataKaiFuLeiChong& row = Need(Rules::First<TableKaiFuLeiChong>(
        [&](const auto& each) { return static_cast<int>(each.ID) == targets.stepId; }));
    // Measured against all that he has ever paid, not the day's payments, so one large payment can
    // cover several steps, though each still waits for its day.
    Require(!targets.stepTaken && Payments::PaidInAll(call.Who()) >= row.Recharge);
    targets.stepTaken = true;
    Rewards::Present(call, Stores::AsShown(row.Reward));
    return DayStep(call.Who());
}

ActionParam PaidTiers(const Player& player)
{
    return { { "gainAwardString", ServerText::Joined(player.State<PayTargets>().tiersTaken) },
        { "purchaseCount", Payments::PaidInAll(player) } };
}

/// Tier 0 only asks.
ActionParam TakePaidTier(Call& call)
{
    if (const int tier = call.Int("id"); tier != 0) {
        const DataEventAddUp& row = Need(Rules::Find<TableEventAddUp>(tier));
        // The insertion comes last, so a tier is marked only when enough has been paid. It fails
        // for a tier already in the set, which refuses a second claim.
        Require(Payments::PaidInAll(call.Who()) >= row.need
            && call.Who().State<PayTargets>().tiersTaken.insert(tier).second);
        Rewards::Present(call, Rewards::FromTable(row.award));
    }
    return PaidTiers(call.Who());
}

/// They take turns.
const DataEvent11_DailyFirstRecharge& TodaysFirstPayment(const Player& player)
{
    const auto rows = Rules::Rows<TableEvent11_DailyFirstRecharge>();
    Require(!rows.empty());
    // Day 1 of the player's life takes the first row, and the rows repeat: with 7 of them, day 8
    // gives 7 % 7 = 0, the first again. Days below 1 count as the first.
    return rows[static_cast<size_t>(std::max(player.DayOfLife() - 1, 0)) % rows.size()];
}

ActionParam TakeDailyFirst(Call& call)
{
    Player& player = call.Who();
    const auto& row = TodaysFirstPayment(player);
    // The mark is set only once the payment suffices, so a claim that comes too early doesn't
    // spend the day's award.
    Require(Payments::PaidToday(player) >= row.Progress && !std::exchange(player.State<PayTargets>().dailyTaken, true));
    Rewards::Present(call, Rewards::FromTable(row.RewardString));
    PushDailyDeals(player);
    return {};
}

void TurnPayTargets(Player& player)
{
    PayTargets& targets = player.State<PayTargets>();
    targets.dailyTaken = false;
    // An untaken step stays until it is claimed, however many days pass. The series ends with the
    // table: with 7 rows, step 7 has no successor.
    if (targets.stepTaken && targets.stepId < std::ssize(Rules::Rows<TableKaiFuLeiChong>())) {
        BeginStep(player, targets.stepId + 1);
    }
}

}

ActionParam DailyFirstPayment(const Player& player)
{
    return { { "group", ToText(TodaysFirstPayment(player).Group) },
        { "count", static_cast<int>(player.TotalToday(Deeds::kPaid)) },
        { "state", player.State<PayTargets>().dailyTaken ? 1 : 0 } };
}

void AddPayTargetAnswers(Answers& answers)
{
    answers.Add(2481, ClaimFirstAward);
    answers.Add(2064, TakeFirstAwardByType);
    answers.Add(2710, TakeFirstAwardByDay);
    answers.Add(2906, TakeDayStep);
    answers.Add(2798, TakePaidTier);
    answers.Add(6022, TakeDailyFirst);
    answers.onLogin += MailFirstAwards;
    answers.OnDeed(Deeds::kPaid) += [](Player& player, int, int) {
        // Letters go first, so that the states pushed next already show those awards as taken.
        MailFirstAwards(player);
        player.Push(2481, FirstAwards(player));
        player.Push(2798, PaidTiers(player));
        PushDailyDeals(player);
    };
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        snapshot.Set("firstPurchaseStr", FirstAwards(player).Get<std::string>("first"));
        snapshot.Set("totalPurchaseStr", FirstAwards(player).Get<std::string>("total"));
    };
    answers.onTellOpen += [](Player& player) {
        player.Push(2906, DayStep(player));
        player.Push(2481, FirstAwards(player));
        player.Push(2798, PaidTiers(player));
    };
    // Puts the day's award among the untaken ones if it was paid for but not claimed. It relies on
    // the mark of the day that ends, so it must run before TurnPayTargets clears it.
    answers.onDayEnds += [](Player& player, Rewards::Items& untaken) {
        const auto& row = TodaysFirstPayment(player);
        if (Payments::PaidToday(player) >= row.Progress
            && !std::exchange(player.State<PayTargets>().dailyTaken, true)) {
            Rewards::Add(untaken, Rewards::FromTable(row.RewardString));
        }
    };
    answers.onNewDay += TurnPayTargets;
}
