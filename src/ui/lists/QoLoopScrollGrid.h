#pragma once

#include "ui/lists/GroupRow.h"

/// Values in rows below a scroll view, in groups that may begin with a head. Only the rows between `TopLeft` and
/// `BottomRight` have nodes: one that leaves is used again for one that comes, and a new one is made when none is free.
class LoopGrid : public Component {
public:
    void BeforeSetData();
    /// Cuts the values into rows.
    void AfterSetData();
    /// Fills all rows anew.
    void Reflesh();
    void OnFrame() override;

    Ref<ScrollView> sv; // else the nearest above
    Ref<Node> CellTemplate, HeadTemplate;
    int CellCountPerLine = 6;
    Vec2 CellSize { 130, 130 }, HeadSize;
    Vec2 OffSet; // of the first row
    Vec2 TopLeft, BottomRight; // the window, in the coordinates of the view's parent

protected:
    void AddGroup(std::optional<std::string> name, std::vector<int> values);
    virtual void Fill(const GroupData& row, int column, Node& cell) = 0;

private:
    struct Group {
        std::optional<std::string> name; // with one it has a head
        std::vector<int> values;
    };

    void ConvertTo(int groupIndex, float& offset);
    float Length(const GroupData& row) const;
    float ElementPos(const GroupData& row) const { return _axis.vertical ? row.Offset : -row.Offset; }
    /// Across the list.
    float ElementCellSize(GroupEnum type) const { return _axis.Across(type == GroupEnum::Head ? HeadSize : CellSize); }
    GroupRow _FetchRow(GroupEnum type);
    void _OpenRow(const GroupData& data);
    void CloseRowsOutside(int first, int end);

    ScrollAxis _axis;
    std::vector<Group> _groups;
    std::vector<GroupData> _rowValueList;
    std::vector<GroupRow> _groupRowList, _closedRows;
};

/// One plain list.
class QoLoopScrollGrid : public LoopGrid {
public:
    void SetData(std::vector<int> dataList);

    Callback<int, int, Node&> OnCellUpdateCallback; // the value's place, the value, the cell

private:
    void Fill(const GroupData& row, int column, Node& cell) override;
};

/// Named groups, each below its head.
class QoLoopMarqueeGrid2 : public LoopGrid {
public:
    void SetData(std::string keyName, std::vector<int> dataList) { AddGroup(std::move(keyName), std::move(dataList)); }

    Callback<int, const std::string&, Node&> OnHeadUpdateCallback; // the group's place, its name, the head
    Callback<int, const std::string&, int, int, Node&> OnCellUpdateCallback; // … the value's place, the value, the cell

private:
    void Fill(const GroupData& row, int column, Node& cell) override;
};
