#pragma once

#include "base/Callback.h"
#include "engine/object/Routine.h"

/// Out of a battle's result by `way`. A new level is told first, so that it hides no result. It may lead home itself,
/// where a guide waits.
Routine LeaveResult(Callback<> way);
