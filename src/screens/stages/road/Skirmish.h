#pragma once

#include "ui/kit/View.h"

namespace Skirmish {

/// The player's animals at their skirmish with those of the hang-up stage, far behind the road.
void ResetAnimation(View field);
/// An animal's picture, and how it looks when it is hit.
void ShowAnimal(View row, std::string_view body, std::string_view hurt, int typeId);

}
