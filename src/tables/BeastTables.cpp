/*
 * Hands out the shared reader of each beast table. Defining the accessors here lets the header do
 * without `core/Manager.h`; each one just passes on the reference that `Singleton` returns.
 */
#include "tables/BeastTables.h"
#include "core/Manager.h"

TableBeastDetail& TableBeastDetail::Instance() { return Singleton<TableBeastDetail>::Instance(); }

TableBeastLottery& TableBeastLottery::Instance() { return Singleton<TableBeastLottery>::Instance(); }

TableBeastLevel& TableBeastLevel::Instance() { return Singleton<TableBeastLevel>::Instance(); }

TableBeastStar& TableBeastStar::Instance() { return Singleton<TableBeastStar>::Instance(); }

TableBeastTalent& TableBeastTalent::Instance() { return Singleton<TableBeastTalent>::Instance(); }

TableBeastWards& TableBeastWards::Instance() { return Singleton<TableBeastWards>::Instance(); }
