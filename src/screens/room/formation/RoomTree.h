#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/View.h"

class CanReplacedObj;

/// The selected plan as it hangs in the room. All it shows is read anew from the player's model at each drawing.
class RoomTree final : public Component {
public:
    void OnCreate() override;

    void SetTree();
    /// Those of the layout that shows.
    const std::vector<Ref<CanReplacedObj>>& Slots() const { return _slots; }
    /// An animal of type 0 finds the first empty place.
    Maybe<Node> SlotOf(const RoomUnit& unit) const;

    /// While a unit is placed: the slots of its kind stand out, and with `pointing` hands show where it may go.
    void Highlight(bool animals, bool pointing);
    void EndHighlight();
    /// Leaves a ghost where a unit was taken off, until `EndHighlight`.
    void Lift(CanReplacedObj& slot);

private:
    View Fingers(std::string_view layout, bool animals) const;
    void SetCanUpgradeActive(bool active);
    void DrawBoard(CanReplacedObj& slot);
    void DrawAnimal(CanReplacedObj& slot);
    Routine ShowRedPoints();

    std::vector<Ref<CanReplacedObj>> _slots;
    View _shownFingers;
    RoutineHandle _redPoints;
};
