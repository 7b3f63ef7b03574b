#pragma once

#include "base/Dict.h"
#include "core/PlayerManager.h"
#include "features/shops/UserBuffAdapter.h"
#include "ui/kit/View.h"

/// The player's lasting buffs: tells him what he has gained, and drives two buttons of the home screen.
class UserBuffManager : public PlayerManager<UserBuffManager> {
public:
    using Buffs = Dict<int, Ptr<UserBuffAdapter>>; // by type

    static int GetFireSeedTicketID() { return UserBuffSeedTicketAdapter::kItem; }
    static int GetRankProtectionID() { return UserBuffRankProtectionAdapter::kItem; }
    static int GetRankPowerID() { return UserBuffRankPowerAdapter::kItem; }

    /// Binds the buttons of the home screen and asks for the list, which then is taken silently.
    void Initialize(View main);
    void UpdateBuff(Buffs buffs);
    void UpdateUserBuffBtn() const;

    Buffs UserBuffAdapters;
    bool Initialized = false;

private:
    static void CheckDifference(const Buffs& before, const Buffs& after);

    View UserBuffBtn, UserBuffSeedBtn;
};
