#pragma once

#include "core/player/GoodData.h"

struct NewUnitData;

/// What equipment is worth to the team: the power that one reads beside a piece is what the team gains by it.
namespace EquipPower {

/// How much more power the team has when the unit wears these pieces than with those. Of one that hangs there it is
/// what the team's power, which is rounded as a whole, changes by.
int Gain(const NewUnitData& unit, bool isAnimal, const GoodList& pieces, const GoodList& others);
/// The same for a piece in its place, which would be empty without it. It takes over the strength of what is worn.
int GainFrom(const NewUnitData& unit, bool isAnimal, const Ptr<GoodData>& piece);

}
