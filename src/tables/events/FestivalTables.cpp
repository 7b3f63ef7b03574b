/*
 * Reaches each of the six festival tables through Singleton, so that all callers share one
 * instance; the tables add no look-ups of their own and are read through the functions of
 * BaseTableReader.
 */
#include "tables/events/FestivalTables.h"
#include "core/Manager.h"

TableEventNew_Active& TableEventNew_Active::Instance() { return Singleton<TableEventNew_Active>::Instance(); }

TableEventNew_FestivalExchange& TableEventNew_FestivalExchange::Instance()
{
    return Singleton<TableEventNew_FestivalExchange>::Instance();
}

TableEventNew_mail& TableEventNew_mail::Instance() { return Singleton<TableEventNew_mail>::Instance(); }

TableEventNew_NianShou& TableEventNew_NianShou::Instance() { return Singleton<TableEventNew_NianShou>::Instance(); }

TableEventNew_NianShouSeed& TableEventNew_NianShouSeed::Instance()
{
    return Singleton<TableEventNew_NianShouSeed>::Instance();
}

TableEventNew_ShengZhuang& TableEventNew_ShengZhuang::Instance()
{
    return Singleton<TableEventNew_ShengZhuang>::Instance();
}
