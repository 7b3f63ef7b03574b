#pragma once

#include "screens/room/UnitPage.h"

/// Turns souls into as much of a unit's stock as its next level lacks.
class UnitSoulBox final : public UnitPage {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    int CostCount() const;
    void Exchange();
};
