#pragma once

#include "base/Dict.h"

#include <span>

class DataGradeRight;

/// The lasting grade of an account, as client and server both work it out. `steps` are those raised, by right.
namespace GradeRules {

/// Of action 3453.
enum Functions { Info, SyncCoins, GetAward, Upgrade, GetBigRight, GradeUsed };

inline constexpr int kTopLevel = 10;
inline constexpr int kCoins = 80021; // item

/// The first level that still has a right to raise.
int GetLevel(std::span<const DataGradeRight> rights, const Dict<int, int>& steps);
/// The rights of a level are raised one after the other: all before this one are at their top.
bool IsOpen(std::span<const DataGradeRight> rights, const Dict<int, int>& steps, const DataGradeRight& right);

}
