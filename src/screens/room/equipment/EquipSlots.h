#pragma once

#include "core/EventParam.h"
#include "core/player/GoodData.h"
#include "engine/object/Component.h"
#include "screens/room/equipment/StrongCost.h"
#include "ui/kit/View.h"

class EquipmentPage;

/// The four slots of the equipment page. A held button strengthens level after level on the screen only; letting go
/// asks the server for all of them at once.
class EquipSlots final : public Component {
public:
    void ShowEquipRightUI();
    void EventRefreshStrongTween(Maybe<EventParam> param);

    void OnFrame() override;
    void OnDisable() override { _held.reset(); }

private:
    /// What a held button has reached. It shows until the server has answered.
    struct Held {
        Ptr<GoodData> piece;
        int strongLevel = 0;
        StrongCost left;
        double stepped = 0; // when it did the last step
        bool pressing = true;
    };

    EquipmentPage& Host() const;
    View Slot(int index) const;
    void DrawPiece(View slot, const Ptr<GoodData>& piece);
    void DrawBreakButton(View button, const Ptr<GoodData>& piece);
    void OnEvolvementStrongPress(const Ptr<GoodData>& piece, bool pressed);
    void BeginHold(const Ptr<GoodData>& piece);
    void StepHold();
    void ShowStrongPressTempUI();
    void EndHold();
    void DropHold();
    void Celebrate(const std::vector<int>& uids);

    std::optional<Held> _held;
    bool _isStrongPressed = false; // this touch has been a long one, so it is no click
};
