#pragma once

#include "base/Maybe.h"

/// The places of a formation: five boards, each on a rope of its own, and six animals, in one of three layouts.
namespace FormationLayout {

inline constexpr int kTopBoard = 16;

struct Slot {
    int layout;
    int board;
    int rope;
    int left; // what hangs from its ends
    int right;
};

Maybe<const Slot> Find(int layout, int board);
inline bool Exists(int layout) { return layout >= 1 && layout <= 3; }
bool IsAnimal(int position);
/// What hanging below so many boards does to an animal's health; 0 where none hangs.
float HealthFactor(int boardsAbove);
/// … and to its throws: the lower, the harder.
float DamageFactor(int layout, int boardsAbove);

}
