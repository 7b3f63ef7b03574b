#pragma once

class ScrollView;

namespace Kit {

/// Lets a list that runs across the screen reach both edges of the display.
void SpanDisplay(ScrollView& list);

}
