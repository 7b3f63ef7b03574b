#pragma once

#include "base/Text.h"
#include "features/home/NoticeTable.h"

/// What lights the red dot of a button of the home screen or the event hub, a line for each reason: "gems to compound:
/// item 301005 (…)". Empty: it has none.
inline std::string WhyLit(std::string_view button) { return Text::Join(NoticeTable::WhyLit(button), "\n"); }
