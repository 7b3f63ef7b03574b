#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

/// Adverts that are watched for a reward.
class AdManager : public SystemBasis<AdManager> {
public:
    bool IsAdReady();
    bool IsChestAdReady();
    void PlayChestAd(Callback<> watched);
};
