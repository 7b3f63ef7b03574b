#pragma once

#include <utility>

struct Treasure;

/// Of the player's own treasures and their skills, by their types.
struct TreasureRules {
    static constexpr int kRefiningStone = 76001, kStarStone = 77001, kFullProgress = 10000;

    /// Of level 0 when he has none.
    static Treasure Held(int typeId);
    static int GetTreasurePower(int typeId);
    static int GetTreasureSystemPower();
    static bool CanActiveWeapon(int weaponID);
    static bool CanLeveUpWeapon(int weaponID);
    static bool CanUpStarProgress(int weaponID, int count);
    static bool CanUpStar(int weaponID);
    static bool CanActiveSkill(int SkillID);
    static bool CanUpLevelSkill(int SkillID);
    /// The item and the amount that one try at the next star takes.
    static std::pair<int, int> TemperingCost(const Treasure& treasure);
    static bool HasNews(int weaponID);
    /// Any treasure or skill can be activated or grow.
    static bool bNotice();
};
