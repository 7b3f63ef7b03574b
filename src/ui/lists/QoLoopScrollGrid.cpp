/*
 * Lays out grouped values as a list of rows with precomputed positions, and gives row objects only
 * to those near the visible window. `BeforeSetData` empties everything, `AddGroup` collects,
 * `AfterSetData` cuts the groups into rows, and `Reflesh` fills the visible ones again. On each
 * frame rows outside the window move to `_closedRows`, from which `_FetchRow` serves the rows that
 * come in. Subclasses decide in `Fill` what a cell or a head tells its listener.
 */
#include "ui/lists/QoLoopScrollGrid.h"

#include "base/Log.h"

void LoopGrid::BeforeSetData()
{
    // The empty range closes every open row; their nodes are kept for the next data.
    CloseRowsOutside(0, 0);
    _groups.clear();
    _rowValueList.clear();
}

void LoopGrid::AddGroup(std::optional<std::string> name, std::vector<int> values)
{
    _groups.push_back({ std::move(name), std::move(values) });
}

void LoopGrid::AfterSetData()
{
    if (!sv) {
        sv = GetNode().GetAbove<ScrollView>().Get();
    }
    _axis.vertical = sv->GetMovement() == ScrollView::Movement::Vertical;
    CellCountPerLine = std::max(CellCountPerLine, 1);
    _rowValueList.clear();
    float offset = _axis.Along(OffSet);
    for (int group = 0; group < std::ssize(_groups); ++group) {
        ConvertTo(group, offset);
    }
}

// Appends the rows of one group and moves `offset` on to the end of the last. From offset 0, a
// head of 40 and cell rows of 130 get their centres at 20, 105 and 235. The offsets thus ascend
// over the whole list, which the search in `OnFrame` needs.
void LoopGrid::ConvertTo(int groupIndex, float& offset)
{
    const Group& group = _groups[groupIndex];
    const auto add = [&](GroupEnum type, int cellIndex, std::vector<int> data) {
        GroupData row { type, static_cast<int>(_rowValueList.size()), 0, groupIndex, group.name.value_or(""), cellIndex,
            std::move(data) };
        row.Offset = offset + Length(row) / 2;
        offset += Length(row);
        _rowValueList.push_back(std::move(row));
    };
    if (group.name) {
        // A single value, to match the one column that `_FetchRow` gives a head.
        add(GroupEnum::Head, 0, { groupIndex });
    }
    const int count = static_cast<int>(group.values.size());
    for (int first = 0; first < count; first += CellCountPerLine) {
        add(GroupEnum::Cell, first,
            { group.values.begin() + first, group.values.begin() + std::min(first + CellCountPerLine, count) });
    }
}

float LoopGrid::Length(const GroupData& row) const
{
    return _axis.Along(row.Type == GroupEnum::Head ? HeadSize : CellSize);
}

void LoopGrid::Reflesh()
{
    // `OnFrame` leaves rows that are already open untouched, so all must be closed first to get
    // new contents.
    CloseRowsOutside(0, 0);
    OnFrame();
}

void LoopGrid::OnFrame()
{
    if (!sv || _rowValueList.empty()) {
        return;
    }
    // As distances from the list's start, with a row to spare at each end: the view scrolls only as far as there are
    // nodes.
    const float spare = std::max(_axis.Along(CellSize), _axis.Along(HeadSize));
    // Upwards is positive on the y axis while a vertical list runs down, hence the sign: an edge
    // 300 below the view's node is at distance 300.
    const auto distance
        = [&](Vec2 edge) { return _axis.Along(edge - sv->GetNode().Position()) * (_axis.vertical ? -1 : 1); };
    // The first row whose centre isn't before `way`. With centres at 65, 195 and 325, a way of 200
    // gives row 2.
    const auto rowAt = [&](float way) {
        return static_cast<int>(
            std::ranges::lower_bound(_rowValueList, way, {}, &GroupData::Offset) - _rowValueList.begin());
    };
    // For rows of 130 and a window from 0 to 400 the range is -260 to 660, which opens the rows
    // with centres from 65 to 585.
    const int first = rowAt(distance(TopLeft) - 2 * spare), end = rowAt(distance(BottomRight) + 2 * spare);
    CloseRowsOutside(first, end);
    for (int index = first; index < end; ++index) {
        if (std::ranges::find(_groupRowList, index, &GroupRow::Index) == _groupRowList.end()) {
            _OpenRow(_rowValueList[index]);
        }
    }
}

void LoopGrid::CloseRowsOutside(int first, int end)
{
    // `partition` returns the part that fails the test, so `outside` holds the rows to close. It
    // may reorder the others, which does no harm, as open rows are looked up by index.
    const auto outside = std::ranges::partition(
        _groupRowList, [=](const GroupRow& row) { return row.Index() >= first && row.Index() < end; });
    for (GroupRow& row : outside) {
        row.SetActive(false);
        _closedRows.push_back(std::move(row));
    }
    _groupRowList.erase(outside.begin(), outside.end());
}

GroupRow LoopGrid::_FetchRow(GroupEnum type)
{
    GroupRow row;
    // Only a row of the same type will do, since heads and cells differ in template and number of
    // columns.
    if (const auto closed = std::ranges::find(_closedRows, type, &GroupRow::Type); closed != _closedRows.end()) {
        row = std::move(*closed);
        _closedRows.erase(closed);
        return row;
    }
    const bool isHead = type == GroupEnum::Head;
    row.Init(0, type, isHead ? 1 : CellCountPerLine, ElementCellSize(type), isHead ? *HeadTemplate : *CellTemplate,
        GetNode(), _axis);
    // Looks the data up by index at the time of the call, so a reused row needs no new callback.
    row.ItemCallback = [this](int index, GroupEnum, int column, Node& cell) {
        Guarded("List item", [&] { Fill(_rowValueList[index], column, cell); });
    };
    return row;
}

void LoopGrid::_OpenRow(const GroupData& data)
{
    GroupRow& row = _groupRowList.emplace_back(_FetchRow(data.Type));
    // The index goes in before the data, because the cell callback finds its values by it.
    row.UpdateIndex(data.Index);
    row.SetPos(ElementPos(data));
    row.SetData(data.Data);
    // The new row can reach beyond the content that the view has measured.
    sv->InvalidateBounds();
}

void QoLoopScrollGrid::SetData(std::vector<int> dataList)
{
    // Makes each call replace the list. The grouped variant only adds, so there the caller begins
    // with `BeforeSetData`.
    BeforeSetData();
    AddGroup(std::nullopt, std::move(dataList));
}

void QoLoopScrollGrid::Fill(const GroupData& row, int column, Node& cell)
{
    OnCellUpdateCallback(row.CellIndex + column, row.Data[column], cell);
}

void QoLoopMarqueeGrid2::Fill(const GroupData& row, int column, Node& cell)
{
    if (row.Type == GroupEnum::Head) {
        OnHeadUpdateCallback(row.GroupIndex, row.GroupName, cell);
    } else {
        OnCellUpdateCallback(row.GroupIndex, row.GroupName, row.CellIndex + column, row.Data[column], cell);
    }
}
