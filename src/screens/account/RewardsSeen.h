#pragma once

#include "engine/object/Routine.h"

/// For news that a reward brings along: ends when the player has put the reward away, or when none comes.
Routine RewardsSeen();
