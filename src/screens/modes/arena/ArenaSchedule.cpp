/*
 * Tells from the clock where the tournament's week stands. ShowArenaSchedule draws the rows of
 * kScheduleRows with their date, hours and state, and ArenaStageTip picks the id of a text for the
 * current stage. Both compare the time with the bounds from StartOf and EndOf by way of Reached,
 * but only the schedule can be moved back to the week before.
 */
#include "screens/modes/arena/ArenaViews.h"
#include "screens/modes/arena/UI_ArenaDetail.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"

using namespace ArenaViews;

namespace {

// A row lasts from the start of `first` to the end of `last`, so one row can cover several steps,
// such as Group_1 to Group_3.
struct ScheduleRow {
    const char* node;
    ArenaStepType first, last;
};
// Keep these in order of time, since IsNext reads the end of the row before.
constexpr ScheduleRow kScheduleRows[] = {
    { "FR_Audition/FR_Ready", ArenaStepType::Join, ArenaStepType::Join },
    { "FR_Audition/FR_Rank", ArenaStepType::Audition, ArenaStepType::Audition },
    { "FR_Group/FR_Ready", ArenaStepType::GroupMake, ArenaStepType::GroupMake },
    { "FR_Group/FR_Rank", ArenaStepType::Group_1, ArenaStepType::Group_3 },
    { "FR_16Rank", ArenaStepType::Battle_16, ArenaStepType::Battle_16 },
    { "FR_8Rank", ArenaStepType::Battle_8, ArenaStepType::Battle_8 },
    { "FR_4Rank", ArenaStepType::Battle_4, ArenaStepType::Battle_4 },
    { "FR_2Rank", ArenaStepType::Battle_2, ArenaStepType::Battle_1 },
};

// With midnightIs24 an end at midnight reads 24:00 instead of 0:00. Only the minutes are padded,
// as in 9:05.
std::string ClockText(DateTime time, bool midnightIs24 = false)
{
    return Format("{0}:{1:00}", time.Hour() == 0 && midnightIs24 ? 24 : time.Hour(), time.Minute());
}

/// It is the next one to begin.
bool IsNext(size_t row, int daysBack)
{
    if (Reached(StartOf(kScheduleRows[row].first).AddDays(-daysBack)) && row > 0) {
        return false;
    }
    if (row > 0) {
        // The row's own start hasn't been reached at this point, so it is next as soon as the row
        // before it has ended.
        return Reached(EndOf(kScheduleRows[row - 1].last).AddDays(-daysBack));
    }
    // The first row has none before it, so the weekday decides: on Saturday it is next once
    // Battle_1 has begun, on Monday until Join starts, and on other days not at all.
    const DayOfWeek today = Util::GetCurrentDateTime().DayOfWeek();
    return today == DayOfWeek::Saturday
        ? Reached(StartOf(ArenaStepType::Battle_1))
        : today == DayOfWeek::Monday && !Reached(StartOf(ArenaStepType::Join).AddDays(-daysBack));
}

}

int ArenaStageTip(int flag)
{
    using enum ArenaStepType;
    constexpr int kFirstTip = 3317210, kNotHeld = 3317230, kAll = 99;
    const auto day = ArenaBattleManager::Day;
    // Each tip begins where the one before it ends; beside it, the flag from which its stage isn't held.
    const std::pair<DateTime, int> tips[] = { { StartOf(Join), kAll }, { EndOf(Join), kAll }, { day(1), kAll },
        { StartOf(Audition), kAll }, { EndOf(Audition), kAll }, { StartOf(GroupMake), kAll },
        { EndOf(GroupMake), kAll }, { StartOf(Group_1), 1 }, { EndOf(Group_3), kAll }, { day(3), kAll },
        { StartOf(Battle_16), 2 }, { EndOf(Battle_16), kAll }, { day(4), kAll }, { StartOf(Battle_8), 3 },
        { EndOf(Battle_8), kAll }, { day(5), kAll }, { StartOf(Battle_4), 4 }, { EndOf(Battle_4), kAll },
        { day(6), kAll }, { StartOf(Battle_2), kAll }, { EndOf(Battle_1), kAll } };
    // The last entry only closes the span before it, so the loop stops one short and the highest
    // tip is 3317229, just below kNotHeld. During Battle_8, i is 13 and the tip is 3317223, or
    // kNotHeld if flag is 3 or more.
    for (int i = 0; i + 1 < std::ssize(tips); ++i) {
        if (Reached(tips[i].first) && !Reached(tips[i + 1].first)) {
            return flag >= tips[i].second ? kNotHeld : kFirstTip + i;
        }
    }
    // This is reached before the first bound and after the last one.
    return flag >= kAll ? kNotHeld : 0;
}

void ShowArenaSchedule(View frame, bool isCurrent)
{
    const int daysBack = isCurrent ? 0 : 7;
    for (size_t index = 0; index < std::size(kScheduleRows); ++index) {
        const ScheduleRow& stage = kScheduleRows[index];
        const DateTime start = StartOf(stage.first).AddDays(-daysBack), end = EndOf(stage.last).AddDays(-daysBack);
        const bool next = IsNext(index, daysBack);
        const View row = frame[stage.node];
        row["LB_Date"].Text(Kit::Words("{0}月{1}日", start.Month(), start.Day()));
        row["LB_Time"].Text(Format("{0}-{1}", ClockText(start), ClockText(end, index == 0)));
        row["SP_State"].Show(Reached(start) && !Reached(end));
        // next is tested first because on Saturday the first row can be both next and already
        // over.
        row["LB_Over"].Show(next || Reached(end)).Text(Kit::Words(next ? "即将开始" : "已结束"));
    }
}
