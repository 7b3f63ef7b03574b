#pragma once

#include "screens/room/UnitPage.h"

/// A unit beside the hero that it can become.
class UnitChangePage final : public UnitPage {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void Change();
    Routine DelayChangeFinished();

    int _oldChangePower = 0;
};
