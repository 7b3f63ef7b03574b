#pragma once

#include "base/Callback.h"
#include "engine/object/Node.h"

/// Carries its node along an arc to a target in one second.
class MovingBomb : public Component {
public:
    /// A copy of a template at the field's size flies there and is gone.
    static void Send(std::string_view path, Vec2 start, Vec2 target, Callback<> arrived);
    /// `height`: of the arc above its higher end.
    void StartMove(Vec2 start, Vec2 target, Callback<> callback, bool autoDes, float height);

    void OnFrame() override;

private:
    Vec2 startPos, tTarget;
    float timer = -1;
    bool bAutoDes = false;
    float k = 1;
    Callback<> _callBack;
};
