/*
 * Keeps each player's climb through a tower of floors and answers the client's calls about it:
 * reporting a fight, jumping floors, gathering idle rewards, using tickets, taking gifts and
 * starting over. The handlers share one saved Climb, in which `floor` is the place in the present
 * climb and `best` the highest ever reached. Fights and jumps both go through PassFloor, which
 * decides whether a floor still pays, while idle time and tickets both go through IdleAward, which
 * looks at the present floor alone. AddTowerAnswers ties the handlers to their message numbers and
 * to events such as login and new day.
 */
#include "families/TowerAnswers.h"

#include "settings/ItemSettings.h"
#include "standin/Deeds.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/ServerTime.h"
#include "standin/account/NewPlayer.h"
#include "standin/events/spring/SpringBonus.h"
#include "standin/modes/solo/TowerClimb.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/ranks/honor/HonorValues.h"
#include "tables/modes/TrialTables.h"

#include <set>

namespace {

// The second is the least that CollectIdle accepts; the third, two hours, is what a ticket stands
// for and what a veteran finds waiting.
constexpr int kIdleDay = 86400, kShortestIdle = 300, kTicketsIdle = 7200; // seconds

struct Climb {
    static constexpr auto kSavedAs = "tower";
    void Keep(Keeper& keep) { keep(floor, best, yesterday, sweeps, resets, idleSince, gifts, smallCoins); }

    void Reach(int reached)
    {
        // The idle clock starts with the first floor ever passed, so this must read `best` before
        // it is raised below. After a reset `best` is still above 0, and climbing again leaves the
        // clock alone.
        idleSince = best == 0 ? ServerTime::Now() : idleSince;
        floor = reached;
        best = std::max(best, floor);
    }
    ActionParam Told() const
    {
        return { { "historyMaxPass", best }, { "currentPass", floor }, { "sweepStartTime", idleSince },
            { "sweepCount", sweeps }, { "YesterDayHistoryMaxPass", yesterday }, { "resetCount", resets } };
    }

    // A reset puts `floor` back to 0 but never lowers `best`; `yesterday` is a copy of `best` made
    // when a day begins, and `sweeps` counts the idle rewards collected since then.
    int floor = 0, best = 0, yesterday = 0, sweeps = 0, resets = 0;
    DateTime idleSince;
    // Ids of the gifts already taken; a second insert of the same id fails, which is how
    // TakeFloorGift refuses it.
    std::set<int> gifts;
    bool smallCoins = false; // his tower coins are counted as all prices are today
};

void PushClimb(const Player& player) { player.Push(2441, player.State<Climb>().Told()); }

/// Passes the next floor, which pays only the first time.
Rewards::Items PassFloor(Player& player)
{
    Climb& climb = player.State<Climb>();
    const DataTrial& row = Need(Rules::Find<TableTrial>(climb.floor + 1));
    // Has to be settled before Reach, which may raise `best`. With floor 4 and best 7, floor 5
    // pays nothing; with both at 7, floor 8 pays its award.
    const Rewards::Items award = climb.floor < climb.best ? Rewards::Items() : Rewards::FromTable(row.award);
    climb.Reach(climb.floor + 1);
    return award;
}

/// A victory that is told again is answered again, and changes nothing.
ActionParam SettleFloor(Call& call)
{
    Player& player = call.Who();
    const int floor = call.Int("trialId");
    const bool won = call.Int("isWin") > 0;
    // The client may name any floor up to the next one: standing on 10, he can report 1 to 11.
    Require(floor >= 1 && floor <= player.State<Climb>().floor + 1);
    // Must be worked out before PassFloor moves the floor up, or a new victory would look like one
    // told again.
    const bool again = won && floor <= player.State<Climb>().floor;
    const Rewards::Items award = won && !again ? PassFloor(player) : Rewards::Items();
    Rewards::Give(player, award);
    // The second argument is a count: 1 for a new victory and also for a defeat, 0 for a victory
    // told again.
    player.Did(Deeds::kTowerFought, !again, floor);
    ActionParam reply = player.State<Climb>().Told();
    reply.Set("result", won ? 1 : 0);
    reply.Set("awards", Rewards::Listed(award));
    return reply;
}

/// After this many seconds no more idle rewards gather.
int IdlePeriod(const Player& player)
{
    // The right is a share added to one day: 0.5 would give 129600 seconds instead of 86400.
    return ToInt((1 + GradeRights::Of(player, GradeType::TrialHangUpMax)) * kIdleDay);
}

// What the floor's table promises is the yield of one full idle period, and it is paid in
// proportion to the seconds. With 240 of an item per period of 86400 seconds, 7200 seconds bring
// 20.
Rewards::Items IdleAward(Player& player, int seconds)
{
    const DataTrial& floor = Need(Rules::Find<TableTrial>(player.State<Climb>().floor));
    const int factor = SpringBonus::Factor(player, SpringFestivalPlay::TrialTower);
    Rewards::Items award;
    for (const auto& [item, perPeriod] : Rewards::FromTable(floor.sweepAward, factor)) {
        // Multiplied in 64 bits, since 30000 items times 86400 seconds is already too much for an
        // int. Items that round down to 0 are left out of the award.
        if (const auto count = static_cast<int>(int64_t(perPeriod) * seconds / IdlePeriod(player)); count > 0) {
            award.Set(item, count);
        }
    }
    return award;
}

ActionParam CollectIdle(Call& call)
{
    Player& player = call.Who();
    Climb& climb = player.State<Climb>();
    const double longest = IdlePeriod(player);
    // Time beyond the idle period is cut off here, and it is lost, as the clock starts again from
    // now once the award is given.
    const int seconds = ToInt(std::min((ServerTime::Now() - climb.idleSince).TotalSeconds(), longest));
    Require(seconds >= kShortestIdle);
    Rewards::Present(call, IdleAward(player, seconds));
    climb.idleSince = ServerTime::Now();
    ++climb.sweeps;
    // Collecting counts as a fight only when no higher floor exists; otherwise the deed is told
    // with a count of 0.
    const bool atTheTop = !Rules::Find<TableTrial>(climb.floor + 1);
    player.Did(Deeds::kTowerFought, atTheTop, climb.floor); // nothing else is left to do there
    return climb.Told();
}

/// At the weekend it is worth twice as much.
ActionParam UseTowerTicket(Call& call)
{
    const DayOfWeek day = ServerTime::Now().DayOfWeek();
    const int times = day == DayOfWeek::Saturday || day == DayOfWeek::Sunday ? 2 : 1;
    // On a Saturday or Sunday this is 14400 seconds. The ticket leaves `idleSince` alone, so what
    // has gathered by itself can still be collected in full.
    const Rewards::Items award = IdleAward(call.Who(), times * kTicketsIdle);
    Rewards::Take(call.Who(), { { GameDefines::TrialSweepItemId, 1 } });
    Rewards::Present(call, award);
    return { { "used", 1 } };
}

ActionParam JumpFloors(Call& call)
{
    constexpr int kLeftToFight = 30118; // setting
    Player& player = call.Who();
    // The number of floors whose power he matches is used as a floor number below, which relies on
    // floors being numbered from 1 and asking for ever more power.
    const auto matched = std::ranges::count_if(
        Rules::Rows<TableTrial>(), [power = player.Power()](const DataTrial& row) { return row.power_value <= power; });
    Rewards::Items awards;
    // With 50 floors matched and a setting of 5, he is taken up to floor 45. If he already stands
    // there or higher, nothing is passed and the award is empty.
    while (player.State<Climb>().floor < matched - Rules::Setting(kLeftToFight)) {
        // Floors up to his best add nothing here, as PassFloor pays only beyond it.
        for (const auto& [item, count] : PassFloor(player)) {
            awards[item] += count;
        }
        player.Did(Deeds::kTowerFought, 1, player.State<Climb>().floor);
    }
    Rewards::Present(call, awards);
    return player.State<Climb>().Told();
}

ActionParam TakeFloorGift(Call& call)
{
    Climb& climb = call.Who().State<Climb>();
    const int id = call.Int("giftId");
    const DataTrialGift& gift = Need(Rules::Find<TableTrialGift>(id));
    // The present floor counts, not the best one. The insert stands last, so a gift is marked as
    // taken only when the floor is high enough.
    Require(gift.passLevel <= climb.floor && climb.gifts.insert(id).second);
    Rewards::Present(call, Rewards::FromTable(gift.awardList));
    return { { "giftId", id } };
}

ActionParam RankClimbers(Call& call)
{
    ActionParam::List climbers;
    for (Player& each : call.realm.Players()) {
        if (const int best = each.State<Climb>().best; best > 0) {
            climbers.push_back({ { "userId", each.id }, { "userName", each.Name() }, { "userIcon", each.Icon() },
                { "level", each.Level() }, { "guildName", each.Text("guildName") },
                { "guileIcon", each.Int("guildMedalId") }, { "rankScore", best } });
        }
    }
    return { { "climbers", climbers } };
}

// Best floor, gifts and idle clock all stay, so floors passed before don't pay again on the way
// up.
ActionParam ResetClimb(Call& call)
{
    Climb& climb = call.Who().State<Climb>();
    climb.floor = 0;
    ++climb.resets;
    return climb.Told();
}

void ClimbAsVeteran(Player& player)
{
    Climb& climb = player.State<Climb>();
    // Comes first: Reach may set the idle clock to now, which the next step overrides, and the
    // choice of gifts reads the `best` that it sets.
    climb.Reach(Veteran::kLastFloor);
    climb.idleSince = ServerTime::Now().AddSeconds(-kTicketsIdle);
    climb.gifts
        = Veteran::Taken<TableTrialGift>([&](const DataTrialGift& gift) { return gift.passLevel <= climb.best; });
}

/// All that is paid in tower coins has had ten times the price of old since then. Veterans began with as much as now.
void ConvertOldCoins(Player& player)
{
    const DateTime pricesRose = DateTime(2026, 12, 29, 3, 5).ToLocal();
    const bool isOld = player.realm.veteranDays == 0 && DateTime(player.Number("RoleCreateTime")) < pricesRose;
    // The exchange has to stand left of the condition, so that the mark is set for everybody at
    // the first login and nobody is converted twice. An old balance of 30 becomes 300 once.
    if (!std::exchange(player.State<Climb>().smallCoins, true) && isOld) {
        player.Set("trialTowerCoin", player.Number("trialTowerCoin") * 10);
    }
}

}

int BestTowerFloor(const Player& player) { return player.State<Climb>().best; }

int TowerFloor(const Player& player) { return player.State<Climb>().floor; }

void AddTowerAnswers(Answers& answers)
{
    answers.Add(2442, SettleFloor);
    answers.Add(2443, ResetClimb);
    answers.Add(2444, CollectIdle);
    answers.Accept({ 2446 });
    answers.Add(2447, RankClimbers);
    answers.Add(2461, JumpFloors);
    answers.Add(2619, UseTowerTicket);
    answers.Add(2653, TakeFloorGift);
    answers.Add(3408,
        [](Call& call) -> ActionParam { return { { "result", call.Value(1) <= call.Who().State<Climb>().best } }; });
    // A new account is marked at once, so that its first login doesn't multiply its coins.
    answers.onNewPlayer += [](Player& player) { player.State<Climb>().smallCoins = true; };
    answers.onLogin += ConvertOldCoins;
    answers.onTell += PushClimb;
    // Each taken gift is sent in the form of TakeFloorGift's reply, one message for each.
    answers.onAnswered[9998] += [](Call& call) {
        for (const int gift : call.Who().State<Climb>().gifts) {
            call.Push(2653, { { "giftId", gift } });
        }
    };
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        ActionParam::List gifts;
        for (const int id : player.State<Climb>().gifts) {
            gifts.push_back({ { "id", id } });
        }
        snapshot.Set("trialGifts", gifts);
    };
    answers.onVeteran += ClimbAsVeteran;
    // Multiplied before it is divided: a talent of 70 puts an invented player on floor 20.
    answers.onInvented +=
        [](Player& player) { player.State<Climb>().Reach(HonorValues::Talent(player, HonorRankType::tower) * 2 / 7); };
    answers.onNewDay += [](Player& player) {
        Climb& climb = player.State<Climb>();
        climb.yesterday = climb.best;
        climb.sweeps = 0;
    };
}
