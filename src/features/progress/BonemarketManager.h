#pragma once

#include "core/Manager.h"

/// The market in which bones are bought and sold.
class BonemarketManager : public SystemBasis<BonemarketManager> {
public:
    bool IsFirstLoginToday();
    bool IsCanBuildMarket();

    int boneOwnLimitLevel = 0;
};
