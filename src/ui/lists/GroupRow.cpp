/*
 * Makes the cells of one row once and then refills and moves them together, so that a list can use
 * the row again for another index.
 */
#include "ui/lists/GroupRow.h"

void GroupRow::Init(
    int rowIndex, GroupEnum type, int size, float posSize, const Node& cell, Node& parent, ScrollAxis axis)
{
    _index = rowIndex;
    _rowType = type;
    _size = posSize;
    _axis = axis;
    for (int column = 0; column < size; ++column) {
        Node& copy = cell.Copy(&parent);
        copy.SetScale(1);
        copy.SetPosition(axis.Make(0, static_cast<float>(column) * posSize));
        copy.SetActive(true);
        _list.push_back(copy);
    }
    MoveTo(0);
}

void GroupRow::SetData(std::span<const int> dataList)
{
    // Values beyond the cells that `Init` made are left out.
    for (size_t column = 0; column < _list.size(); ++column) {
        Node& cell = *_list[column];
        cell.SetActive(false); // ends what still ran on it for its last row
        if (column < dataList.size()) {
            cell.SetActive(true);
            ItemCallback(_index, _rowType, static_cast<int>(column), cell);
        }
    }
}

void GroupRow::SetPos(float localPos) { MoveTo(-localPos); }

void GroupRow::UpdateDeltaPos(float deltaPos)
{
    if (const Maybe<Node> first = FirstElement()) {
        // The first cell stands for all, as `MoveTo` gives them the same place along the list.
        MoveTo(_axis.Along(first->Position()) + deltaPos);
    }
}

void GroupRow::SetActive(bool active)
{
    for (const Ref<Node>& cell : _list) {
        cell->SetActive(active);
    }
}

void GroupRow::MoveTo(float along)
{
    for (size_t column = 0; column < _list.size(); ++column) {
        Node& cell = *_list[column];
        cell.SetPosition(_axis.Make(along, _axis.Across(cell.Position())));
        // A new index from `UpdateIndex` shows in the names only after the next move.
        cell.SetName(Format("{0}_{1}", _index, column));
    }
}
