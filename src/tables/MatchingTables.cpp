/*
 * Defines the accessors of the inhibit, matching tip and power effect tables. Each returns a
 * reference to its own Singleton object, so callers should bind it without copying.
 */
#include "tables/MatchingTables.h"
#include "core/Manager.h"

TableInhibit& TableInhibit::Instance() { return Singleton<TableInhibit>::Instance(); }

TableInhibitTable_Percent& TableInhibitTable_Percent::Instance()
{
    return Singleton<TableInhibitTable_Percent>::Instance();
}

TableMatchingTip& TableMatchingTip::Instance() { return Singleton<TableMatchingTip>::Instance(); }

TablePowerEffect& TablePowerEffect::Instance() { return Singleton<TablePowerEffect>::Instance(); }
