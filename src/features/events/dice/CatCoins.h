#pragma once

#include "core/player/EventRecords.h"
#include "core/player/PlayerEvents.h"

class DataEvent17_ForestStore;

/// The three coins of the dice board, and what the player has bought for them.
namespace CatCoins {

enum Type { kGold = 97, kSilver = 98, kCopper = 99 }; // item types

struct Price {
    int item = 0, type = 0, count = 0;
    int owned = 0; // 0 for what isn't a cat coin
};
Price PriceOf(const DataEvent17_ForestStore& row);

/// Nothing while he has neither bought nor chosen there.
Maybe<const PlayerEvents::LimitData> RecordOf(const DataEvent17_ForestStore& row, int eventType);

}
