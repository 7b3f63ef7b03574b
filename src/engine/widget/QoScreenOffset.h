#pragma once

#include "engine/object/Node.h"

/// Moves what is anchored to the left or right inward on displays wider than 16:9, whose edges may hold a notch or be
/// round.
class QoScreenOffset : public Component {
public:
    static bool IsHairHead(); // the display is wider than 16:9
    /// How far, in design pixels: half of the display's extra width, at most 40.
    static float OffSet();

    void OnCreate() override;
    void OnFrame() override;

private:
    void Apply();

    uint32_t _appliedFor = 0; // version of the display
};
