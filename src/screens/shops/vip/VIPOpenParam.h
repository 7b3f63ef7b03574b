#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

struct VIPOpenParam : UIPanelOpenParamter {
    bool isOpenVipUse = false; // at the box in which medals are used
    int medal = 0; // the one to use there; 0: the smallest that he has
    int count = 0; // how many of it are chosen at first; 0: all
};
