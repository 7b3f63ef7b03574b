/*
 * Defines the Instance() accessors of the prop, weapon and weapon track tables through Singleton,
 * outside their header.
 */
#include "tables/WeaponTables.h"
#include "core/Manager.h"

TableProps& TableProps::Instance() { return Singleton<TableProps>::Instance(); }

TableWeapons& TableWeapons::Instance() { return Singleton<TableWeapons>::Instance(); }

TableWeaponTrack& TableWeaponTrack::Instance() { return Singleton<TableWeaponTrack>::Instance(); }
