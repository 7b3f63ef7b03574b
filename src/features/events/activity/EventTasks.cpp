/*
 * Joins the mission and exchange rows of a running activity with the player's records, and tells
 * whether something can be claimed or traded. Both ReadData methods match a record on Id and
 * TypeId together and give a row without one a fresh record. The records are copied into the
 * result, so a list doesn't follow later changes and has to be read again.
 */
#include "features/events/activity/EventTasks.h"

#include "core/player/PlayerEvents.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/kit/Price.h"
#include "util/Witness.h"

int MissionConfig::Parameter(size_t entry, size_t place) const
{
    const IntLists& numbers = config->EventType;
    // The table's lists may be short or empty, so both indexes are checked and a missing number
    // reads as 0. With { { 7 }, { 30 } }, Condition() is 7 and Target() is 30.
    return entry < numbers.size() && place < numbers[entry].size() ? numbers[entry][place] : 0;
}

int MissionConfig::FirstAwardCount() const
{
    return !config->award.empty() && config->award[0].size() > 1 ? config->award[0][1] : 0;
}

EventTasks::Missions EventTasks::ReadData(int type)
{
    Missions missions;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return missions;
    }
    const auto& records = PlayerEvents::Instance().eventActivityData->TaskList;
    for (const auto* row : TableEvent15_Mission::Instance().getList(type, *activity)) {
        const PlayerEvents::TaskData fresh { .Id = static_cast<int>(row->Id), .TypeId = row->TypeId };
        const auto own = std::ranges::find_if(
            records, [&](const auto& record) { return record->Id == fresh.Id && record->TypeId == fresh.TypeId; });
        missions.push_back({ row, own == records.end() ? fresh : **own });
    }
    return missions;
}

bool EventTasks::AnyDone(const Missions& missions)
{
    return Witness::Any(missions, [](const MissionConfig& each) { return each.taskData.State == MissionConfig::Done; });
}

std::string MissionConfig::WitnessName() const { return Witness::NameOf(*config); }

// With a limit of 3, the third trade uses it up.
bool ExchangeConfig::IsUsedUp() const { return ExchangeData.limitCount >= config->LimitCount; }

// Both places are read unchecked. ReadData drops rows whose price has fewer than two numbers, and
// an ExchangeConfig built elsewhere must keep to that rule too.
bool ExchangeConfig::IsAffordable() const { return Kit::Owned(config->Cost[0]) >= config->Cost[1]; }

std::vector<ExchangeConfig> EventTrades::ReadData(int type)
{
    std::vector<ExchangeConfig> trades;
    const auto activity = TableMainActivity::Instance().GetCurData(type);
    if (!activity) {
        return trades;
    }
    const auto& records = PlayerEvents::Instance().ExchangeBoxList;
    for (const auto* row : TableEvent19Exchange::Instance().GetListByTypeIdAndGroup(type, *activity)) {
        if (row->Cost.size() < 2) {
            Log::Error("TableEvent19Exchange 价格结构不对");
            continue;
        }
        // IsRed starts at 1, so a trade without a record already counts for the red dot in
        // AnyReminds; only a stored record can turn that off.
        const PlayerEvents::LimitDataWithRed fresh {
            .Id = static_cast<int>(row->Id), .TypeId = row->TypeId, .IsRed = 1
        };
        const auto own = std::ranges::find_if(
            records, [&](const auto& record) { return record->Id == fresh.Id && record->TypeId == fresh.TypeId; });
        trades.push_back({ row, own == records.end() ? fresh : **own });
    }
    return trades;
}

bool EventTrades::AnyReminds(int type)
{
    // The reminder must be on, a trade must be left and the price must be at hand. The first two
    // come from the record alone, so the player's holdings are looked up last.
    return Witness::Any(ReadData(type),
        [](const auto& trade) { return trade.ExchangeData.IsRed > 0 && !trade.IsUsedUp() && trade.IsAffordable(); });
}

std::string ExchangeConfig::WitnessName() const { return Witness::NameOf(*config); }
