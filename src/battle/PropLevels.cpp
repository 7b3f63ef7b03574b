/*
 * Looks up a prop's value or extra value for a level in the prop table; both public functions
 * differ only in the column they pass to At.
 */
#include "battle/PropLevels.h"

#include "tables/WeaponTables.h"

#include <algorithm>

namespace {

float At(PropType type, Floats DataProps::*column, int level)
{
    const Maybe<const DataProps> row = TableProps::Instance().GetData(static_cast<uint32_t>(type));
    // Besides giving 0 for an unknown prop, this keeps an empty column from the clamp below, whose
    // upper bound would be -1.
    if (!row || ((*row).*column).empty()) {
        return 0;
    }
    const Floats& values = (*row).*column;
    // With three values, level 7 reads index 2 and level -1 reads index 0.
    return values[static_cast<size_t>(std::clamp(level, 0, static_cast<int>(values.size()) - 1))];
}

}

float PropValue(PropType type, int level) { return At(type, &DataProps::value, level); }
float PropExtraValue(PropType type, int level) { return At(type, &DataProps::extraValue, level); }
