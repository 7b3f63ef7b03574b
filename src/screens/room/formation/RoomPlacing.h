#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/View.h"

#include <optional>

class CanReplacedObj;
class UI_MyroomNew;

/// The gestures that build the formation: picking a cell or a slot, and dragging either onto the tree.
class RoomPlacing final : public Component {
public:
    /// Lets a cell of the list be picked and dragged.
    void BindCell(View cell, const RoomUnit& unit);
    /// Back to where nothing is picked or dragged.
    void Reset();
    bool Busy() const { return _mask.Shown(); }
    bool SlotSelected() const { return static_cast<bool>(_tempCanbeReplaceObj); }

    void OnCreate() override;

private:
    void OnClickGoods(View cell, const RoomUnit& unit);
    void OnPressGoods(bool pressed);
    void OnDragGoods(const RoomUnit& unit, Vec2 movement);
    void OnFormationClick(CanReplacedObj& slot);
    void OnPressCanReplacedObj(CanReplacedObj& slot, bool pressed);
    void OnDragCanReplacedObj(CanReplacedObj& slot);

    void BeginDrag(const RoomUnit& unit);
    void SetBlackActive(bool animals, bool pointing);
    Maybe<CanReplacedObj> CheckNewbeeRoomDrag(const RoomUnit& unit) const;
    Maybe<CanReplacedObj> CheckNormalRoomDrag(const RoomUnit& unit) const;
    Maybe<CanReplacedObj> SlotUnderFinger(bool animal) const;
    void Place(const RoomUnit& unit, CanReplacedObj& target);
    void Land(CanReplacedObj& slot);
    UI_MyroomNew& Room() const;

    View _mask, _dragImage;
    View _currentGoods; // the picked cell
    Ref<CanReplacedObj> _tempCanbeReplaceObj; // the selected or dragged slot
    Ref<Node> _popUp;
    std::optional<RoomUnit> _dragged;
    float sumDragDelta = 0; // pixels still to go to the left before a cell leaves the list
    bool canDargTree = false;
};
