#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

/// Adverts that are watched for a reward.
class AdManager : public SystemBasis<AdManager> {
public:
    bool IsReady(int place);
    bool IsChestAdReady();
    void PlayChestAd(Callback<> watched);

    static inline bool OPAN_ADS = false;
    static inline std::string AdID; // the slot at the adverts' service
};
