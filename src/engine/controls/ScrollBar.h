#pragma once

#include "engine/input/Touch.h"
#include "engine/widget/Widget.h"

class ScrollView;

/// Shows how far a scroll view is scrolled and how much of it shows. Setting its value scrolls the view.
class ScrollBar : public Component, public Touchable {
public:
    float Value() const { return _value; } // 0 at the start of the content, 1 at its end
    void SetValue(float value);
    void SetBarSize(float size);

    void Describe(Settings& settings) override;
    void OnDrag(Touch& touch) override;

private:
    friend class ScrollView;
    void Follow(float value, float size);
    void Show();

    float _value = 0;
    float _size = 1;
    bool _vertical = true;
    Ref<Widget> _thumb;
    Ref<ScrollView> _view;
};
