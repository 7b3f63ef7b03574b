/*
 * Rewards players for paying and spending during events, and opens a free box for some of them.
 * Payments, spent diamonds and new levels raise the tallies; RebatesOf works out from these which
 * awards wait, and TakeRebate marks one and returns its items. The sweeps at the end of a day or
 * an event use the same two, so the rules for an award stand in one place. EventTally's own
 * methods are here too, and every tally is reached through EventTally::Of, which empties it when
 * the run changes.
 */
#include "families/RebateAnswers.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/shops/paying/Payments.h"
#include "standin/shops/rebates/EventTally.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kDailyFirstYuan = 6, kDailyFirstAwardSetting = 20088;
constexpr int kDailyFirst = 0, kChestDays[] = { 2, 4, 6 }; // the day's own award; payments on so many days
constexpr int kEventsWithBox[] = { EEventType::TianTianFanLi, EEventType::MeiRiChongZhi, EEventType::MeiRiShouChong,
    EEventType::OpenServer, EEventType::FateFund, EEventType::WishTask };

struct EventTallies {
    static constexpr auto kSavedAs = "eventTallies";
    void Keep(Keeper& keep) { keep(byType); }
    // Keyed by event type. A map keeps references to its entries valid while others are added, as
    // DailyRebates needs when it holds two tallies and asks for a third.
    std::map<int, EventTally> byType;
};

void PresentDailyBox(Call& call)
{
    Rewards::Present(call, { { Rewards::kGold, 1000 }, { Rewards::kFreeDiamonds, 5 } });
}

ActionParam FreeBoxes(Player& player)
{
    std::string opened;
    for (const int type : kEventsWithBox) {
        opened += Format("{0},{1};", type, EventTally::Of(player, type).box.Ticks());
    }
    return { { "gainAwardString", opened } };
}

/// Type 0 only asks.
ActionParam OpenFreeBox(Call& call)
{
    if (const int type = call.Int("type"); type != 0) {
        Require(std::ranges::count(kEventsWithBox, type) > 0);
        EventTally& tally = EventTally::Running(call.Who(), type);
        // A whole day must have passed, not just the date: opened at 20:00, it stays shut until
        // 20:00 tomorrow.
        Require((ServerTime::Now() - tally.box).TotalDays() >= 1);
        tally.box = ServerTime::Now();
        PresentDailyBox(call);
    }
    return FreeBoxes(call.Who());
}

// --- awards that are reached and taken

IntLists DailyFirstAward()
{
    return ServerText::Entries(Need(Rules::Find<TableClientConfig>(kDailyFirstAwardSetting)).value, 2);
}

const DataEvent15_shopshow& OnceOffer()
{
    return Need(
        Rules::First<TableEvent15_shopshow>([](const auto& row) { return row.TypeId == EEventType::OncePurchase; }));
}

struct Rebate {
    int id = 0;
    bool waits = false; // reached and not taken
    Rewards::Items items;
};

// One entry per award, whether reached or not; a type without a branch here gives an empty list.
std::vector<Rebate> RebatesOf(Player& player, int eventType)
{
    const EventTally& tally = EventTally::Of(player, eventType);
    const int paidToday = Payments::PaidToday(player);
    std::vector<Rebate> rebates;
    const auto add = [&](auto key, bool reached, const IntLists& award, int times = 1) {
        const auto id = static_cast<int>(key);
        // Without a run nothing waits, even where the day's payments alone would reach it.
        rebates.push_back(
            { id, reached && tally.activity != 0 && !tally.taken.contains(id), Rewards::FromTable(award, times) });
    };
    if (eventType == EEventType::XiaoFeiFanLi) {
        for (const auto& row : Rules::Rows<TableRmbDiamondReback>()) {
            add(row.id, tally.total >= row.need, row.award);
        }
    } else if (eventType == EEventType::MaoGouTeDian) {
        for (const auto& row : Rules::Rows<TableEvent09>()) {
            add(row.ID, tally.total >= row.Price, row.Rewards);
        }
    } else if (eventType == EEventType::OncePurchase) {
        add(1, tally.total >= OnceOffer().PriceShow, OnceOffer().Reward); // the tally is the largest payment
    } else if (eventType == EEventType::TianTianFanLi) {
        for (const auto& row : Rules::Rows<TableTianTianFanLi>()) {
            // Only the present cycle's days can wait: `round` counts from 0 and `group` from 1.
            add(row.id, row.group == tally.round + 1 && tally.total >= row.day, row.award);
        }
    } else if (eventType == EEventType::MeiRiChongZhi) {
        for (const auto& row : Rules::Rows<TableMeiRiChongZhi>()) {
            add(row.id, paidToday >= row.need, row.award);
        }
    } else if (eventType == EEventType::MeiRiShouChong) {
        // The day's own award is marked by the date in `round`, not in `taken`, so it comes back
        // each day without a reset. It must stay the first entry, since TakeAllRebatesOfToday
        // reads it with front().
        add(kDailyFirst, paidToday >= kDailyFirstYuan && tally.round != ServerTime::Today(), DailyFirstAward());
        for (const int days : kChestDays) {
            // A chest holds the day's award as many times as it asks for days: fourfold for four.
            add(days, tally.total >= days, DailyFirstAward(), days);
        }
    }
    return rebates;
}

/// When all days of a cycle are taken, the next one begins.
void TurnCycle(EventTally& tally)
{
    const auto daysOf = [](int group) {
        return std::ranges::count(Rules::Rows<TableTianTianFanLi>(), group, &DataTianTianFanLi::group);
    };
    if (const auto days = daysOf(tally.round + 1); std::ssize(tally.taken) == days) {
        // Days beyond the cycle are carried over: a total of 8 after a cycle of 7 leaves 1 for the
        // next.
        tally.total -= static_cast<int>(days);
        tally.taken.clear();
        // `round + 2` is the group of the next cycle. With three groups, `round` goes 0, 1, 2 and
        // back to 0.
        tally.round = daysOf(tally.round + 2) > 0 ? tally.round + 1 : 0;
    }
}

/// Refuses one that doesn't wait for him.
Rewards::Items TakeRebate(Player& player, int eventType, int id)
{
    EventTally& tally = EventTally::Running(player, eventType);
    // Worked out before anything is marked; the items returned come from this list, even if the
    // cycle turns below.
    const std::vector<Rebate> rebates = RebatesOf(player, eventType);
    const auto rebate = std::ranges::find(rebates, id, &Rebate::id);
    Require(rebate != rebates.end() && rebate->waits);
    if (eventType == EEventType::MeiRiShouChong && id == kDailyFirst) {
        tally.round = ServerTime::Today();
    } else {
        tally.taken.insert(id);
    }
    if (eventType == EEventType::TianTianFanLi) {
        TurnCycle(tally);
    }
    return rebate->items;
}

void TakeAllRebates(Player& player, int eventType, Rewards::Items& untaken)
{
    // Asks anew at each step, because a turned cycle changes what waits: with 9 days counted and
    // cycles of days 1 to 7, the first cycle's seven awards are followed by two of the next. Each
    // take marks an award or uses up days, so the loop ends.
    const auto next = [&]() -> std::optional<int> {
        const std::vector<Rebate> rebates = RebatesOf(player, eventType);
        const auto waiting = std::ranges::find_if(rebates, &Rebate::waits);
        return waiting != rebates.end() ? std::optional(waiting->id) : std::nullopt;
    };
    while (const auto id = next()) { // taking one may bring others
        Rewards::Add(untaken, TakeRebate(player, eventType, *id));
    }
}

// --- diamonds spent

ActionParam DiamondRebates(Player& player)
{
    const EventTally& tally = EventTally::Of(player, EEventType::XiaoFeiFanLi);
    return { { "NewYearEventTotalUseRMBDiamond", tally.total }, { "NewYearEventGainState", tally.TakenText() } };
}

ActionParam TakeDiamondRebate(Call& call)
{
    Rewards::Present(call, TakeRebate(call.Who(), EEventType::XiaoFeiFanLi, call.Int("_id")));
    return DiamondRebates(call.Who());
}

// --- payments of the day

ActionParam DailyRebates(Player& player)
{
    const EventTally& everyDay = EventTally::Of(player, EEventType::TianTianFanLi);
    const EventTally& first = EventTally::Of(player, EEventType::MeiRiShouChong);
    return { { "MeiRiChongZhiGetAwardStr", EventTally::Of(player, EEventType::MeiRiChongZhi).TakenText() },
        { "TianTianFanliGain", everyDay.TakenText() }, { "TianTianFanLiProgress", everyDay.total },
        { "TianTianFanLiCycle", everyDay.round + 1 }, { "MeiRiShouChongProgress", first.total },
        { "bMeiRiShouChongGainToday", first.round == ServerTime::Today() ? 1 : 0 },
        { "MeiRiShouChongBigAwardGainStr", first.TakenText() } };
}

ActionParam TakeDailyRebate(Call& call)
{
    enum { kRecharge = 2, kEveryDay, kFirst, kFirstChest };
    Player& player = call.Who();
    const int type = call.Int("type"), index = call.Int("index");
    if (type == kRecharge) {
        Rewards::Present(call, TakeRebate(player, EEventType::MeiRiChongZhi, index));
    } else if (type == kEveryDay) {
        Rewards::Present(call, TakeRebate(player, EEventType::TianTianFanLi, index));
    } else if (type == kFirst || type == kFirstChest) {
        Rewards::Present(call, TakeRebate(player, EEventType::MeiRiShouChong, type == kFirst ? kDailyFirst : index));
    }
    return DailyRebates(player);
}

void TakeAllRebatesOfToday(Player& player, Rewards::Items& untaken)
{
    // Only what ends with the day is gathered here. Chests and the cycle's days stay until their
    // event ends.
    TakeAllRebates(player, EEventType::MeiRiChongZhi, untaken);
    if (RebatesOf(player, EEventType::MeiRiShouChong).front().waits) {
        Rewards::Add(untaken, TakeRebate(player, EEventType::MeiRiShouChong, kDailyFirst));
    }
}

// --- the animal special and the single payment

ActionParam AnimalSpecial(Player& player)
{
    const EventTally& tally = EventTally::Of(player, EEventType::MaoGouTeDian);
    const auto run = Activities::Running(player, EEventType::MaoGouTeDian);
    return { { "function", 0 }, { "total", tally.total }, { "updated", run ? run->start.Date() : DateTime() },
        { "taken", tally.TakenText() }, { "daily", tally.box } };
}

ActionParam TakeAnimalReward(Call& call)
{
    Rewards::Present(call, TakeRebate(call.Who(), EEventType::MaoGouTeDian, call.Value(2)));
    return AnimalSpecial(call.Who());
}

ActionParam OpenAnimalBox(Call& call)
{
    EventTally& tally = EventTally::Running(call.Who(), EEventType::MaoGouTeDian);
    // Goes by the date, unlike OpenFreeBox: opened at 20:00, it can be opened again from midnight.
    Require(tally.box < ServerTime::StartOf(ServerTime::Today()));
    tally.box = ServerTime::Now();
    PresentDailyBox(call);
    return AnimalSpecial(call.Who());
}

ActionParam OnceRebate(Player& player)
{
    // There is a single award, so any mark means that it was taken: 2. Otherwise the state is 1 if
    // it waits and 0 if not.
    const bool taken = !EventTally::Of(player, EEventType::OncePurchase).taken.empty();
    return { { "OncePurchaseRebateState",
        taken ? 2 : int { RebatesOf(player, EEventType::OncePurchase).front().waits } } };
}

ActionParam TakeOnceRebate(Call& call)
{
    Rewards::Present(call, TakeRebate(call.Who(), EEventType::OncePurchase, 1));
    return OnceRebate(call.Who());
}

void PushRebates(Player& player)
{
    if (player.IsOnline()) {
        player.Push(2709, DailyRebates(player));
        player.Push(2713, DiamondRebates(player));
        player.Push(2781, OnceRebate(player));
        player.Push(2792, FreeBoxes(player));
        player.Push(3404, AnimalSpecial(player));
    }
}

/// A day on which he has paid enough, once. His level may open the events later on the same day.
void CountPaidDay(Player& player)
{
    const int today = Payments::PaidToday(player);
    // Each payment and each new level leads here, so this can pass many times a day; CountToday
    // adds just the first.
    if (const auto run = Activities::Running(player, EEventType::TianTianFanLi); run && today >= run->row.eventParam) {
        EventTally::Of(player, EEventType::TianTianFanLi).CountToday();
    }
    if (today >= kDailyFirstYuan) {
        // No run is needed: without one, the next call of EventTally::Of empties the tally again.
        EventTally::Of(player, EEventType::MeiRiShouChong).CountToday();
    }
}

void CountForRebates(Player& player, int yuan, int)
{
    CountPaidDay(player);
    EventTally::Of(player, EEventType::MaoGouTeDian).total += yuan;
    int& largest = EventTally::Of(player, EEventType::OncePurchase).total;
    // After payments of 30, 50 and 40 this stands at 50, not at 120.
    largest = std::max(largest, yuan);
    PushRebates(player);
}

}

// Finds the tally of the run going on now, making or emptying it when needed, so even a mere look
// can change the state. References got earlier stay valid, but what they refer to may have been
// reset.
EventTally& EventTally::Of(Player& player, int eventType)
{
    const auto run = Activities::Running(player, eventType);
    const int activity = run ? static_cast<int>(run->row.Id) : 0;
    EventTally& tally = player.State<EventTallies>().byType[eventType];
    // Another run means a new tally. With no run it is emptied at every call, so nothing counted
    // in between survives into the next run.
    if (tally.activity != activity || activity == 0) {
        tally = {};
        tally.activity = activity;
    }
    return tally;
}

EventTally& EventTally::Running(Player& player, int eventType)
{
    EventTally& tally = Of(player, eventType);
    Require(tally.activity != 0);
    return tally;
}

void EventTally::CountToday()
{
    // `last` takes the time of every call, also of one that adds nothing. The result is the same,
    // as only its day matters: calls at 23:50, 00:10 and 09:00 add two.
    if (std::exchange(last, ServerTime::Now()) < ServerTime::StartOf(ServerTime::Today())) {
        ++total;
    }
}

std::string EventTally::TakenText() const { return ServerText::Joined(taken); }

void AddRebateAnswers(Answers& answers)
{
    answers.Add(2792, OpenFreeBox);
    answers.Add(2713, TakeDiamondRebate);
    answers.Add(2709, TakeDailyRebate);
    answers.Add(2781, TakeOnceRebate);
    answers.Add(3404, 0, [](Call& call) { return AnimalSpecial(call.Who()); });
    answers.Add(3404, 1, TakeAnimalReward);
    answers.Add(3404, 2, OpenAnimalBox);
    // CountPaidDay reads the day's sum, so the payment must already be in it when this deed is
    // reported.
    answers.OnDeed(Deeds::kPaid) += CountForRebates;
    answers.OnDeed(Deeds::kLevelGained) += [](Player& player, int, int) { CountPaidDay(player); };
    answers.OnDeed(Deeds::kSpent) += [](Player& player, int amount, int item) {
        if (item == Rewards::kFreeDiamonds || item == Rewards::kPaidDiamonds) {
            EventTally::Of(player, EEventType::XiaoFeiFanLi).total += amount;
            player.Push(2713, DiamondRebates(player));
        }
    };
    answers.onVeteran += [](Player& player) { EventTally::Of(player, EEventType::XiaoFeiFanLi).total = 350; };
    answers.onTellOpen += PushRebates;
    // Must come while PaidToday still gives the sum of the ending day.
    answers.onDayEnds += TakeAllRebatesOfToday;
    // MeiRiChongZhi isn't among these, since its awards are gathered at the end of each day.
    for (const int type : { EEventType::XiaoFeiFanLi, EEventType::MaoGouTeDian, EEventType::OncePurchase,
             EEventType::TianTianFanLi, EEventType::MeiRiShouChong }) {
        answers.onEventEnds[type] +=
            [type](Player& player, Rewards::Items& untaken) { TakeAllRebates(player, type, untaken); };
    }
    answers.onNewDay += [](Player& player) {
        if (!player.IsInvented()) {
            // Its thresholds are measured against one day's payments, so its marks last one day as
            // well. The other tallies keep theirs for the run or the cycle.
            EventTally::Of(player, EEventType::MeiRiChongZhi).taken.clear();
        }
    };
}
