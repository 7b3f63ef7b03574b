#pragma once

#include "ui/kit/View.h"

/// Advice in the result of a fight: what makes the team stronger, with a way there. They fill `frame`, which has a
/// <WaysToGrow>, and mark what is best now. It hides after a victory and in a player's first battles.
namespace WaysToGrow {

void AfterStage(View frame, bool win);
void AfterDuel(View frame, bool win);

}
