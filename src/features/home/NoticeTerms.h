#pragma once

#include "tables/events/CalendarTables.h"
#include "util/Time.h"

#include <algorithm>

/// The words in which the rules of red dots and shortcuts are written.
namespace NoticeTerms {

inline bool Runs(int eventType) { return bool(TableMainActivity::Instance().GetCurData(eventType)); }
inline bool Holds(const std::vector<int>& ids, int64_t id) { return std::ranges::find(ids, id) != ids.end(); }
/// 0 beyond the list's end.
inline int Entry(const std::vector<int>& list, size_t index) { return index < list.size() ? list[index] : 0; }

}
