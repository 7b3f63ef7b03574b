#pragma once

#include "tables/TablesCache.h"

/// How this installation keeps tables, in a folder.
TableCacheConfig InstalledTables(std::string folder);

/// Puts the tables that ship with the program on the device: at the first start, and when another version of the
/// program brings other ones. Otherwise what the content server sent stays. Safe on any thread.
void InstallPackagedTables(const TableCacheConfig& config);
