#pragma once

#include "base/Maybe.h"

#include <optional>
#include <string>
#include <vector>

class DataProps;
struct PropInfo;

/// One kind of magic stone as somebody has it at this moment, owned or not.
struct MagicStone {
    static constexpr int kHidden = 31; // never offered

    /// The player's. Nothing without a row.
    static std::optional<MagicStone> Of(int id);
    /// Anybody's.
    static std::optional<MagicStone> Of(const PropInfo& stone);
    /// Owned ones in the server's order, then those that can be made, then the others by their pieces.
    static std::vector<MagicStone> All();

    int PieceItem() const;
    int Pieces() const;
    /// For making it or for its next star; at the top, what the last star took.
    int NeededPieces() const;
    bool HasAllStars() const;
    bool HasTopLevel() const;
    int LevelCost() const; // crystals
    int StarsForLevel() const;
    /// The pieces are enough to make it, or for a star.
    bool PiecesDue() const { return !HasAllStars() && Pieces() >= NeededPieces(); }
    bool LevelDue() const;
    /// The lesson about raising a stone may point at this one.
    bool SuitsLesson() const;

    /// What its attributes are multiplied by at a level.
    float Factor(int atLevel) const;
    /// One of its row's texts with the values of so many stars.
    std::string Describe(const std::string& words, int atStars) const;
    /// What it would add to the current formation as the only stone.
    int GetMagicStonePower() const;

    const DataProps& row;
    int id = 0;
    bool owned = false;
    int stars = 0, level = 0; // the level is shown plus one
};
