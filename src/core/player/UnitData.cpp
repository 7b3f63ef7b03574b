/*
 * Answers small questions about a unit from its type id or level, and fetches a mission's table
 * row by id on each call.
 */
#include "core/player/UnitData.h"

#include "settings/EquipmentSettings.h"
#include "settings/UnitSettings.h"
#include "tables/missions/NewcomerTables.h"

bool NewUnitData::IsHero() const { return typeId > GameDefines::_infiniteID; }
bool NewUnitData::IsCanEquip() const { return level >= GameDefines::equipWearLevel; }

Maybe<const DataActorGrowthMission> NewActorMissionInfo::DataActorGrowthMission() const
{
    return TableActorGrowthMission::Instance().GetData(missionId);
}
