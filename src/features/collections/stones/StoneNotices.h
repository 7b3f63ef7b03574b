#pragma once

/// What there is to do with the magic stones.
namespace Util {

// --- remembered in `DataCache`

bool IsCanMakeStone();
bool IsCanLevelStone();
bool IsCanStarProp();

/// He has stones, and none lies on the map.
bool HasUnusedStones();
/// A better one than on the map.
bool CheckBetterMagicStone();

}
