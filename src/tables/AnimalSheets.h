#pragma once

#include "base/Dict.h"

#include <string>
#include <vector>

/// What is told once for each animal, in content/animals, and the rows that follow from it.
///
/// A line of a table or of texts that begins with a field in braces is a row for every animal. In it `{quality}` stands
/// for that field of the animal's sheet, `{number*10+5}` for what comes out from left to right, and `{species}` for the
/// sheet's name. An animal whose field is empty has no such row, unless it says `{trail?}`.
class AnimalSheets {
public:
    /// The first cell with Chinese words. In those after it a field speaks their language.
    enum FirstWords : size_t { kFixedTexts = 0, kTexts = 1, kTables = 1000 };

    AnimalSheets();

    /// The rows that such lines of a file make, as lines.
    std::string RowsFor(std::string_view text, FirstWords firstWords) const;

private:
    using Sheet = Dict<std::string, std::vector<std::string>>; // a field in Chinese, English, traditional Chinese

    static std::string Row(std::string_view line, const Sheet& sheet, FirstWords firstWords);

    std::vector<Sheet> _sheets; // by number
};
