#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"

/// The market in which players sell things for pets.
class BourseManager : public PlayerManager<BourseManager> {
public:
    Dict<int, int> checkPriceDic; // by item
};
