#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"

#include <string>

class DataUnitChest;

/// One of the player's places for a chest. Of those that were started, the one that ends first is being unlocked.
struct ChestSlot {
    enum class State { Empty, Waiting, Opening, Opened };
    enum Request : int { kStart = 1, kFinish = 3, kClaim = 4 };
    enum Means : int { kDiamonds = 0, kItem = 1, kAdvert = 2 };

    static bool IsOpening(); // any of them
    static bool IsHaveBox();

    State GetState() const;
    bool IsStarted() const;
    /// The month card unlocks it once the present one is done.
    bool IsNextInLine() const;
    DateTime Finish() const;
    int GetSkipFee() const; // diamonds

    /// The id of the row that it is shown as.
    int ShownId() const;
    Maybe<const DataUnitChest> Row() const;
    /// How long it takes from its start, in one of two language texts.
    std::string Duration(int hourText, int minuteText) const;

    int index = 0;
};
