#pragma once

#include "base/Maybe.h"

#include <string>

struct NewUnitData;

/// What the player has of an animal or a board, as a hero or not yet.
Maybe<const NewUnitData> OwnedInEitherForm(int unit, bool isAnimal);

/// What the next pieces of an animal or a board do for the player.
struct PieceUse {
    enum Step { Make, MakeHero, AddStar, Nothing };

    Step step = Nothing;
    int needed = 0; // pieces
    int star = 0; // that they add

    static PieceUse Of(int unit, bool isAnimal);
    /// In words; empty for the first step, of which the item's own description tells.
    std::string Describe() const;
};
