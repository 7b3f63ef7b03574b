#pragma once

#include "tables/BaseTableReader.h"

#include <initializer_list>
#include <string>
#include <vector>

/// Fills a table with rows of which only some cells matter: { column, text }.
inline void LoadRows(
    BaseTableReader<>& reader, std::initializer_list<std::initializer_list<std::pair<size_t, std::string>>> rows)
{
    std::string text;
    for (const auto& row : rows) {
        std::vector<std::string> cells;
        for (const auto& [column, cell] : row) {
            cells.resize(std::max(cells.size(), column + 1));
            cells[column] = cell;
        }
        text += Text::Join(cells, "\t") + "\n";
    }
    LoadText(reader, text);
}
