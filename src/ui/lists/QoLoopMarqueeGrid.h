#pragma once

#include "ui/lists/GroupRow.h"

/// Rows that wander through a scroll view without end: one that has left comes in again behind the last with the next
/// values. The template of a cell is the child "TV_Prefab".
class QoLoopMarqueeGrid : public Component {
public:
    void Init();
    void SetData(std::vector<int> dataList) { _rawValueList = std::move(dataList); }
    /// Cuts the values into rows.
    void AfterSetData();
    /// Opens rows for new values. Those that wander already go on, and change when they come in again.
    void Reflesh();
    void OnFrame() override;

    Callback<int, int, Node&> OnCellUpdateCallback; // the value's place, the value, the cell
    float MoveSpeed = 30; // units a second
    int CellCountPerLine = 1;
    int CellRowCount = 6;
    Vec2 CellSize { 200, 30 };
    float maxHeight = 150; // no row comes in again nearer to the start than this

private:
    void _OnItemUpdated(int rowIndex, int colIndex, Node& cell);
    /// How far from the start it stands.
    float DistanceOf(const GroupRow& row) const;
    void OpenAt(GroupRow& row, int index, float distance);
    int NextIndex() const;

    Ref<Node> CellTemplate;
    ScrollAxis _axis;
    std::vector<int> _rawValueList;
    std::vector<GroupData> _rowValueList;
    std::vector<GroupRow> _groupRowList; // the one that leaves next is the first
};
