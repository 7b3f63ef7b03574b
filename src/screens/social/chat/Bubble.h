#pragma once

#include "ui/kit/View.h"

/// Lays a speech bubble round the label in it. Its upper corner on the speaker's side is its parent's origin. `inset`
/// is room left of the text. Returns the bubble's size.
Vec2 FitBubble(View bubble, View label, bool onRight, Vec2 inset = {});
