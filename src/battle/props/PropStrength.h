#pragma once

#include "battle/props/PropType.h"

/// What a field prop does at a level. The level may have come from the other side: beyond the table it does nothing.
struct PropStrength {
    PropStrength(PropType prop, int level);

    float value = 0;
    float extra = 0;
};
