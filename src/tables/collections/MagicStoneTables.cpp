/*
 * Answers what a level asks for and what it yields at a given quality, from a row that holds one
 * column per quality. The getters fetch the row by level, then ByQuality picks the column. A
 * missing row or an unlisted quality ends in the type's largest number instead of an error.
 */
#include "tables/collections/MagicStoneTables.h"
#include "core/Manager.h"

#include <limits>

TablePropLevel& TablePropLevel::Instance() { return Singleton<TablePropLevel>::Instance(); }

TableMagicStoneLevel& TableMagicStoneLevel::Instance() { return Singleton<TableMagicStoneLevel>::Instance(); }

namespace {

constexpr int kFirstQuality = 3;

/// The column of a quality, or the largest number.
template <class T> T ByQuality(int quality, std::initializer_list<T> columns)
{
    // Quality 3 gives column 0 and quality 9 column 6; quality 2 gives -1 and fails the range
    // check below.
    const int column = quality - kFirstQuality;
    return column >= 0 && column < static_cast<int>(columns.size()) ? columns.begin()[column]
                                                                    : std::numeric_limits<T>::max();
}

}

int TableMagicStoneLevel::GetCost(int quality, int level) const
{
    const auto row = GetData(static_cast<uint32_t>(level));
    // The place in the list stands for the quality: quality 5 reads the third entry, SSR_Need.
    // Reordering the list would change the prices.
    return row ? ByQuality(quality,
                     { row->R_Need, row->SR_Need, row->SSR_Need, row->XR_Need, row->XRPlus_Need, row->XXR_Need,
                         row->XXRPlus_Need })
               : std::numeric_limits<int>::max();
}

float TableMagicStoneLevel::GetStarFactor(int quality, int level) const
{
    const auto row = GetData(static_cast<uint32_t>(level));
    return row ? ByQuality(quality,
                     { row->R_Rate, row->SR_Rate, row->SSR_Rate, row->XR_Rate, row->XRPlus_Rate, row->XXR_Rate,
                         row->XXRPlus_Rate })
               : std::numeric_limits<float>::max();
}

int TableMagicStoneLevel::GetNeedStars(int level) const
{
    const auto row = GetData(static_cast<uint32_t>(level));
    return row ? row->RequireStars : std::numeric_limits<int>::max();
}
