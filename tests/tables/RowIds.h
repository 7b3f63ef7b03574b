/*
 * Turns row pointers into their ids, in order, for short comparisons.
 */
#pragma once

#include <vector>

template <class Row> std::vector<int> Ids(const std::vector<const Row*>& rows)
{
    std::vector<int> ids;
    for (const Row* row : rows) {
        ids.push_back(static_cast<int>(row->id));
    }
    return ids;
}
