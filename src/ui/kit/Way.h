#pragma once

#include "ui/kit/View.h"

namespace Kit {

/// A button that leads to a place. Until the player's level opens it, it is grey and names that level.
void ShowWay(View button, std::string_view words, int levelNeeded);

}
