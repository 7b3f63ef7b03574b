#pragma once

#include "core/player/PlayerStages.h"

#include <vector>

/// Shows the player what came in: `UI_Get`. Nothing before the panel stack has started.
struct RewardPopUp {
    using Rewards = std::vector<PlayerStages::RewardData>;

    static Maybe<RewardPopUp> Instance();

    /// With `isAdd` the list joins what is still to be shown; without it only that is shown.
    virtual void ShowReward(const Rewards& getList, bool isAdd = true) = 0;
    virtual bool Shows() const = 0; // until it begins to close
    /// Closes it, with all that is still to be shown.
    virtual void Discard() = 0;
};

/// Shows the rewards of a fund: `UI_FundGet`.
struct FundPopUp {
    using Rewards = RewardPopUp::Rewards;

    static Maybe<FundPopUp> Instance();

    virtual void ShowReward(int type, const Rewards& getList, const Rewards& extraList) = 0;
    virtual void Discard() = 0;
};
