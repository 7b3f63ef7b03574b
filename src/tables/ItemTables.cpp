/*
 * Connects TableItem to Singleton, which supplies the shared object.
 */
#include "tables/ItemTables.h"
#include "core/Manager.h"

TableItem& TableItem::Instance() { return Singleton<TableItem>::Instance(); }
