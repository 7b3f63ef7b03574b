/*
 * Defines how callers reach the four treasure tables: each Instance passes on the Singleton of its
 * own class, so its callers share one reader.
 */
#include "tables/TreasureTables.h"
#include "core/Manager.h"

TableTreasureSkill& TableTreasureSkill::Instance() { return Singleton<TableTreasureSkill>::Instance(); }

TableTreasureLevel& TableTreasureLevel::Instance() { return Singleton<TableTreasureLevel>::Instance(); }

TableTreasurePiece& TableTreasurePiece::Instance() { return Singleton<TableTreasurePiece>::Instance(); }

TableTreasureStar& TableTreasureStar::Instance() { return Singleton<TableTreasureStar>::Instance(); }
