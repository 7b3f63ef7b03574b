#pragma once

#include "ui/kit/View.h"

namespace Kit {

/// Shows `hint` while a finger rests on the button.
void Hint(View button, View hint);

}
