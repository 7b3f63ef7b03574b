/*
 * Returns the shared reader of each sign-in table from Singleton, so that callers of Instance work
 * with one object per table.
 */
#include "tables/SigninTables.h"
#include "core/Manager.h"

TableCumulativeSignin& TableCumulativeSignin::Instance() { return Singleton<TableCumulativeSignin>::Instance(); }

TableSignInAward& TableSignInAward::Instance() { return Singleton<TableSignInAward>::Instance(); }

TableSignin& TableSignin::Instance() { return Singleton<TableSignin>::Instance(); }

TableSupperSignin& TableSupperSignin::Instance() { return Singleton<TableSupperSignin>::Instance(); }
