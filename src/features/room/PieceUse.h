#pragma once

#include "base/Maybe.h"

struct NewUnitData;

/// What the player has of an animal or a board, as a hero or not yet.
Maybe<const NewUnitData> OwnedInEitherForm(int unit, bool isAnimal);

/// How many pieces of an animal or a board the player needs for what they do next: make it, make it a hero or add a
/// star. 0 when nothing is left.
int PiecesForNextStep(int unit, bool isAnimal);
