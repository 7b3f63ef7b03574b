#pragma once

#include "tables/BaseTableReader.h"

/// All mission tables say in one cell what a mission counts: "kind;count", and then, if need be, the values that the
/// counted action's first and second parameter must be among.
namespace MissionParam {

inline int Value(const IntLists& cell, size_t place)
{
    return place < cell.size() && !cell[place].empty() ? cell[place][0] : 0;
}
inline int Kind(const IntLists& cell) { return Value(cell, 0); }
inline int Count(const IntLists& cell) { return Value(cell, 1); }

/// The ids of a table's missions that count this kind of action.
template <class Row> std::vector<int> OfKind(const BaseTableReader<Row>& table, IntLists Row::* cell, int kind)
{
    std::vector<int> ids;
    for (size_t i = 0; i < table.Count(); ++i) {
        if (Kind(table.Values()[i].*cell) == kind) {
            ids.push_back(static_cast<int>(table.Keys()[i]));
        }
    }
    return ids;
}

}
