#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

/// The tournament that the arena's screens show.
struct UIArenaOpenParam : UIPanelOpenParamter {
    int dataType = 0;
};
