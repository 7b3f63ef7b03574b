/*
 * Hands out the shared readers for equipment, suits, attributes, pieces and gems. The functions
 * just pass on what `Singleton` returns, so a look-up still depends on the tables having been
 * loaded.
 */
#include "tables/EquipmentTables.h"
#include "core/Manager.h"

TableEquipment& TableEquipment::Instance() { return Singleton<TableEquipment>::Instance(); }

TableEquipSuit& TableEquipSuit::Instance() { return Singleton<TableEquipSuit>::Instance(); }

TableAttribute& TableAttribute::Instance() { return Singleton<TableAttribute>::Instance(); }

TableEquipPiece& TableEquipPiece::Instance() { return Singleton<TableEquipPiece>::Instance(); }

TableGemCombination& TableGemCombination::Instance() { return Singleton<TableGemCombination>::Instance(); }

TableGemProperty& TableGemProperty::Instance() { return Singleton<TableGemProperty>::Instance(); }
