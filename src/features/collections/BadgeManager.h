#pragma once

#include "base/Dict.h"
#include "core/player/AttributeDic.h"
#include "core/player/UnitData.h"

#include <vector>

class Badge;

/// The badges that animals wear.
class BadgeManager {
public:
    static void Clear() { Badges.Clear(); }
    static bool IsOpened();
    static bool MainRoomNotice(); // for the formation's animals, else those of the city war
    static AttributeDic GetBadgeAttrDic(const std::vector<Ptr<NewActorData>>& animals);
    static void TreasureUpdated();

    static inline Dict<int, Ptr<Badge>> Badges;
    static inline Dict<int, std::vector<int>> WornBadges; // by animal
};
