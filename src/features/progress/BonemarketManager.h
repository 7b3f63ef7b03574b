#pragma once

#include "core/Manager.h"

/// The market in which bones are bought and sold.
class BonemarketManager : public SystemBasis<BonemarketManager> {
public:
    float boneMaxTotal(); // 0: not known
    bool BoneMarketNotice();

    int boneOwnLimitLevel = 0;
};
