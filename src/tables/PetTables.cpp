/*
 * Defines Instance for each pet table in the same way: the reader comes from Singleton, so callers
 * share one object per table instead of making their own.
 */
#include "tables/PetTables.h"
#include "core/Manager.h"

TablePetInfo& TablePetInfo::Instance() { return Singleton<TablePetInfo>::Instance(); }

TablePetItem& TablePetItem::Instance() { return Singleton<TablePetItem>::Instance(); }

TablePassivityNeed& TablePassivityNeed::Instance() { return Singleton<TablePassivityNeed>::Instance(); }

TablePetFood& TablePetFood::Instance() { return Singleton<TablePetFood>::Instance(); }

TablePetWater& TablePetWater::Instance() { return Singleton<TablePetWater>::Instance(); }

TablePotLevelUp& TablePotLevelUp::Instance() { return Singleton<TablePotLevelUp>::Instance(); }
