#pragma once

#include "tables/room/UnitTables.h"

/// Of how many pieces a unit is put together; 0 for one that doesn't come of pieces.
inline int PiecesToCombine(const DataAnimals& row)
{
    return row.combine_need_num.empty() ? 0 : row.combine_need_num[0];
}
inline int PiecesToCombine(const DataBoards& row) { return row.combine_need_num; }
