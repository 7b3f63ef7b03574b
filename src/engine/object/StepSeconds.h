#pragma once

#include "engine/object/Routine.h"

/// Like `Seconds`, but in whole physics steps, and right after one: what starts alike goes on alike, however long the
/// frames are.
inline Wait StepSeconds(float seconds) { return { .kind = Wait::Kind::FixedStep, .seconds = seconds }; }
