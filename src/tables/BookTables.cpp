/*
 * Hands out the shared reader of each book table. `TableBookPoweRank` and `TableBookPowerRank`
 * differ by one letter but are separate classes with separate readers, and so are
 * `TableBookPowerAward` and `TableBookPowerAward2`.
 */
#include "tables/BookTables.h"
#include "core/Manager.h"

TableBookPoweRank& TableBookPoweRank::Instance() { return Singleton<TableBookPoweRank>::Instance(); }

TableBookPowerAward2& TableBookPowerAward2::Instance() { return Singleton<TableBookPowerAward2>::Instance(); }

TableBook& TableBook::Instance() { return Singleton<TableBook>::Instance(); }

TableBookTableScore& TableBookTableScore::Instance() { return Singleton<TableBookTableScore>::Instance(); }

TableBookPowerRank& TableBookPowerRank::Instance() { return Singleton<TableBookPowerRank>::Instance(); }

TableBookPowerAward& TableBookPowerAward::Instance() { return Singleton<TableBookPowerAward>::Instance(); }
