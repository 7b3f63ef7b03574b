#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

// What the panel stack itself looks at when a screen is opened.

struct OpenUIShopNewParam : UIPanelOpenParamter {
    int tag = 0;
    bool isOpenHeroCallBuy = false;
};

struct OpenParamEventPanel : UIPanelOpenParamter {
    int target_frame = 0;
    int subParam = 0;
};
