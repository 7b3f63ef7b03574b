#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Handlers.h"
#include "engine/widget/Widget.h"

/// A bar with a value from 0 to 1: its fill widget is as wide (or tall) as the value says. With a thumb, or when told
/// so, a finger sets the value; otherwise it just shows progress.
class Slider : public Component, public Touchable, public Scroller {
public:
    float Value() const { return _value; }
    void SetValue(float value, bool notify = true);
    /// Values snap to this many equal steps; 0: none.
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
    Rect Track() const;
    void Show();

    float _value = 0;
    int _steps = 0;
    bool _vertical = false;
    bool _inverted = false;
    bool _touchable = false;
    Ref<Widget> _fill;
    Ref<Node> _thumb;
    float _fullLength = 0; // of the fill, at 1
};
