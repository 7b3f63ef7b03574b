#pragma once

#include "tables/events/CalendarTables.h"

/// Short questions to the activity calendar; events are numbers of `EEventType`.
namespace Calendar {

inline bool Runs(int event) { return TableMainActivity::Instance().GetCurData(event) != nullptr; }
/// It runs, or its ranking is still shown.
inline bool IsShown(int event) { return TableMainActivity::Instance().GetCurRankData(event) != nullptr; }
inline int SecondsLeft(int event) { return TableMainActivity::Instance().GetRestTime_Sec(event); }

}
