#pragma once

#include "tables/BaseTableReader.h"

#include <vector>

/// The readers of all tables, in the order in which they are loaded.
std::vector<BaseTableReader<>*> AllTables();
