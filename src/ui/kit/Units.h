#pragma once

#include "ui/kit/View.h"

struct FormationData;
struct NewUnitData;

namespace Kit {

struct Unit {
    int typeId = 0;
    bool isAnimal = true; // else a board
    int level = 0; // 0: not shown
    int star = 0;
};
Unit UnitOf(const NewUnitData& unit);
/// A <UnitCell>; an unknown unit hides it.
void ShowUnit(View cell, const Unit& unit);

/// A <Formation>: the tree of its shape, with who hangs there and their levels.
void ShowFormation(View trees, const FormationData& formation);

}
