#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

/// The trading market.
struct UIExchangeOpenParam : UIPanelOpenParamter {
    int wishItemId = 0; // the list scrolls to it
    bool openSell = false;
    bool isVisitFriend = false; // the wishes that are marked are those of his pets
};
