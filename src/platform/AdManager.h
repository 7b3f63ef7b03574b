#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

/// Adverts that are watched for a reward. No network of adverts is connected: none is ever ready, so screens offer
/// none.
class AdManager : public SystemBasis<AdManager> {
public:
    bool IsReady(int /* locationID */) const { return false; }
    void PlayAds(int /* locationID */, const Callback<>& /* watched */) { }
    bool IsChestAdReady() const { return IsReady(kChestLocation); }
    void PlayChestAd(const Callback<>& watched) { PlayAds(kChestLocation, watched); }

    static inline bool OPAN_ADS = false;
    static inline std::string AdID; // the slot at the adverts' service

private:
    static constexpr int kChestLocation = 2;
};
