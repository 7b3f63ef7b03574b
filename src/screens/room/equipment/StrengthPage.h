#pragma once

#include "screens/room/equipment/EvolvementFrame.h"

/// What the next level of strengthening brings and takes.
class StrengthPage final : public EvolvementPage {
public:
    void ShowEvolvementStrong();

private:
    void ShowAttributes();
    void ShowCost();
};
