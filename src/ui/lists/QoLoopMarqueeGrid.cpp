/*
 * Keeps a fixed set of rows moving towards the start of the list and reuses the first one as soon
 * as it is out of sight. Values pass through `SetData`, `AfterSetData` and `Reflesh` in that
 * order, after `Init` has found the template and the axis. From then on `OnFrame` moves the rows,
 * and cells are filled through `OnCellUpdateCallback`.
 */
#include "ui/lists/QoLoopMarqueeGrid.h"

#include "engine/object/Clock.h"

#include <algorithm>

void QoLoopMarqueeGrid::Init()
{
    const Maybe<ScrollView> view = GetNode().GetAbove<ScrollView>();
    _axis.vertical = !view || view->GetMovement() == ScrollView::Movement::Vertical;
    CellTemplate = GetNode().Find("TV_Prefab").Get();
    if (CellTemplate) {
        CellTemplate->SetActive(false);
    }
}

void QoLoopMarqueeGrid::AfterSetData()
{
    const int count = static_cast<int>(_rawValueList.size());
    // At least 1, or the loop below would never advance. Seven values at three a line give rows
    // that begin at 0, 3 and 6, the last with a single value.
    CellCountPerLine = std::max(CellCountPerLine, 1);
    _rowValueList.clear();
    for (int first = 0; first < count; first += CellCountPerLine) {
        GroupData& row = _rowValueList.emplace_back();
        row.CellIndex = first;
        row.Data.assign(
            _rawValueList.begin() + first, _rawValueList.begin() + std::min(first + CellCountPerLine, count));
    }
}

void QoLoopMarqueeGrid::Reflesh()
{
    const float pitch = _axis.Along(CellSize);
    while (CellTemplate && std::ssize(_groupRowList) < std::min<ptrdiff_t>(std::ssize(_rowValueList), CellRowCount)) {
        // Distances are those of row centres: with a pitch of 30 the first rows stand at 15, 45
        // and 75.
        const float distance = _groupRowList.empty() ? pitch / 2 : DistanceOf(_groupRowList.back()) + pitch;
        const int index = NextIndex();
        GroupRow& row = _groupRowList.emplace_back();
        row.Init(index, GroupEnum::Cell, CellCountPerLine, _axis.Across(CellSize), *CellTemplate, GetNode(), _axis);
        // It captures the grid and gets the row's index as an argument, so it stays valid when the
        // row object moves within the vector.
        row.ItemCallback
            = [this](int rowIndex, GroupEnum, int column, Node& cell) { _OnItemUpdated(rowIndex, column, cell); };
        OpenAt(row, index, distance);
    }
}

void QoLoopMarqueeGrid::_OnItemUpdated(int rowIndex, int colIndex, Node& cell)
{
    const GroupData& row = _rowValueList[rowIndex];
    Guarded("List item", [&] { OnCellUpdateCallback(row.CellIndex + colIndex, row.Data[colIndex], cell); });
}

float QoLoopMarqueeGrid::DistanceOf(const GroupRow& row) const
{
    const float along = _axis.Along(row.FirstElement()->Position());
    return _axis.vertical ? -along : along;
}

int QoLoopMarqueeGrid::NextIndex() const
{
    const int next = _groupRowList.empty() ? 0 : _groupRowList.back().Index() + 1;
    // Wraps to the first row after the last, and also when new data has fewer rows than the index
    // that is still on show.
    return next < std::ssize(_rowValueList) ? next : 0;
}

void QoLoopMarqueeGrid::OpenAt(GroupRow& row, int index, float distance)
{
    row.UpdateIndex(index);
    row.SetPos(_axis.vertical ? distance : -distance);
    row.SetData(_rowValueList[index].Data);
}

void QoLoopMarqueeGrid::OnFrame()
{
    if (_groupRowList.empty() || _rowValueList.empty()) {
        return;
    }
    for (GroupRow& row : _groupRowList) {
        row.UpdateDeltaPos((_axis.vertical ? MoveSpeed : -MoveSpeed) * Clock::Delta());
    }
    const float pitch = _axis.Along(CellSize);
    // At a pitch of 30 a row is taken back once its centre is beyond -30. If the last row stands
    // at 95, it comes in at 150, the larger of 125 and `maxHeight`.
    if (DistanceOf(_groupRowList.front()) < -pitch) {
        OpenAt(_groupRowList.front(), NextIndex(), std::max(DistanceOf(_groupRowList.back()) + pitch, maxHeight));
        // Keeps the vector in order of distance, on which `front`, `back` and `NextIndex` rely.
        std::ranges::rotate(_groupRowList, _groupRowList.begin() + 1);
    }
}
