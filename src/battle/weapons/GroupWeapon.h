#pragma once

#include "battle/field/ATKAndDamage.h"

#include <optional>

/// Weapons that count as one: of a group, only the first one that reaches a target hurts it.
class GroupWeapon {
public:
    void RegisterGroup(Node& weapon, int group) { groupDic[group].list.push_back(weapon); }
    void UnregisterGroup(int group) { groupDic.Remove(group); }
    /// Asking counts as an attack.
    bool CanAttack(const Node& weapon, ATKAndDamage& target);
    /// From `min` to `max` - 1. In versus battles both sides draw the same in the same turn.
    int RandomRange(int min, int max);

private:
    struct GroupInfo {
        std::vector<Ref<Node>> list;
        std::vector<Ref<ATKAndDamage>> attacked;
    };

    Dict<int, GroupInfo> groupDic;
    int lastTurn = -1; // of `_rand`
    std::optional<SeededRandom> _rand;
};
