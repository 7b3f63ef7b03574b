#pragma once

#include "net/RequestGuard.h"
#include "screens/room/formation/RoomPlan.h"
#include "ui/kit/View.h"

/// The buttons of the three plans, and the request that moves equipment when the formation changes.
class RoomPlans final : public Component {
public:
    void RefreshFormationSelect();
    /// `change` alters the plans once the server has moved the equipment; after a refusal all stays as it was.
    void HandOver(const RoomPlan::HandOver& texts, Callback<> change);
    void EventChangeFormationNew();

private:
    void OnClickChangeFormation(int plan);
    void OnClickNextFormation();
    static Routine DelayResetChangeFlag();

    RequestGuard _request;
    Callback<> _change;
    RoutineHandle _rest; // after a change, while no other plan can be chosen
    int _oldFormationPower = 0;
};
