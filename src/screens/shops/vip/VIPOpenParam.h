#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

struct VIPOpenParam : UIPanelOpenParamter {
    bool isOpenVipUse = false; // at the box in which medals are used
};
