#pragma once

#include "standin/Keeper.h"

/// A player's figure on the dice board.
struct DiceFigure {
    static constexpr auto kSavedAs = "diceFigure";
    void Keep(Keeper& keep) { keep(square, game, question); }

    int square = 0; // 0 to 15
    int game = 0; // the kind of the one that waits for him there
    int question = 0; // its place in the table
};
