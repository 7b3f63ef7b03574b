/*
 * Scales the pay for a destroyed formation and finds the guild war level for a power value.
 */
#include "tables/guild/GuildWarTables.h"
#include "core/Manager.h"
#include "settings/GameDefines.h"

TableGuildWarDestory& TableGuildWarDestory::Instance() { return Singleton<TableGuildWarDestory>::Instance(); }

TableGuildWarAward& TableGuildWarAward::Instance() { return Singleton<TableGuildWarAward>::Instance(); }

// Changes the value in place, so a second call on the same row would multiply again.
void DataGuildWarDestory::OnReaded() { banana *= GameDefines::MONEY_RATE; }

Maybe<const DataGuildWarAward> TableGuildWarAward::GetGuildWarId(int powerValue) const
{
    const size_t top = Count();
    return First([=](const DataGuildWarAward& row) {
        // Ids must run from 1 to Count() for the last row to be known as the top. A power below
        // every lowest_value finds no row.
        return powerValue >= row.lowest_value && (powerValue <= row.highest_value || row.id == top);
    });
}
