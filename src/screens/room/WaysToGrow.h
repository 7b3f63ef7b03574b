#pragma once

#include "ui/kit/View.h"

/// Advice in the result of a fight: what makes the team stronger, with a way there.
namespace WaysToGrow {

/// Fills `frame`, which has a <WaysToGrow>, with those that gain something now, and marks the best. It hides when there
/// is none, after a victory and in a player's first battles.
void Show(View frame, bool win);

}
