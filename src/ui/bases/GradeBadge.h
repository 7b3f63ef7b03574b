#pragma once

#include "ui/framework/EUIResID.h"
#include "ui/kit/View.h"

/// The <GradeBadge> of a mode's screen: what the player's grade adds in that mode. It shows only when that is
/// something, and a tap tells how much. `screen` is the screen's root; the last step of its opening.
void RefreshGradeIcon(View screen, EUIResID mode);
/// The same for a badge whose screen works out the words itself. A tap on them puts them away.
void ShowGradeBadge(View badge, bool shown, std::string_view words);
