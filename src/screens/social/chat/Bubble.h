#pragma once

#include "ui/kit/View.h"

/// Lays a speech bubble round a label. Its upper corner on the speaker's side is their parent's origin. `inset` is
/// room left of the text. Returns the bubble's size.
Vec2 FitBubble(View bubble, View label, bool onRight, Vec2 inset = {});
