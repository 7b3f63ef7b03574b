/*
 * Supplies the Instance methods of the role tables, each a plain way to the one reader Singleton
 * keeps for that class, so that all callers share it.
 */
#include "tables/RoleTables.h"
#include "core/Manager.h"

TableHeadFrame& TableHeadFrame::Instance() { return Singleton<TableHeadFrame>::Instance(); }

TableLeadAction& TableLeadAction::Instance() { return Singleton<TableLeadAction>::Instance(); }

TableRoleClothes& TableRoleClothes::Instance() { return Singleton<TableRoleClothes>::Instance(); }

TableRoleTalent& TableRoleTalent::Instance() { return Singleton<TableRoleTalent>::Instance(); }

TableTitle& TableTitle::Instance() { return Singleton<TableTitle>::Instance(); }
