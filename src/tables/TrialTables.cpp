/*
 * Gives access to the three trial tables, each through the one object that Singleton holds for its
 * class.
 */
#include "tables/TrialTables.h"
#include "core/Manager.h"

TableTrial& TableTrial::Instance() { return Singleton<TableTrial>::Instance(); }

TableTrialGift& TableTrialGift::Instance() { return Singleton<TableTrialGift>::Instance(); }

TableTrialShop& TableTrialShop::Instance() { return Singleton<TableTrialShop>::Instance(); }
