/*
 * Defines the accessors of tables from several events. They have nothing in common but this form:
 * each returns the Singleton object of its own class, whatever its event.
 */
#include "tables/LimitedEventTables.h"
#include "core/Manager.h"

TableEvent09& TableEvent09::Instance() { return Singleton<TableEvent09>::Instance(); }

TableEvent12& TableEvent12::Instance() { return Singleton<TableEvent12>::Instance(); }

TableEvent16Chest& TableEvent16Chest::Instance() { return Singleton<TableEvent16Chest>::Instance(); }

TableEvent16Mail& TableEvent16Mail::Instance() { return Singleton<TableEvent16Mail>::Instance(); }

TableEvent19Exchange& TableEvent19Exchange::Instance() { return Singleton<TableEvent19Exchange>::Instance(); }
