/*
 * Turns a touch position into a value from 0 to 1 and lays out the fill and the thumb to match.
 * Presses and drags both end in SetValue, which clamps, snaps, redraws and notifies, so fingers
 * and code follow the same rules.
 */
#include "engine/controls/Slider.h"

#include "engine/input/TouchArea.h"

void Slider::Describe(Settings& settings)
{
    settings("value", _value);
    settings("steps", _steps);
    settings("vertical", _vertical);
    settings("fill", _fill);
    settings("thumb", _thumb);
}

void Slider::OnCreate()
{
    if (_thumb) {
        GetNode().GetOrAdd<TouchArea>();
    }
    if (_fill) {
        // Measured before the first Show, which resizes the fill: from then on its box no longer
        // tells where 1 is.
        const Rect box = _fill->LocalBox();
        const Vec2 place = _fill->GetNode().Position();
        _full = { place + box.min, place + box.max };
    }
    Show();
}

void Slider::SetValue(float value)
{
    value = std::clamp(value, 0.f, 1.f);
    if (_steps > 0) {
        // With 4 steps 0.6 becomes round(2.4) / 4 = 0.5. A drag that stays within one step
        // therefore notifies nobody.
        value = std::round(value * static_cast<float>(_steps)) / static_cast<float>(_steps);
    }
    if (value != _value) {
        _value = value;
        Show();
        onChange(value);
    }
}

void Slider::OnPress(Touch& touch, bool down)
{
    if (!_thumb) {
        return;
    }
    if (down) {
        SetFromTouch(touch);
    } else {
        onReleased();
    }
}

bool Slider::CanScroll(Vec2 axis) const { return _thumb && (_vertical ? axis.y : axis.x) != 0; }

void Slider::OnScroll(Touch& touch)
{
    touch.CancelClick();
    SetFromTouch(touch);
}

void Slider::SetFromTouch(const Touch& touch)
{
    const Maybe<Widget> track = GetNode().Get<Widget>();
    const Rect box = track ? track->LocalBox() : _full;
    // A finger beyond the track gives less than 0 or more than 1, which SetValue clamps.
    const Vec2 place = GetNode().ToLocal(touch.position) - box.min;
    const Vec2 size = box.Size();
    if (!box.Empty()) {
        SetValue(_vertical ? place.y / size.y : place.x / size.x);
    }
}

void Slider::Show()
{
    const Vec2 size = _full.Size();
    const Vec2 shown = _vertical ? Vec2 { size.x, size.y * _value } : Vec2 { size.x * _value, size.y };
    if (_fill) {
        // It grows from the left or the bottom, wherever its own pivot is.
        _fill->GetNode().SetActive(_value > 0);
        _fill->SetSize(shown);
        // Only after SetSize, as the corner depends on the size.
        _fill->GetNode().SetPosition(_full.min - _fill->LocalBox().min);
    }
    if (_thumb) {
        const Vec2 end = _full.min + shown;
        _thumb->SetPosition(_vertical ? Vec2 { _full.Center().x, end.y } : Vec2 { end.x, _full.Center().y });
    }
}
