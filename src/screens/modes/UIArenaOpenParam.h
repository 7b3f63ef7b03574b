#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

struct UIArenaOpenParam : UIPanelOpenParamter {
    int dataType = 0; // which tournament
};
