#pragma once

#include "base/Maybe.h"

class DataEvent12;

/// Rewards for the size of the player's collection: four chains of tasks, a box for all four counts together, and big
/// rewards for the number of tasks claimed.
namespace HeroGathering {

/// What a small claim sends. The table's `Type` of a chain is one more.
enum Kind { kFriends, kHeroFriends, kBoards, kHeroBoards, kAllCount };
inline constexpr Kind kChains[] = { kFriends, kHeroFriends, kBoards, kHeroBoards };

struct Goal {
    int count = 0, target = 0;
    bool ended = true; // nothing is left to claim

    bool Waits() const { return !ended && count >= target; }
};

/// The first task of a `Type` beyond the one claimed last, else the table's last one.
Maybe<const DataEvent12> GetEvent12Data(int type, int currentID);
int GetFinishCount(int type, int currentID);
Maybe<const DataEvent12> TaskOf(Kind chain);
Goal GoalOf(Kind kind);

struct BigReward {
    Goal goal;
    int itemId = 0, itemCount = 0;
};
BigReward NextBigReward();

/// The event runs and something can be claimed.
bool RandBoxGiftNotice();

}
