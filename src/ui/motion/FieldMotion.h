#pragma once

#include "engine/object/Node.h"

/// A far layer of a battle's background, named "2" or "3": it follows the camera in part and grows with its view.
class BackgroundScale : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    float move_rate = 0.6f; // 0: it stands still
    float ScaleKey = 0.75f; // in the nearest view; in the widest it is 1
    Vec2 initPos;
};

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
