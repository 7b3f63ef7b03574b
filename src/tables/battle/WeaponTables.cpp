/*
 * Hands out the shared prop and weapon tables and works out a prop's top star from its row.
 */
#include "tables/battle/WeaponTables.h"
#include "core/Manager.h"

TableProps& TableProps::Instance() { return Singleton<TableProps>::Instance(); }

TableWeapons& TableWeapons::Instance() { return Singleton<TableWeapons>::Instance(); }

TableWeaponTrack& TableWeaponTrack::Instance() { return Singleton<TableWeaponTrack>::Instance(); }

int TableProps::GetPropMaxStar(int propId) const
{
    const auto row = GetData(static_cast<uint32_t>(propId));
    // Stars count from 0, so 6 entries in consume give 5; an unknown prop gives 0.
    return row ? static_cast<int>(row->consume.size()) - 1 : 0;
}
