#pragma once

#include "battle/rigging/BattleFields.h"

class BossItem;

/// Puts together what hangs from a balloon: bosses, their bombs, and the balloons of stages.
namespace BossBuilder {

inline constexpr Vec2 kOffStage { 0, -500 };
inline constexpr Vec2 kBombSpawn { 30, 11 };

struct Plan {
    int picturedAnimal = 0; // whose template hangs there
    int animal = 0; // what it counts as
    int level = 0;
    float hp = 0;
    bool isBoss = false;
    std::string_view layer;
};

/// A copy of a template. Throws when there is none.
Node& Make(std::string_view path, Vec2 place);
/// Gives the copy of a boss's or bomb's template its parts, its animal (the child "animal") and the field's size.
/// The parts are rope, balloon, knot and animal, ready for `Init`.
ATKList Rig(BossItem& item, const Plan& plan);
/// An animal that holds on to the hinge of `holder`, `drop` below the rope.
Node& HangAnimal(int pictured, int typeID, const Node& rope, float drop, Node& holder);
/// All that can be seen or touched.
void SetSide(Node& root, std::string_view layer);

}
