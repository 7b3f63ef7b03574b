/*
 * Answers small questions about units from fixed limits, and looks up a growth mission's table
 * row.
 */
#include "core/UnitData.h"

#include "app/EquipmentSettings.h"
#include "app/UnitSettings.h"
#include "tables/NewcomerTables.h"

// The limit itself is excluded: 19999 is no hero, 20000 is.
bool NewUnitData::IsHero() const { return typeId > GameDefines::_infiniteID; }
bool NewUnitData::IsCanEquip() const { return level >= GameDefines::equipWearLevel; }

Maybe<const DataActorGrowthMission> NewActorMissionInfo::DataActorGrowthMission() const
{
    return TableActorGrowthMission::Instance().GetData(missionId);
}
