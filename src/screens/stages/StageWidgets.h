#pragma once

#include "engine/object/Node.h"

class ScrollView;

/// What the layouts of the hall, the stage map and the result have in common.
namespace StageWidgets {

/// Lets a list that runs across the screen reach both edges of the display.
void SpanDisplay(ScrollView& list);

}
