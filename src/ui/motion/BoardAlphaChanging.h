#pragma once

#include "engine/object/Node.h"

/// A picture on a board that pulses between full and half opacity, and fades along when the board does.
class BoardAlphaChanging : public Component {
public:
    void Describe(Settings& settings) override;
    void OnFrame() override;

    float speed = 1; // opacity a second
    bool once = false; // its node goes at the first low point

private:
    float curAlphaValue = 1;
    bool isIncreasing = false;
};
