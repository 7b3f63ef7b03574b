#pragma once

#include "battle/PropType.h"

/// What the prop table says for a level. Levels and strengths of buffs also come from the other side and from replays:
/// one that the table lacks counts as the nearest.
float PropValue(PropType type, int level);
float PropExtraValue(PropType type, int level);
