/*
 * Returns each calendar table's reader from `Singleton`, by reference, so that callers look into
 * the same rows instead of holding their own.
 */
#include "tables/CalendarTables.h"
#include "core/Manager.h"

TableMainActivity& TableMainActivity::Instance() { return Singleton<TableMainActivity>::Instance(); }

TableActivityTimePlan& TableActivityTimePlan::Instance() { return Singleton<TableActivityTimePlan>::Instance(); }

TableActiviyParams& TableActiviyParams::Instance() { return Singleton<TableActiviyParams>::Instance(); }

TableNotification& TableNotification::Instance() { return Singleton<TableNotification>::Instance(); }
