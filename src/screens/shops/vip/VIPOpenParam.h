#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

struct VIPOpenParam : UIPanelOpenParamter {
    bool isOpenVipUse = false; // at the box in which medals are used
    int medal = 0; // the one to use there; 0: the smallest that he has
};
