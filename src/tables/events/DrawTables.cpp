/*
 * Hands out the shared instances of six draw tables through Singleton and holds two longer
 * functions: one picks a scratch card's total award text, the other gathers the main prizes once
 * for later readers.
 */
#include "tables/events/DrawTables.h"
#include "core/Manager.h"

TableEvent02_FruitGather& TableEvent02_FruitGather::Instance()
{
    return Singleton<TableEvent02_FruitGather>::Instance();
}

TableEvent14_qiribipingRank& TableEvent14_qiribipingRank::Instance()
{
    return Singleton<TableEvent14_qiribipingRank>::Instance();
}

TableZhanXing& TableZhanXing::Instance() { return Singleton<TableZhanXing>::Instance(); }

TableScratchCard& TableScratchCard::Instance() { return Singleton<TableScratchCard>::Instance(); }

TableEvent_FreeBox& TableEvent_FreeBox::Instance() { return Singleton<TableEvent_FreeBox>::Instance(); }

TableEventXunBao& TableEventXunBao::Instance() { return Singleton<TableEventXunBao>::Instance(); }

std::string TableScratchCard::GetTotalData(int id, int subID) const
{
    const auto row = GetData(id);
    // Past this test subID is 1, 2 or 3, so the last branch below can only mean total15.
    if (!row || subID < 1 || subID > 3) {
        return {};
    }
    return subID == 1 ? row->total5 : subID == 2 ? row->total10 : row->total15;
}

void TableEventXunBao::OnInitialized()
{
    // Starting empty keeps a repeated run from adding to the old list.
    _protectedItems.clear();
    for (const DataEventXunBao& row : Values()) {
        // The empty test must stay ahead of items[0]. Rows with items {7, 1} and {7, 5} leave a
        // single 7.
        if (row.main == 1 && !row.items.empty()
            && std::ranges::find(_protectedItems, row.items[0]) == _protectedItems.end()) {
            _protectedItems.push_back(row.items[0]);
        }
    }
}
