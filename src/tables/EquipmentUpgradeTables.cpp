/*
 * Defines the accessors that the header declares, which keeps `core/Manager.h` out of it. Each
 * returns its class's shared reader from `Singleton`.
 */
#include "tables/EquipmentUpgradeTables.h"
#include "core/Manager.h"

TableEquipBreak& TableEquipBreak::Instance() { return Singleton<TableEquipBreak>::Instance(); }

TableEquipmentTable_Bag& TableEquipmentTable_Bag::Instance() { return Singleton<TableEquipmentTable_Bag>::Instance(); }

TableEquipmentDevide& TableEquipmentDevide::Instance() { return Singleton<TableEquipmentDevide>::Instance(); }

TableEquipmentUpgrade& TableEquipmentUpgrade::Instance() { return Singleton<TableEquipmentUpgrade>::Instance(); }
