#pragma once

#include "screens/room/formation/RoomLists.h"
#include "ui/kit/View.h"

class ScrollView;
class UI_MyroomNew;

/// The list beside the tree: the units that wait for a place, those still locked, and the pieces.
class RoomUnitList final : public Component {
public:
    /// Draws nothing yet.
    void SelectFirstTab();
    /// All of it, in the order of power again unless it keeps its own.
    void RefreshGoods(bool keepsOrder = false);
    /// Fills a <RoomCell>, in the list or over a slot.
    void ShowUnitCell(View cell, const RoomUnit& unit);
    void SetScrollable(bool scrollable);
    void ScrollToStart();
    const std::vector<RoomUnit>& Units() const { return _units; }

    void OnCreate() override;

private:
    void OnClickSelecte(RoomLists::SelecteType tab);
    void OnClickSwitch();
    void MarkTab(RoomLists::SelecteType tab);
    void RefreshAnimalsAndBoards();
    void RefreshPieces();
    void RefreshLockedAnimalsAndBoards(size_t cellsAbove);
    void RefreshOwnCounts();
    UI_MyroomNew& Room() const;

    View _list;
    Vec2 _firstRow; // below the counts and the order
    RoomLists::SelecteType currentSelecteType = RoomLists::SelecteType::Null;
    RoomLists::Order _order = RoomLists::Order::Power;
    std::vector<RoomUnit> _units;
};
