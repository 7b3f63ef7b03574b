#pragma once

#include "core/player/FormationData.h"

#include <functional>

/// Lets units of an opponent that the program plays rise to their starred form, each once at most.
class OpponentStars {
public:
    /// Gives a number from `min` to `max` - 1.
    using Draw = std::function<int(int min, int max)>;
    /// The stars of a unit that was drawn for an entry of the star list; 0 or less leaves it as it is.
    using Stars = std::function<int(int entry, const NewUnitData& unit, bool isBoard)>;

    OpponentStars(const FormationData& formation, Draw draw, Stars stars);

    /// Each entry of the list says for how many units it counts.
    void Add(const std::vector<int>& starAddList);

private:
    using Units = std::vector<Ptr<NewUnitData>>; // still without a star

    void Raise(Units& units, int entry, bool isBoard);

    Draw _draw;
    Stars _stars;
    Units _actors, _boards;
};
