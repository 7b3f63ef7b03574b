/*
 * Runs a weekly wheel from Saturday to Monday. Missions done at the weekend give coins, the coins
 * reach thresholds that each earn a ticket, and on Monday a ticket buys one turn for a prize not
 * yet won that week. StarWeek holds the tickets and the prizes won, while the coins are a value of
 * their own on the player. The renewal on a new day plays the tickets left over and mails their
 * prizes, and only then clears the week.
 */
#include "families/StarWheelAnswers.h"

#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/social/chat/Mail.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/DrawTables.h"
#include "tables/events/EventGroups.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kStarWheel = 3409;
enum StarFunction { kStarInfo, kStarRecharge, kStarTake };
constexpr int kMissionCoin = 81160, kCoinsPerMission = 20;
constexpr int kThresholdSetting = 30081;
enum Weekday { kMonday = 0, kSaturday = 5 };

/// It begins on a Saturday.
struct StarWeek {
    static constexpr auto kSavedAs = "star wheel";
    void Keep(Keeper& keep) { keep(number, tickets, earned, won); }
    // Tickets are those still unspent; earned counts all of the week's and so also picks the next
    // threshold.
    int number = 0, tickets = 0, earned = 0;
    std::set<int> won;
};

int TodaysWeekday() { return ServerTime::Today() % 7; }
// Days 5 (Saturday) to 11 (Friday) give week 0, and day 12 gives week 1, so a Monday belongs to
// the weekend before it.
int StarWeekNumber() { return (ServerTime::Today() - kSaturday) / 7; }

/// The calendar's entry that ran at the weekend of his week. On the Monday after it, or when he comes back, it may be
/// over.
std::optional<Activities::Run> RunOfWeekend(Player& player)
{
    // Turns the week number back into its Saturday: week 1 gives day 12.
    const int saturday = player.State<StarWeek>().number * 7 + kSaturday;
    for (const int day : { saturday, saturday + 1 }) {
        // This must live through the call below, which isn't told the day itself.
        const ServerTime::Moment then(ServerTime::StartOf(day));
        if (const auto run = Activities::Running(player, EEventType::ZhanXingOpen)) {
            return run;
        }
    }
    return std::nullopt;
}

ActionParam StarWeekOf(Player& player)
{
    const StarWeek& week = player.State<StarWeek>();
    return { { "function", kStarInfo }, { "tickets", week.tickets }, { "maxTickets", week.earned },
        { "drawn", ServerText::Joined(week.won) } };
}

/// False while he has too few coins for the next.
bool TryEarnTicket(Player& player)
{
    StarWeek& week = player.State<StarWeek>();
    // The coins are compared with the threshold but not taken, so thresholds count the week's
    // whole sum. One below 1 ends the earning.
    const int threshold = Rules::Setting(kThresholdSetting, static_cast<size_t>(week.earned));
    if (threshold < 1 || Rewards::Count(player, kMissionCoin) < threshold) {
        return false;
    }
    ++week.earned;
    ++week.tickets;
    return true;
}

ActionParam EarnStarTicket(Call& call)
{
    Require(TodaysWeekday() >= kSaturday || TodaysWeekday() == kMonday);
    Require(TryEarnTicket(call.Who()));
    call.PushAfter(kStarWheel, StarWeekOf(call.Who()));
    return {};
}

/// Nothing without a ticket, or when he has won all there is.
Maybe<const DataZhanXing> TurnWheel(Player& player)
{
    StarWeek& week = player.State<StarWeek>();
    const auto run = RunOfWeekend(player);
    std::vector<const DataZhanXing*> left;
    Ints weights;
    for (const DataZhanXing& row : Rules::Rows<TableZhanXing>()) {
        if (run && EditionOf(row.Group) == EditionOf(run->row.Group) && !week.won.contains(static_cast<int>(row.ID))) {
            left.push_back(&row);
            // Squaring makes higher types far more likely: type 1 weighs 1, type 2 weighs 4, type
            // 3 weighs 9.
            weights.push_back(row.Type * row.Type); // the grand prize is of type 1
        }
    }
    // Without a run at the weekend no row was collected, so this also covers that case, and the
    // ticket is kept.
    if (left.empty() || week.tickets < 1) {
        return nullptr;
    }
    const DataZhanXing& prize = *left[player.realm.DrawByWeight(weights)];
    --week.tickets;
    week.won.insert(static_cast<int>(prize.ID));
    return prize;
}

ActionParam SpinStarWheel(Call& call)
{
    Require(TodaysWeekday() == kMonday);
    const DataZhanXing& prize = Need(TurnWheel(call.Who()));
    Rewards::Give(call.Who(), Rewards::FromTable({ prize.Rewards }));
    call.PushAfter(kStarWheel, StarWeekOf(call.Who()));
    return { { "item", static_cast<int>(prize.ID) } };
}

/// Once Monday is over, the wheel turns by itself for each ticket that he could still have used.
void UseTicketsLeft(Player& player)
{
    Rewards::Items won;
    // Coins not yet turned into tickets count too, so this has to come before the turns. The
    // second loop ends because each turn spends a ticket.
    while (TryEarnTicket(player)) { }
    while (const auto prize = TurnWheel(player)) {
        Rewards::Add(won, Rewards::FromTable({ prize->Rewards }));
    }
    Mail::SendUntaken(player, "占星转盘", won);
}

/// Neither coins nor tickets outlast their week.
void RenewStarWeek(Player& player)
{
    // Over means another week's number, or Tuesday to Friday (1 to 4) of the same week.
    const bool mondayIsOver = player.State<StarWeek>().number != StarWeekNumber()
        || (TodaysWeekday() != kMonday && TodaysWeekday() < kSaturday);
    if (mondayIsOver && !player.IsInvented()) {
        // Must run before the reset below, since it needs the old week's number, tickets and
        // prizes won.
        UseTicketsLeft(player);
    }
    if (player.State<StarWeek>().number != StarWeekNumber()) {
        player.State<StarWeek>() = { .number = StarWeekNumber(), .won = {} };
        player.Set("MissionCoins", 0);
    }
}

}

void AddStarWheelAnswers(Answers& answers)
{
    answers.Add(kStarWheel, kStarInfo, [](Call& call) { return StarWeekOf(call.Who()); });
    answers.Add(kStarWheel, kStarRecharge, EarnStarTicket);
    answers.Add(kStarWheel, kStarTake, SpinStarWheel);
    answers.goodsOfItem[kMissionCoin] = Rewards::Currency("MissionCoins", kMissionCoin);
    answers.OnDeed(Deeds::kMissionDone) += [](Player& player, int times, int) {
        if (TodaysWeekday() >= kSaturday && Activities::Running(player, EEventType::ZhanXingOpen)) {
            Rewards::Give(player, { { kMissionCoin, kCoinsPerMission * times } });
        }
    };
    // Without this, the first renewal would take the player's week 0 for one that has passed.
    answers.onNewPlayer += [](Player& player) { player.State<StarWeek>().number = StarWeekNumber(); };
    answers.onVeteran += [](Player& player) {
        // Earned is set along with the tickets, so the next ticket needs the third threshold, not
        // the first.
        player.State<StarWeek>().tickets = player.State<StarWeek>().earned = 2;
        player.Set("MissionCoins", 130);
    };
    answers.onNewDay += RenewStarWeek;
    answers.onTell += [](Player& player) { player.Push(kStarWheel, StarWeekOf(player)); };
}
