#pragma once

#include "ui/kit/View.h"

namespace Kit {

/// Shows `hint` while a finger rests on the button, and after a mere tap long enough to be read.
void Hint(View button, View hint);

}
