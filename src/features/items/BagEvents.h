#pragma once

#include "core/EventParam.h"
#include "core/player/GoodData.h"

/// The bag is to open gem compounding.
struct EventGemMakeOpenParam : EventParam {
    Ptr<GoodData> good;
    int openType = 0; // 1: the gem sits in the piece whose uid it has
};

/// The bag is to offer a soul item to the units that take it.
struct EventSoulUseOpenParam : EventParam {
    Ptr<GoodData> good;
};
