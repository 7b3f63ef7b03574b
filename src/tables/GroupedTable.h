#pragma once

#include "tables/BaseTableReader.h"

/// A table whose rows stand in groups, of which one is in force at a time. Of each group the first `most` rows count.
template <class Row, size_t most = SIZE_MAX> class GroupedTable : public BaseTableReader<Row> {
public:
    void OnInitialized() override
    {
        _groups = this->GroupBy(&Row::GroupID);
        for (auto& [id, rows] : _groups) {
            rows.resize(std::min(rows.size(), most));
        }
    }
    int GetCount(int group) const { return static_cast<int>(List(group).size()); }
    Maybe<const Row> GetByIndex(int groupID, int index) const
    {
        const std::vector<const Row*> rows = List(groupID);
        return index >= 0 && index < static_cast<int>(rows.size()) ? rows[index] : nullptr;
    }
    std::vector<const Row*> List(int groupID) const { return _groups.Get(groupID); }

private:
    typename BaseTableReader<Row>::Groups _groups;
};
