#pragma once

#include "base/Dict.h"

#include <memory>
#include <string>

/// The tables that ship with the program as plain text, by name: each file of content/tables with the rows that its
/// namesakes in the subjects' folders add and those that every animal has (AnimalSheets.h), with their series written
/// out, and a table for each language from content/languages. Safe on any thread.
///
/// A key that an earlier file has given is passed over. One that a file repeats itself stays, for the reader to report.
Dict<std::string, std::string> ReadPlainTables();

/// The same, read anew only while nobody holds them.
std::shared_ptr<const Dict<std::string, std::string>> PlainTables();
