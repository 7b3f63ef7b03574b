#pragma once

#include "ui/kit/View.h"

class ScrollView;

/// What the layouts of the hall, the stage map and the result have in common.
namespace StageWidgets {

/// Lets a list that runs across the screen reach both edges of the display.
void SpanDisplay(ScrollView& list);
/// Of its children only the one at that place shows; none for -1.
void ShowOnly(View parent, int place);

}
