#pragma once

#include "ui/kit/View.h"

/// What the layouts of the stage map and the result have in common.
namespace StageWidgets {

/// Of its children only the one at that place shows; none for -1.
void ShowOnly(View parent, int place);

}
