#pragma once

#include "screens/room/equipment/EvolvementFrame.h"

/// What the next level of strengthening brings and takes.
class StrengthPage final : public EvolvementPage {
public:
    void Refresh() override;

private:
    void ShowAttributes();
    void ShowCost();
};
