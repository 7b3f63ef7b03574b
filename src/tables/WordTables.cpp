/*
 * Defines the Instance() accessors of the blocked word, server name and random name tables, each a
 * plain forward to Singleton.
 */
#include "tables/WordTables.h"
#include "core/Manager.h"

TableBlockWord& TableBlockWord::Instance() { return Singleton<TableBlockWord>::Instance(); }

TableServerNames& TableServerNames::Instance() { return Singleton<TableServerNames>::Instance(); }

TableRandomName& TableRandomName::Instance() { return Singleton<TableRandomName>::Instance(); }
