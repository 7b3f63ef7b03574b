#pragma once

#include "engine/object/Node.h"
#include "ui/lists/ScrollAxis.h"

#include <span>

enum class GroupEnum : int { Head = 0, Cell = 1 };

/// What one row of a grouped list shows.
struct GroupData {
    GroupEnum Type = GroupEnum::Head;
    int Index = 0; // of the row
    float Offset = 0; // of its middle, along the list
    int GroupIndex = 0;
    std::string GroupName;
    int CellIndex = 0; // of its first value among those of the group
    std::vector<int> Data;
};

/// A row of cells that a list uses again and again. Its cells are named "row_column".
class GroupRow {
public:
    /// Row index, row type, column, cell.
    using GroupRowDelegate = Callback<int, GroupEnum, int, Node&>;

    /// Makes `size` copies of `cell`, `posSize` apart across the list.
    void Init(int rowIndex, GroupEnum type, int size, float posSize, const Node& cell, Node& parent, ScrollAxis axis);
    void UpdateIndex(int rowIndex) { _index = rowIndex; }
    /// Has a cell filled for each value and hides the rest.
    void SetData(std::span<const int> dataList);
    /// So far from the list's start.
    void SetPos(float localPos);
    void UpdateDeltaPos(float deltaPos);
    void SetActive(bool active);

    int Index() const { return _index; }
    float Size() const { return _size; }
    GroupEnum Type() const { return _rowType; }
    Maybe<Node> FirstElement() const { return _list.empty() ? nullptr : _list.front().Get(); }

    GroupRowDelegate ItemCallback;

private:
    void MoveTo(float along);

    std::vector<Ref<Node>> _list;
    ScrollAxis _axis;
    float _size = 0;
    int _index = -1;
    GroupEnum _rowType = GroupEnum::Head;
};
