#include "families/RebateAnswers.h"
#include "standin/Rules.h"
#include "standin/events/Activities.h"
#include "standin/shops/paying/Payments.h"
#include "standin/shops/rebates/EventTally.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/EventGroups.h"
#include "tables/events/FundTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kDailyFirstYuan = 6, kDailyFirstAwardSetting = 20088;
constexpr int kChestDays[] = { 2, 4, 6 }; // payments on so many days
constexpr int kEventsWithBox[] = { EEventType::TianTianFanLi, EEventType::MeiRiChongZhi, EEventType::MeiRiShouChong,
    EEventType::OpenServer, EEventType::FateFund, EEventType::WishTask };

struct EventTallies {
    static constexpr auto kSavedAs = "eventTallies";
    void Keep(Keeper& keep) { keep(byType); }
    std::map<int, EventTally> byType;
};

void PresentDailyBox(Call& call)
{
    Rewards::Present(call, { { Rewards::kGold, 1000 }, { Rewards::kFreeDiamonds, 5 } });
}

/// Type 0 only asks.
ActionParam OpenFreeBox(Call& call)
{
    if (const int type = call.Int("type"); type != 0) {
        Require(std::ranges::count(kEventsWithBox, type) > 0);
        EventTally& tally = EventTally::Running(call.Who(), type);
        Require((ServerTime::Now() - tally.box).TotalDays() >= 1);
        tally.box = ServerTime::Now();
        PresentDailyBox(call);
    }
    std::string opened;
    for (const int type : kEventsWithBox) {
        opened += Format("{0},{1};", type, EventTally::Of(call.Who(), type).box.Ticks());
    }
    return { { "gainAwardString", opened } };
}

// --- diamonds spent

ActionParam DiamondRebates(Player& player)
{
    const EventTally& tally = EventTally::Of(player, EEventType::XiaoFeiFanLi);
    return { { "NewYearEventTotalUseRMBDiamond", tally.total }, { "NewYearEventGainState", tally.TakenText() } };
}

ActionParam TakeDiamondRebate(Call& call)
{
    EventTally& tally = EventTally::Running(call.Who(), EEventType::XiaoFeiFanLi);
    const auto& row = Need(Rules::Find<TableRmbDiamondReback>(call.Int("_id")));
    tally.Take(call.Int("_id"), tally.total >= row.need);
    Rewards::Present(call, Rewards::FromTable(row.award));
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

Rewards::Items TakeEveryDayRebate(Player& player, int id)
{
    EventTally& tally = EventTally::Running(player, EEventType::TianTianFanLi);
    const auto& row = Need(Rules::Find<TableTianTianFanLi>(id));
    tally.Take(id, row.group == tally.round + 1 && tally.total >= row.day);
    const auto rowsOf = [](int group) {
        return std::ranges::count(Rules::Rows<TableTianTianFanLi>(), group, &DataTianTianFanLi::group);
    };
    if (const auto days = rowsOf(row.group); std::ssize(tally.taken) == days) { // the next cycle begins
        tally.total -= static_cast<int>(days);
        tally.taken.clear();
        tally.round = rowsOf(row.group + 1) > 0 ? row.group : 0;
    }
    return Rewards::FromTable(row.award);
}

IntLists DailyFirstAward()
{
    return ServerText::Entries(Need(Rules::Find<TableClientConfig>(kDailyFirstAwardSetting)).value, 2);
}

/// The day's own award, or so many of it for the chest of so many days.
Rewards::Items TakeDailyFirstRebate(Player& player, int chestDays)
{
    EventTally& tally = EventTally::Running(player, EEventType::MeiRiShouChong);
    if (chestDays == 0) {
        Require(Payments::PaidToday(player) >= kDailyFirstYuan && tally.round != ServerTime::Today());
        tally.round = ServerTime::Today();
    } else {
        tally.Take(chestDays, std::ranges::count(kChestDays, chestDays) > 0 && tally.total >= chestDays);
    }
    return Rewards::FromTable(DailyFirstAward(), std::max(chestDays, 1));
}

ActionParam TakeDailyRebate(Call& call)
{
    enum { kDailyRecharge = 2, kEveryDay, kDailyFirst, kDailyFirstChest };
    Player& player = call.Who();
    const int type = call.Int("type"), index = call.Int("index");
    if (type == kDailyRecharge) {
        const auto& row = Need(Rules::Find<TableMeiRiChongZhi>(index));
        EventTally::Running(player, EEventType::MeiRiChongZhi).Take(index, Payments::PaidToday(player) >= row.need);
        Rewards::Present(call, Rewards::FromTable(row.award));
    } else if (type == kEveryDay) {
        Rewards::Present(call, TakeEveryDayRebate(player, index));
    } else if (type == kDailyFirst || type == kDailyFirstChest) {
        Rewards::Present(call, TakeDailyFirstRebate(player, type == kDailyFirst ? 0 : index));
    }
    return DailyRebates(player);
}

void TakeAllRebatesOfToday(Player& player, Rewards::Items& untaken)
{
    const int paid = Payments::PaidToday(player);
    if (Activities::Running(player, EEventType::MeiRiChongZhi)) {
        for (const auto& row : Rules::Rows<TableMeiRiChongZhi>()) {
            if (paid >= row.need
                && EventTally::Of(player, EEventType::MeiRiChongZhi).taken.insert(static_cast<int>(row.id)).second) {
                Rewards::Add(untaken, Rewards::FromTable(row.award));
            }
        }
    }
    if (Activities::Running(player, EEventType::MeiRiShouChong) && paid >= kDailyFirstYuan
        && EventTally::Of(player, EEventType::MeiRiShouChong).round != ServerTime::Today()) {
        Rewards::Add(untaken, TakeDailyFirstRebate(player, 0));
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
    EventTally& tally = EventTally::Running(call.Who(), EEventType::MaoGouTeDian);
    const auto& row = Need(Rules::Find<TableEvent09>(call.Value(2)));
    tally.Take(call.Value(2), tally.total >= row.Price);
    Rewards::Present(call, Rewards::FromTable(row.Rewards));
    return AnimalSpecial(call.Who());
}

ActionParam OpenAnimalBox(Call& call)
{
    EventTally& tally = EventTally::Running(call.Who(), EEventType::MaoGouTeDian);
    Require(tally.box < ServerTime::StartOf(ServerTime::Today()));
    tally.box = ServerTime::Now();
    PresentDailyBox(call);
    return AnimalSpecial(call.Who());
}

const DataEvent15_shopshow& OnceOffer()
{
    return Need(
        Rules::First<TableEvent15_shopshow>([](const auto& row) { return row.TypeId == EEventType::OncePurchase; }));
}

/// Its tally is the largest payment.
ActionParam OnceRebate(Player& player)
{
    const EventTally& tally = EventTally::Of(player, EEventType::OncePurchase);
    return { { "OncePurchaseRebateState", !tally.taken.empty() ? 2 : tally.total >= OnceOffer().PriceShow ? 1 : 0 } };
}

ActionParam TakeOnceRebate(Call& call)
{
    EventTally& tally = EventTally::Running(call.Who(), EEventType::OncePurchase);
    tally.Take(1, tally.total >= OnceOffer().PriceShow);
    Rewards::Present(call, Rewards::FromTable(OnceOffer().Reward));
    return OnceRebate(call.Who());
}

/// Those of a single day have been mailed on their day.
void AddUntakenOf(int eventType, const EventTally& ended, Rewards::Items& untaken)
{
    const auto add = [&](int id, bool reached, const IntLists& award, int times = 1) {
        if (reached && !ended.taken.contains(id)) {
            Rewards::Add(untaken, Rewards::FromTable(award, times));
        }
    };
    if (eventType == EEventType::XiaoFeiFanLi) {
        for (const auto& row : Rules::Rows<TableRmbDiamondReback>()) {
            add(static_cast<int>(row.id), ended.total >= row.need, row.award);
        }
    } else if (eventType == EEventType::MaoGouTeDian) {
        for (const auto& row : Rules::Rows<TableEvent09>()) {
            add(static_cast<int>(row.ID), ended.total >= row.Price, row.Rewards);
        }
    } else if (eventType == EEventType::OncePurchase) {
        add(1, ended.total >= OnceOffer().PriceShow, OnceOffer().Reward);
    } else if (eventType == EEventType::TianTianFanLi) {
        for (const auto& row : Rules::Rows<TableTianTianFanLi>()) {
            add(static_cast<int>(row.id), row.group == ended.round + 1 && ended.total >= row.day, row.award);
        }
    } else if (eventType == EEventType::MeiRiShouChong) {
        for (const int days : kChestDays) {
            add(days, ended.total >= days, DailyFirstAward(), days);
        }
    } else if (eventType == EEventType::FateFund) {
        const auto run = Rules::Find<TableMainActivity>(ended.activity);
        for (const auto& row : Rules::Rows<TableEvent15_MouthFund>()) {
            const auto bought = ended.counts.find(row.FundType);
            add(static_cast<int>(row.ID),
                run && bought != ended.counts.end() && bought->second > 0
                    && EditionOf(row.Group) == EditionOf(run->Group),
                { row.Award });
        }
    }
}

void PushRebates(Player& player)
{
    if (player.IsOnline()) {
        player.Push(2709, DailyRebates(player));
        player.Push(2713, DiamondRebates(player));
        player.Push(2781, OnceRebate(player));
        player.Push(3404, AnimalSpecial(player));
    }
}

void CountForRebates(Player& player, int yuan, int)
{
    const int today = Payments::PaidToday(player);
    if (const auto run = Activities::Running(player, EEventType::TianTianFanLi); run && today >= run->row.eventParam) {
        EventTally::Of(player, EEventType::TianTianFanLi).CountToday();
    }
    if (today >= kDailyFirstYuan) {
        EventTally::Of(player, EEventType::MeiRiShouChong).CountToday();
    }
    EventTally::Of(player, EEventType::MaoGouTeDian).total += yuan;
    int& largest = EventTally::Of(player, EEventType::OncePurchase).total;
    largest = std::max(largest, yuan);
    PushRebates(player);
}

}

EventTally& EventTally::Of(Player& player, int eventType)
{
    const auto run = Activities::Running(player, eventType);
    const int activity = run ? static_cast<int>(run->row.Id) : 0;
    EventTally& tally = player.State<EventTallies>().byType[eventType];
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
    if (std::exchange(last, ServerTime::Now()) < ServerTime::StartOf(ServerTime::Today())) {
        ++total;
    }
}

std::string EventTally::TakenText() const
{
    std::string text;
    for (const int id : taken) {
        text += (text.empty() ? "" : ",") + ToText(id);
    }
    return text;
}

void AddRebateAnswers(Answers& answers)
{
    answers.Add(2792, OpenFreeBox);
    answers.Add(2713, TakeDiamondRebate);
    answers.Add(2709, TakeDailyRebate);
    answers.Add(2781, TakeOnceRebate);
    answers.Add(3404, 0, [](Call& call) { return AnimalSpecial(call.Who()); });
    answers.Add(3404, 1, TakeAnimalReward);
    answers.Add(3404, 2, OpenAnimalBox);
    answers.OnDeed(Deeds::kPaid) += CountForRebates;
    answers.OnDeed(Deeds::kSpent) += [](Player& player, int amount, int item) {
        if (item == Rewards::kFreeDiamonds || item == Rewards::kPaidDiamonds) {
            EventTally::Of(player, EEventType::XiaoFeiFanLi).total += amount;
            player.Push(2713, DiamondRebates(player));
        }
    };
    answers.onVeteran += [](Player& player) { EventTally::Of(player, EEventType::XiaoFeiFanLi).total = 350; };
    answers.onLogin += PushRebates;
    answers.onDayEnds += TakeAllRebatesOfToday;
    for (const int type : { EEventType::XiaoFeiFanLi, EEventType::MaoGouTeDian, EEventType::OncePurchase,
             EEventType::TianTianFanLi, EEventType::MeiRiShouChong, EEventType::FateFund }) {
        answers.onEventEnds[type] += [type](Player& player, Rewards::Items& untaken) {
            AddUntakenOf(type, EventTally::Of(player, type), untaken);
        };
    }
    answers.onNewDay += [](Player& player) {
        if (!player.IsInvented()) {
            EventTally::Of(player, EEventType::MeiRiChongZhi).taken.clear();
            PushRebates(player);
        }
    };
}
