#pragma once

#include "base/Callback.h"

/// Covers everything with black and uncovers it again. `atFullBlack` runs at the darkest moment.
void PlayBlackTransition(float seconds, Callback<> atFullBlack = nullptr);
