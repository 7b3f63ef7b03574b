#pragma once

#include "base/Dict.h"
#include "base/Geometry.h"
#include "tables/TableCells.h"

/// A row of a configuration table. Row classes declare one public field for each column and name them, in file order,
/// in `Columns`.
class BaseTableData {
public:
    /// Runs once for each row, after the rows of all tables were read: for values that are computed from the columns,
    /// the settings or other tables.
    virtual void OnReaded() { }

protected:
    ~BaseTableData() = default;

    /// Awards are pairs of item and count; counts of money are multiplied by the money rate.
    static void CheckAwardString(std::string& award);
    static void CheckAwardString(Ints& award);
    static void CheckAwardString(IntLists& awards);

    /// "1.5,2": what is missing is 0.
    static Vec2 ToVector2(std::string_view text);
    /// "1.5,2;3,4"
    static std::vector<Vec2> ToVector2Array(std::string_view text);
    /// Groups of points, separated by '%'.
    static std::vector<std::vector<Vec2>> ToVector2ListArray(std::string_view text);
    /// "1,2;3,4" as keys and values; entries that aren't pairs are skipped.
    static Dict<int32_t, int32_t> ToIntDic(std::string_view text);
    static Dict<std::string, std::string> ToStringDic(std::string_view text);
};
