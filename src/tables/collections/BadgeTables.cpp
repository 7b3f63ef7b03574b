/*
 * Ties each badge table to its one shared instance. The tables add no lookups of their own, so
 * callers work with what the base reader offers.
 */
#include "tables/collections/BadgeTables.h"
#include "core/Manager.h"

TableBadgeLevel& TableBadgeLevel::Instance() { return Singleton<TableBadgeLevel>::Instance(); }

TableBadgeInfo& TableBadgeInfo::Instance() { return Singleton<TableBadgeInfo>::Instance(); }

TableBadgeChest& TableBadgeChest::Instance() { return Singleton<TableBadgeChest>::Instance(); }

TableBadgeSeries& TableBadgeSeries::Instance() { return Singleton<TableBadgeSeries>::Instance(); }

TableBadgeStar& TableBadgeStar::Instance() { return Singleton<TableBadgeStar>::Instance(); }
