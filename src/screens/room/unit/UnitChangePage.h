#pragma once

#include "screens/room/UnitPage.h"

/// A unit beside the hero that it can become.
class UnitChangePage final : public UnitPage {
public:
    void OpenChange(const RoomUnit& unit);
    void Refresh() override;

private:
    void Initialize() override;
    void Change();
    Routine DelayChangeFinished();

    RoomUnit _unit; // in the form that it had when the page opened
    int _oldChangePower = 0;
};
