/*
 * Turns drags along a track into a value from 0 to 1 and sizes and places the thumb to match.
 * SetValue also scrolls the attached view, while the view reports its own movement through Follow,
 * which just redraws the bar.
 */
#include "engine/controls/ScrollBar.h"

#include "engine/controls/ScrollView.h"
#include "engine/input/TouchArea.h"

namespace {

constexpr float kShortestThumb = 40;

}

void ScrollBar::Describe(Settings& settings)
{
    settings("vertical", _vertical);
    settings("thumb", _thumb);
}

void ScrollBar::SetValue(float value)
{
    _value = std::clamp(value, 0.f, 1.f);
    if (_view) {
        const Vec2 amount = _view->DragAmount();
        // The false keeps the view from calling Follow in return; the other axis keeps its amount.
        _view->SetDragAmount(_vertical ? amount.x : _value, _vertical ? _value : amount.y, false);
    }
    Show();
}

void ScrollBar::SetBarSize(float size)
{
    _size = std::clamp(size, 0.f, 1.f);
    Show();
}

void ScrollBar::Follow(float value, float size)
{
    _value = std::clamp(value, 0.f, 1.f);
    SetBarSize(size);
}

void ScrollBar::OnDrag(Touch& touch)
{
    const Maybe<Widget> track = GetNode().Get<Widget>();
    // The thumb travels over what it does not cover itself: on a track of 400 with size 0.25, a
    // drag of 300 is the whole way.
    const float length = track ? (_vertical ? track->Height() : track->Width()) * (1 - _size) : 0;
    if (length > 1) {
        touch.CancelClick();
        SetValue(_value + (_vertical ? -touch.movement.y : touch.movement.x) / length);
    }
}

void ScrollBar::Show()
{
    const Maybe<Widget> track = GetNode().Get<Widget>();
    if (!track || !_thumb) {
        return;
    }
    _thumb->GetNode().SetActive(_size < 0.999f);
    const Rect box = track->LocalBox();
    const float whole = _vertical ? track->Height() : track->Width();
    // The inner min keeps the lower bound from passing the upper one on a track shorter than the
    // shortest thumb.
    const float length = std::clamp(whole * _size, std::min(kShortestThumb, whole), whole);
    const float start = (whole - length) * _value;
    _vertical ? _thumb->SetHeight(length) : _thumb->SetWidth(length);
    // Upright, the value counts from the top, where y is largest.
    const Vec2 middle = _vertical ? Vec2 { box.Center().x, box.max.y - start - length / 2 }
                                  : Vec2 { box.min.x + start + length / 2, box.Center().y };
    _thumb->GetNode().SetPosition(middle - _thumb->LocalBox().Center());
}
