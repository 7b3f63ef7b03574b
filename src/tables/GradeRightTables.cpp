/*
 * Connects the three grade tables to Singleton, so that callers get them by reference through
 * their own Instance.
 */
#include "tables/GradeRightTables.h"
#include "core/Manager.h"

TableGradeEncourage& TableGradeEncourage::Instance() { return Singleton<TableGradeEncourage>::Instance(); }

TableGradeLevel& TableGradeLevel::Instance() { return Singleton<TableGradeLevel>::Instance(); }

TableGradeRight& TableGradeRight::Instance() { return Singleton<TableGradeRight>::Instance(); }
