#pragma once

#include "tables/TablesCache.h"

/// How this installation keeps tables, in a folder.
TableCacheConfig InstalledTables(std::string folder);

/// Writes the plain tables of a folder as a device, or the content server, holds them: "Tables/<name>.zip" for each,
/// scrambled, and the index "asset.idx" last. False when a file can't be written.
bool PackTables(const std::string& plainFolder, const TableCacheConfig& config);

/// Puts the tables that ship with the program on the device: at the first start, and when another version of the
/// program brings other ones. Otherwise what the content server sent stays. Safe on any thread.
void InstallPackagedTables(const TableCacheConfig& config);
