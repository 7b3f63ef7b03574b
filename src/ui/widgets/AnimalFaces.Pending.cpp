/*
 * Gives PigEat and a Talk with an integer argument bodies that only run PENDING.
 */
#include "ui/widgets/AnimalFaces.h"

#include "core/Pending.h"

void AnimalFaces::PigEat(bool, bool) { PENDING(); }
void AnimalFaces::Talk(const std::string&, int) { PENDING(); }
