#pragma once

#include "ui/kit/View.h"

/// Advice in the result of a fight: what makes the team stronger, with a way there.
namespace WaysToGrow {

/// Fills `frame`, which has a <WaysToGrow>, and marks the best of them. It hides after a victory and in a player's
/// first battles.
void Show(View frame, bool win);

}
