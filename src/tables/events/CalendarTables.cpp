/*
 * Works out which calendar entry of an event type is open, from when and until when. Find() is the
 * centre: it builds a plan per type, with the start and end of each entry meant for this server
 * block, and keeps it until the server's opening, the player's registration or the block changes.
 * Refresh() then notes which entries are open and for what stretch of time that holds, so that
 * repeated questions cost little. Whether the player may take part is checked anew at each
 * question, because it can change at any moment.
 */
#include "tables/events/CalendarTables.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/StageRecords.h"
#include "features/guild/GVGManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/TrialTowerManager.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/ClientConfigTables.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"

TableMainActivity& TableMainActivity::Instance() { return Singleton<TableMainActivity>::Instance(); }

TableActivityTimePlan& TableActivityTimePlan::Instance() { return Singleton<TableActivityTimePlan>::Instance(); }

TableActiviyParams& TableActiviyParams::Instance() { return Singleton<TableActiviyParams>::Instance(); }

TableNotification& TableNotification::Instance() { return Singleton<TableNotification>::Instance(); }

namespace {

constexpr int kDayStart = 5; // the hour at which the game's day begins

enum TimeType { FixedDate = 1, ServerOpening = 2 }; // all others count from the player's registration

// Decides two things for a type: whether an event without fixed dates ends at midnight, and
// whether its results are shown for a time of their own.
bool IsPowerRanking(int type)
{
    const auto& types = TableMainActivity::EventType0024List;
    return std::find(types.begin(), types.end(), type) != types.end();
}

/// The minimum when the row names no date.
DateTime StartOf(const DataMainActivity& row)
{
    const Ints& when = row.EventStartTime;
    if (row.EventTimeType == FixedDate) {
        // Year, month and day, with the hour as an optional fourth number.
        return when.size() < 3 ? DateTime() : DateTime(when[0], when[1], when[2], when.size() == 4 ? when[3] : 0);
    }
    if (when.empty()) {
        return {};
    }
    // Registration is moved back by the five hours before the date is taken, so someone who
    // registers at 03:00 on the 10th still belongs to the 9th. The server's opening counts by its
    // plain date.
    const DateTime firstDay = row.EventTimeType == ServerOpening
        ? GameDefines::serverOpenTime.Date()
        : DateTime(PlayerProfile::Instance().RegisteTimeData).AddHours(-kDayStart).Date();
    // Days count from 1. With a first day of the 9th, an entry for day 3 starts on the 11th at
    // 05:00.
    return firstDay.AddDays(when[0] - 1).AddHours(kDayStart);
}

/// Whether the player may take part.
bool IsUnlocked(const DataMainActivity& row)
{
    constexpr int kForPayers = 26;
    constexpr int kForHighGrades = 7;
    constexpr int kLastLowGrade = 6;
    if (PlayerLevel::Instance().Level < row.unlockLevel) {
        return false;
    }
    if (row.eventParam == kForPayers) {
        return PlayerPurchases::Instance().TotalPurchaseRMB > 0;
    }
    // Comes before the test for high grades, so a fund tied to stage 7 is checked as a stage and
    // not as a grade.
    if (row.TypeId == EEventType::GrowFund) {
        return Util::HasPassedStage(row.eventParam);
    }
    if (row.eventParam == kForHighGrades) {
        return PlayerScores::Instance().Group() > kLastLowGrade;
    }
    if (row.TypeId == EEventType::TowerFund) {
        return TrialTowerManager::Instance().currentPass >= row.eventParam;
    }
    if (row.TypeId == EEventType::GVG) {
        // Asks for the first match only when the player has a guild.
        return MyGuild::Exists() && Util::GetCurrentDateTime() >= GVGManager::Instance().GetFirstMatchTime();
    }
    return true;
}

int SecondsUntil(DateTime end) { return ToInt((end - Util::GetCurrentDateTime()).TotalSeconds()); }

}

void TableMainActivity::OnInitialized()
{
    // The plans point to rows of the table and are made from these groups, so they have to go
    // whenever the groups are built again.
    _typeDic = GroupBy(&DataMainActivity::TypeId);
    _plans = {};
}

bool TableMainActivity::CheckSkipByBlockId(const Ints& bolckParam)
{
    const auto names
        = [&](int block) { return std::find(bolckParam.begin(), bolckParam.end(), block) != bolckParam.end(); };
    if (bolckParam.empty()) {
        return false;
    }
    // The sign of the first number decides for the whole list. With -3, -5 only blocks 3 and 5 are
    // skipped; with 3, 5 all but those two are. An empty list skips nobody.
    const bool namesExceptions = bolckParam[0] <= 0; // as negative numbers
    return namesExceptions ? names(-GameDefines::BlockId) : !names(GameDefines::BlockId);
}

TableMainActivity::Entry TableMainActivity::MakeEntry(const DataMainActivity& row, double delay)
{
    const DateTime start = StartOf(row);
    if (start == DateTime::Min()) {
        // Start and end are equal, so no time lies between them and the entry never opens.
        return { &row, start, start };
    }
    // For a start on the 10th at 05:00 and 3 days, the end is the 13th at 05:00, but the 13th at
    // 00:00 for a ranking by power without fixed dates. The delay is added after that.
    const bool endsAtMidnight = IsPowerRanking(row.TypeId) && row.EventTimeType != FixedDate;
    return { &row, start, (endsAtMidnight ? start.Date() : start).AddDays(row.continueDays).AddSeconds(delay) };
}

TableMainActivity::Plan TableMainActivity::MakePlan(Span span, int type) const
{
    Plan plan;
    // Only the ranked span is lengthened; a running event ends on time.
    const double delay = span == Ranked ? GetPowerRankDelayTime(type) : 0;
    for (const DataMainActivity* row : GetEventDataListByType(type)) {
        if (!CheckSkipByBlockId(row->bolckParam)) {
            plan.entries.push_back(MakeEntry(*row, delay));
        }
    }
    return plan;
}

void TableMainActivity::Refresh(Plan& plan, DateTime time)
{
    plan.open.clear();
    plan.from = DateTime::Min();
    plan.until = DateTime::Max();
    for (const Entry& entry : plan.entries) {
        if (entry.start <= time && time < entry.end) {
            plan.open.push_back(entry);
        }
        // Narrows the stretch around `time` in which no entry begins or ends. With entries from 1
        // to 5 and from 3 to 8, time 4 finds both open, from 3 until 5. Without entries the
        // stretch has no bounds and isn't worked out again.
        for (const DateTime change : { entry.start, entry.end }) {
            if (change <= time) {
                plan.from = std::max(plan.from, change);
            } else {
                plan.until = std::min(plan.until, change);
            }
        }
    }
}

TableMainActivity::Event TableMainActivity::Find(Span span, int type, DateTime time) const
{
    if (GameDefines::APPLE_AUDIT) {
        // Nothing runs while this flag is set. The end is a date far ahead here, not the minimum.
        return { nullptr, {}, DateTime(2111, 10, 12) };
    }
    const Basis basis { GameDefines::serverOpenTime, PlayerProfile::Instance().RegisteTimeData, GameDefines::BlockId };
    // The start times in the plans were derived from these values, so a change to one of them
    // makes all plans useless.
    if (basis != _basis) {
        _basis = basis;
        _plans = {};
    }
    if (!_plans[span].Contains(type)) {
        _plans[span].Set(type, MakePlan(span, type));
    }
    Plan& plan = _plans[span][type];
    // A new plan has the minimum as `until` and is therefore refreshed at its first use. The check
    // against `from` serves callers who ask about an earlier time than the last one did.
    if (time < plan.from || time >= plan.until) {
        Refresh(plan, time);
    }
    // Entries keep their file order, so when several are open the first one unlocked for the
    // player wins.
    for (const Entry& entry : plan.open) {
        if (IsUnlocked(*entry.row)) {
            return { entry.row, entry.start, entry.end };
        }
    }
    // Open but locked entries end up here too. The start is that of the last entry in file order,
    // whether it is past or still to come.
    return { nullptr, plan.entries.empty() ? DateTime() : plan.entries.back().start, {} };
}

TableMainActivity::Event TableMainActivity::GetCurEvent(int type, DateTime time) const
{
    return Find(Running, type, time);
}
TableMainActivity::Event TableMainActivity::GetCurEvent(int type) const
{
    return Find(Running, type, Util::GetCurrentDateTime());
}

int TableMainActivity::GetRestTime_Sec(int type) const
{
    const Event event = GetCurEvent(type);
    return event.data ? SecondsUntil(event.end) : -1;
}

Maybe<const DataMainActivity> TableMainActivity::GetCurRankData(int type) const
{
    return Find(Ranked, type, Util::GetCurrentDateTime()).data;
}

int TableMainActivity::GetRankRestTime_Sec(int type) const
{
    const Event event = Find(Ranked, type, Util::GetCurrentDateTime());
    return event.data ? SecondsUntil(event.end) : -1;
}

double TableMainActivity::GetPowerRankDelayTime(int type)
{
    constexpr uint32_t kHours = 30169;
    const auto hours = IsPowerRanking(type) ? TableClientConfig::Instance()[kHours] : nullptr;
    // The table's value is in hours: 2 gives 7200 seconds. Other types, and a missing row, use the
    // general delay.
    return hours ? NumberOr(hours->value) * 3600.0 : GameDefines::RankDelayShowSeconds;
}

DateTime TableMainActivity::GetEventStartTime(const DataMainActivity& data) const
{
    const bool never = GameDefines::APPLE_AUDIT || CheckSkipByBlockId(data.bolckParam);
    // Tests the block first, since StartOf() knows nothing of it and would give a date for an
    // entry that this server skips.
    return never ? DateTime() : StartOf(data);
}

int TableMainActivity::GetRestTime_Sec(const DataMainActivity& checkData) const
{
    const DateTime now = Util::GetCurrentDateTime();
    // Judges this one row without the plans, so it answers even when another entry of the same
    // type comes first. The delay of 0 leaves out the time in which results are shown.
    const Entry entry = MakeEntry(checkData, 0);
    const bool runs = !GameDefines::APPLE_AUDIT && !CheckSkipByBlockId(checkData.bolckParam) && entry.start <= now
        && now < entry.end && IsUnlocked(checkData);
    return runs ? SecondsUntil(entry.end) : -1;
}

// Copies the fields, lists included, so the record doesn't depend on the row afterwards. starTime
// keeps the table's raw numbers; it isn't a worked-out date.
DataEventActive::DataEventActive(const DataMainActivity& data)
    : id(data.Id)
    , openType(data.EventTimeType)
    , starTime(data.EventStartTime)
    , eventType(data.TypeId)
    , eventParam(data.eventParam)
    , continueDays(data.continueDays)
    , unlockLevel(data.unlockLevel)
    , bolckParam(data.bolckParam)
    , Group(data.Group)
{
}

std::optional<DataEventActive> TableEventActive::GetCurData(int type) const
{
    return GetCurData(type, Util::GetCurrentDateTime());
}

std::optional<DataEventActive> TableEventActive::GetCurData(int type, DateTime time) const
{
    const auto data = TableMainActivity::Instance().GetCurData(type, time);
    // Copies only when an entry runs; the constructor needs a row to read from.
    return data ? std::optional<DataEventActive>(*data) : std::nullopt;
}
