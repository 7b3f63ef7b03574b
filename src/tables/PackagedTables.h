#pragma once

#include "tables/TablesCache.h"

/// How this installation keeps tables, in a folder.
TableCacheConfig InstalledTables(std::string folder);

/// Puts the tables that ship with the program on the device: at the first start, when another version of the program
/// brings other ones, and when something there is lost or spoiled. Otherwise what the content server sent stays. Safe
/// on any thread.
void InstallPackagedTables(const TableCacheConfig& config);
/// To be called when the content server has brought others: from now on those are what has to lie there.
void SealTables(const TableCacheConfig& config);

/// As a content server holds them: a table's file, scrambled (empty when there is none), and the index of all.
std::string PackedTable(std::string_view name, const TableCacheConfig& config);
std::string PackedIndex(const TableCacheConfig& config);
