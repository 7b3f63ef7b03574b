#pragma once

#include "base/Callback.h"
#include "engine/object/Node.h"

#include <string_view>

/// One line of `FloatWord`. Its layout has three tweens: turning it in, fading it out, and pushing it up.
class FloatWordItem : public Component {
public:
    void Show(std::string_view content, Vec2 position, Callback<> on_click, float duration, float Alphadelay);
    /// Rises into a slot: 0 is where new lines appear.
    void PlayTPositon(int idx);
    void Hide();

    void OnCreate() override;

private:
    void OnTRotateFinish();
    Routine PlayTAlpha();
    void FitGround();

    Vec2 _start; // of slot 0
    RoutineHandle _fade;
    float _reading = 0; // seconds until it fades
};
