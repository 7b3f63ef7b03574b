#pragma once

#include "battle/props/PropType.h"

#include <span>

class Weapon;
class TakenProps;

/// What the battle knows of a kind of field prop. Every kind that has anything of its own stands in one table.
struct PropKind {
    /// Living ones, as the computer sees them.
    struct Animals {
        int own = 0;
        int others = 0;
    };

    PropType type = PropType::Null;
    /// The share of its skill with which the computer goes for it.
    float (*appeal)(Animals) = [](Animals) { return 1.f; };
    /// For a prop that works at the turn's end: holds its level until then, otherwise -1.
    int TakenProps::* level = nullptr;
    /// The same for one without levels.
    bool TakenProps::* taken = nullptr;
    /// It heals by the strength of the animal that took it, and nobody laughs in this turn.
    bool heals = false;
    /// What else happens at once.
    void (*whenTaken)(Weapon& weapon, int level) = nullptr;

    /// A weapon has taken it.
    void Apply(Weapon& weapon, int propLevel) const;

    static std::span<const PropKind> All();
    static PropKind Of(PropType type);
};
