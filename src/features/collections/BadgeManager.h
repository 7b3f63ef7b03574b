#pragma once

#include "base/Dict.h"
#include "core/player/AttributeDic.h"
#include "core/player/UnitData.h"

#include <vector>

class Badge;
struct FormationData;

/// The badges that animals wear.
class BadgeManager {
public:
    static void Clear() { Badges.Clear(); }
    static bool IsOpened();
    static bool MainRoomNotice(); // for the formation's animals, else those of the city war
    static bool HasNoticeFor(const std::vector<Ptr<NewActorData>>& animals);
    /// What its badges add to the power of an animal of that formation.
    static int GetWornPower(const NewActorData& animal, const FormationData& formation);
    /// The quality of what an animal wears, by the badge's type, 1 to 4.
    static Dict<int, int> GetWornQualities(int typeId);
    static AttributeDic GetBadgeAttrDic(const std::vector<Ptr<NewActorData>>& animals);
    static void TreasureUpdated();

    static inline Dict<int, Ptr<Badge>> Badges;
    static inline Dict<int, std::vector<int>> WornBadges; // by animal
};
