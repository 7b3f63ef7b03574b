#pragma once

#include "ui/kit/View.h"

namespace Skirmish {

/// The player's animals at their skirmish with those of the hang-up stage, far behind the road.
void ResetAnimation(View field);

}
