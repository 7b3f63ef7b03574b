#pragma once

#include "core/Manager.h"
#include "net/services/Listeners.h"

struct IOnHairChange {
    virtual ~IOnHairChange() = default;
    virtual void OnHairChange(int playerDatasHair) = 0;
};

/// Those who want to hear of the player's hair, the money of the pets' shop.
class PlayerDataProxy : public Singleton<PlayerDataProxy> {
public:
    template <class T> static bool AddListener(T& listener) { return Instance().mOnHairChanges.Add(listener); }
    static bool RemoveListener(const IOnHairChange& listener) { return Instance().mOnHairChanges.Remove(listener); }
    static void UpdateHair(int hair) { Instance().mOnHairChanges.Tell(&IOnHairChange::OnHairChange, hair); }

private:
    Listeners<IOnHairChange> mOnHairChanges;
};
