#pragma once

#include "engine/object/Node.h"

/// A far layer of the background, named "2" or "3": it follows the camera a little and shrinks as the view closes in.
class BackgroundScale : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    float move_rate = 0.6f; // 0: it stays
    float ScaleKey = 0.75f; // in the nearest view
    Vec2 initPos;
};
