/*
 * Derives the grade from the steps raised in each right, and which right may be raised next.
 */
#include "features/ranks/GradeRules.h"

#include "tables/ranks/GradeRightTables.h"

#include <algorithm>

namespace {

bool IsAtTop(const DataGradeRight& right, const Dict<int, int>& steps)
{
    return steps.Get(static_cast<int>(right.ID)) >= right.MaxLevel();
}

}

int GradeRules::GetLevel(std::span<const DataGradeRight> rights, const Dict<int, int>& steps)
{
    // The lowest level with an unfinished right wins: if rights of levels 3 and 5 are unfinished,
    // the result is 3. With none left it stays 10.
    int level = kTopLevel;
    for (const DataGradeRight& right : rights) {
        level = IsAtTop(right, steps) ? level : std::min(level, right.LevelID);
    }
    return level;
}

bool GradeRules::IsOpen(
    std::span<const DataGradeRight> rights, const Dict<int, int>& steps, const DataGradeRight& right)
{
    const auto own = std::ranges::find(rights, right.ID, &DataGradeRight::ID);
    // Only rights that stand earlier in the span count, so its order is the order of raising.
    return std::all_of(rights.begin(), own,
        [&](const DataGradeRight& before) { return before.LevelID != right.LevelID || IsAtTop(before, steps); });
}
