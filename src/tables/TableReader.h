#pragma once

#include <string>
#include <string_view>

/// Fetches the plain text of single table files, for whoever needs a table's text rather than its rows. Main thread
/// only.
namespace TableReader {

/// Registering a name again forgets its text and keeps its first path.
void AddTableName(std::string_view tableName, std::string_view filePath);
/// Counts as loading from now on, before the fetching starts.
void GetReady();
/// Fetches all registered ones, over frames. One that can't be read stays without text.
void StartLoading();
bool IsLoading();
/// Empty while it hasn't been fetched, and for unknown names.
std::string GetContent(std::string_view tableName);

/// A file's text; with `useLocalTable` it is taken as it is, else it is unscrambled.
std::string ReadFile(std::string_view filePath, bool useLocalTable);
std::string QoFastEncryptCaesar(std::string_view text);
std::string QoFastDecryptCaesar(std::string_view text);

}
