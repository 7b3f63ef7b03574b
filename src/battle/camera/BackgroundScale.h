#pragma once

#include "engine/object/Node.h"

/// A far layer of the background, named "2" or "3": it follows the camera a little and shrinks as the view closes in.
class BackgroundScale : public Component {
public:
    void OnCreate() override;
    void OnLateFrame() override;

private:
    /// `way`: the share of the way to its new size that it goes at once.
    void Follow(float way);

    float move_rate = 0.6f; // 0: it stays
    float ScaleKey = 0.75f; // in the nearest view
    Vec2 initPos;
};
