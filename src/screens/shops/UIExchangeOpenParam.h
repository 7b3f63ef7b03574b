#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

/// The trading market.
struct UIExchangeOpenParam : UIPanelOpenParamter {
    bool openSell = false;
};
