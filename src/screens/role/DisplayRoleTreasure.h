#pragma once

/// The hero's treasures.
class DisplayRoleTreasure {
public:
    static int GetTreasurePower(int typeId);
    static bool bNotice();
};
