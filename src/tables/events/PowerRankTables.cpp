/*
 * Hands out the one reader object of each of the six power-rank tables through Singleton. The
 * accessors are defined here, so this source includes core/Manager.h and the header has no such
 * line; the look-ups come with the base reader.
 */
#include "tables/events/PowerRankTables.h"
#include "core/Manager.h"

TableEventRank_PropPoweRank& TableEventRank_PropPoweRank::Instance()
{
    return Singleton<TableEventRank_PropPoweRank>::Instance();
}

TableEventRank_PropPowerAward& TableEventRank_PropPowerAward::Instance()
{
    return Singleton<TableEventRank_PropPowerAward>::Instance();
}

TableEventRank_StarPoweRank& TableEventRank_StarPoweRank::Instance()
{
    return Singleton<TableEventRank_StarPoweRank>::Instance();
}

TableEventRank_StarPowerAward& TableEventRank_StarPowerAward::Instance()
{
    return Singleton<TableEventRank_StarPowerAward>::Instance();
}

TableEventRank_WeaponPoweRank& TableEventRank_WeaponPoweRank::Instance()
{
    return Singleton<TableEventRank_WeaponPoweRank>::Instance();
}

TableEventRank_WeaponPowerAward& TableEventRank_WeaponPowerAward::Instance()
{
    return Singleton<TableEventRank_WeaponPowerAward>::Instance();
}
