#pragma once

#include "base/Callback.h"
#include "engine/object/Routine.h"

/// Out of a battle's result by `way`. A new level is told first, so that it hides no result; the guide to what it opens
/// waits at home.
Routine LeaveResult(Callback<> way);
