#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Handlers.h"
#include "engine/widget/Widget.h"

/// A bar with a value from 0 to 1, shown by how far its fill reaches. With a thumb the player sets the value; without
/// one it is a progress bar.
class Slider : public Component, public Touchable, public Scroller {
public:
    float Value() const { return _value; }
    void SetValue(float value);
    /// The value snaps to this many equal steps; 0: to none.
    int Steps() const { return _steps; }
    void SetSteps(int steps) { _steps = steps; }
    Handlers<float> onChange;
    Handlers<> onReleased;

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnPress(Touch& touch, bool down) override;
    bool CanScroll(Vec2 axis) const override;
    void OnScroll(Touch& touch) override;

private:
    void SetFromTouch(const Touch& touch);
    void Show();

    float _value = 0;
    int _steps = 0;
    bool _vertical = false;
    Ref<Widget> _fill;
    Ref<Node> _thumb;
    Rect _full; // the fill's box at 1, in its parent's coordinates
};
