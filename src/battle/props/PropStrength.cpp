/*
 * Looks up a prop's two numbers for a level.
 */
#include "battle/props/PropStrength.h"

#include "tables/battle/WeaponTables.h"

PropStrength::PropStrength(PropType prop, int level)
{
    const auto at = [level](const Floats& values) {
        // Each column is checked by its own length; outside it, or without a row, 0 remains.
        return level >= 0 && static_cast<size_t>(level) < values.size() ? values[static_cast<size_t>(level)] : 0;
    };
    if (const Maybe<const DataProps> row = TableProps::Instance().GetData(static_cast<uint32_t>(prop))) {
        value = at(row->value);
        extra = at(row->extraValue);
    }
}
