/*
 * Hands out the shared readers of the draw and event tables. Each accessor picks its reader by the
 * class it gives to `Singleton`, so that argument has to agree with the accessor's return type.
 */
#include "tables/DrawTables.h"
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
