/*
 * Scrolls content by moving its own node and shifting the group's clip offset the other way, so
 * the window stays in place while the content passes under it. Shift does both, and the other ways
 * to move end there. Reach tells how far the content may go from where it is now; drags, glides
 * and the wheel are held to it. Touches, the wheel and code choose a motion, and OnLateFrame
 * carries it on frame by frame until EndMotion reports the stop. Bounds are measured when first
 * asked for and kept until InvalidateBounds.
 */
#include "engine/controls/ScrollView.h"

#include "engine/controls/ScrollBar.h"
#include "engine/input/TouchArea.h"
#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/DepthGroup.h"

namespace {

constexpr std::string_view kMovements[] = { "horizontal", "vertical", "both", "custom" };
constexpr float kEndStiffness = 16; // of the spring at the content's ends
constexpr float kTargetStiffness = 12; // and of the one that leads to a place
constexpr float kPull = 0.55f; // share of a pull that the content follows beyond its end, at first
constexpr float kTapSpeed = 80; // a tap on a faster list only stops it
constexpr float kWheelStep = 110;
constexpr float kFree = 1e7f;

/// Beyond its end the content follows less and less and never further than a window's length.
float Resist(float pull, float length)
{
    // A small pull counts with the share kPull, a long one with less: in a window of 1000, a pull
    // of 1000 shows as about 355.
    const float shown = (1 - 1 / (std::abs(pull) * kPull / length + 1)) * length;
    return std::copysign(shown, pull);
}

float Unresist(float shown, float length)
{
    // The inverse of Resist. The cap keeps the division below away from 0, as a share of 1 would
    // stand for an endless pull.
    const float share = std::min(std::abs(shown) / length, 0.95f);
    return std::copysign((1 / (1 - share) - 1) * length / kPull, shown);
}

/// From `min` to `max` the window stays filled. Moves on from 0 by `move`, which counts in full between the two.
float PullAxis(float move, float min, float max, float length)
{
    // The range is relative to the present place, so 0 lies outside it when the content is beyond
    // an end. What shows there is turned back into the full pull before the move is added;
    // otherwise the resistance would be applied again with each movement. From an end, a move of
    // 100 beyond it in a window of 1000 shows as about 52.
    const float before = std::clamp(0.f, min, max);
    const float pulled = before + Unresist(-before, length) + move;
    const float end = std::clamp(pulled, min, max);
    return end + Resist(pulled - end, length);
}

/// The same for something that glides: returns the distance and changes the speed.
float GlideAxis(float coast, float& speed, float min, float max, float seconds)
{
    const float end = std::clamp(coast, min, max);
    const bool outside = min > 0 || max < 0;
    // Also catches a coast of 0, so the division below is reached just with a coast that ran past
    // an end.
    if (!outside && end == coast) {
        return coast;
    }
    // The time that is left after it came to the end belongs to the spring there.
    const float left = outside ? seconds : seconds * (1 - end / coast);
    // The spring works on the distance from this nearest allowed place. Content already outside
    // starts at that distance, content that has just arrived starts at 0 with its speed and swings
    // beyond.
    const float rest = std::clamp(0.f, min, max);
    Spring spring { outside ? -rest : 0, speed };
    spring.Follow(0, kEndStiffness, 1, left);
    // Close and slow enough, it is put exactly on its place with speed 0, which RunGlide waits for
    // to end the motion.
    const bool settled = outside && spring.AtRest(0, 0.5f);
    speed = settled ? 0 : spring.speed;
    return (outside ? rest : end) + (settled ? 0 : spring.value);
}

}

void ScrollView::Describe(Settings& settings)
{
    settings("movement", _movement, kMovements);
    settings("custom", _custom);
    settings("pivot", _pivot, kPivotNames);
    settings("scrollable", _scrollable);
    settings("restricts", _restricts);
    settings("pullsWhenFitting", _pullsWhenFitting);
    settings("centersWhenFitting", _centersWhenFitting);
    settings("horizontalBar", _horizontalBar);
    settings("verticalBar", _verticalBar);
}

void ScrollView::OnCreate()
{
    // Makes the depth group if the node has none yet.
    Group();
    GetNode().GetOrAdd<TouchArea>(); // the gaps between the content's widgets
    // A bar on the same node serves if none is set, for the vertical axis when the view moves that
    // way.
    if (const Maybe<ScrollBar> own = GetNode().Get<ScrollBar>(); own && !_horizontalBar && !_verticalBar) {
        (Factors().y != 0 ? _verticalBar : _horizontalBar) = *own;
    }
    for (const Ref<ScrollBar>& bar : { _horizontalBar, _verticalBar }) {
        if (bar) {
            bar->_view = this;
            bar->_vertical = bar == _verticalBar;
        }
    }
}

void ScrollView::OnDisable()
{
    // A count left over would keep OnLateFrame from treating the content as at rest later on.
    _holding = 0;
    _finger = -1;
    Stop();
}

DepthGroup& ScrollView::Group() const { return GetNode().GetOrAdd<DepthGroup>(); }
Rect ScrollView::Window() const { return Group().ClipBox(); }

void ScrollView::SetScrollable(bool scrollable)
{
    _scrollable = scrollable;
    // OnScroll ignores this finger from now on.
    if (!scrollable && _finger >= 0) {
        _finger = -1;
        _motion = Motion::Glide; // back, should it be pulled beyond its end
    }
}

// --- the content

void ScrollView::SetPages(Node* pages)
{
    _pages = pages;
    InvalidateBounds();
}

const Rect& ScrollView::ContentBounds()
{
    // Shifting does not make the bounds stale: they are in the node's own coordinates, and it is
    // the window that moves in those.
    if (!_boundsValid) {
        _boundsValid = true;
        _bounds = Measure().value_or(Rect());
    }
    return _bounds;
}

std::optional<Rect> ScrollView::Measure() const
{
    std::optional<Rect> bounds;
    const auto add = [&](const Rect& box) { bounds = bounds ? bounds->With(box.min).With(box.max) : box; };
    const Node& content = _pages ? *_pages : GetNode();
    for (size_t i = 0; i < content.ChildCount(); ++i) {
        const Node& child = *content.Child(i);
        // A page counts as one whole window around its middle, whatever its widgets cover, so the
        // first and the last page can be centred too. Inactive pages take no room.
        if (_pages && child.Active()) {
            add(Rect::Around(MiddleOf(child), Window().Size()));
        } else if (const auto below = Bounds::Below(child, GetNode()); below && !_pages) {
            add(*below);
        }
    }
    return bounds;
}

Vec2 ScrollView::MiddleOf(const Node& child) const
{
    const Maybe<Widget> widget = child.Get<Widget>();
    return GetNode().ToLocal(child.ToWorld(widget ? widget->LocalBox().Center() : Vec2 {}));
}

Vec2 ScrollView::ConstrainOffset(Vec2 min, Vec2 max) const
{
    const Rect window = Window();
    const auto axis = [](float low, float high, float windowLow, float windowHigh) {
        // One move lines up the lower edges, the other the upper ones, and the result is the
        // smallest move that lands between them. Content from 150 to 650 in a window from 100 to
        // 300 gives -50 and -350, so it moves by -50. For content that fits the two swap order,
        // hence the min and max.
        const float a = windowLow - low;
        const float b = windowHigh - high;
        return std::clamp(0.f, std::min(a, b), std::max(a, b));
    };
    return { axis(min.x, max.x, window.min.x, window.max.x), axis(min.y, max.y, window.min.y, window.max.y) };
}

Vec2 ScrollView::Factors() const
{
    switch (_movement) {
    case Movement::Horizontal:
        return { 1, 0 };
    case Movement::Vertical:
        return { 0, 1 };
    case Movement::Both:
        return { 1, 1 };
    case Movement::Custom:
        break;
    }
    return _custom;
}

/// Where content that fits the window comes to rest, from -1 to 1 on each axis.
Vec2 ScrollView::RestingSide() const { return _centersWhenFitting ? Vec2 {} : PivotSide(_pivot); }

/// How far the content may move from where it is now, on each axis to either side.
Rect ScrollView::Reach()
{
    const Rect& content = ContentBounds();
    const Rect window = Window();
    const Vec2 low = window.min - content.min;
    const Vec2 high = window.max - content.max;
    const Vec2 side = RestingSide();
    const auto axis = [&](float a, float b, float share, float factor, float& min, float& max) {
        if (factor == 0) {
            min = max = 0;
        } else if (!_restricts) {
            min = -kFree;
            max = kFree;
        } else if (a < b && _pullsWhenFitting) {
            // Content that fits has a single resting place, so a pull either way counts as beyond
            // the end and springs back. Content of 100 in a window of 300 with the starts aligned
            // has a = 0 and b = 200; a share of 0.5 rests it at 100.
            min = max = a + (b - a) * share;
        } else {
            min = std::min(a, b);
            max = std::max(a, b);
        }
    };
    Rect reach;
    axis(low.x, high.x, (side.x + 1) / 2, Factors().x, reach.min.x, reach.max.x);
    axis(low.y, high.y, (side.y + 1) / 2, Factors().y, reach.min.y, reach.max.y);
    return reach;
}

void ScrollView::OnArranged()
{
    // Only marks the change; measuring and placing wait for OnLateFrame.
    InvalidateBounds();
    _arranged = true;
}

// --- moving it from code

void ScrollView::Shift(Vec2 distance, bool updateBars)
{
    if (!(distance == Vec2 {})) {
        // The distance is in the node's own coordinates and its position in the parent's, hence
        // the scale. At scale 2 a shift of 10 moves the node by 20 and the clip offset by -10. If
        // one changed without the other, the window would travel with the content.
        GetNode().SetPosition(GetNode().Position() + distance * GetNode().Scale());
        Group().SetClipOffset(Group().ClipOffset() - distance);
    }
    if (updateBars) {
        UpdateScrollBars();
    }
}

void ScrollView::MoveRelative(Vec2 distance)
{
    // Tells OnLateFrame that a place was chosen, so the first arrangement does not reset it.
    _placed = true;
    Shift(distance);
}

void ScrollView::ResetPosition()
{
    Stop();
    InvalidateBounds();
    const Vec2 side = PivotSide(_pivot);
    // Turns sides from -1 to 1 into amounts from 0 to 1. The y is flipped, as amounts count from
    // the top: side 1 becomes 0.
    SetDragAmount((side.x + 1) / 2, (1 - side.y) / 2);
}

Vec2 ScrollView::DragAmount()
{
    const Rect& content = ContentBounds();
    const Rect window = Window();
    // With content of 1000 in a window of 400, 600 are hidden; 150 of them above the window make
    // 0.25. While the content is pulled beyond an end, the amount leaves the range from 0 to 1.
    const Vec2 hidden = content.Size() - window.Size();
    return { hidden.x > 0 ? (window.min.x - content.min.x) / hidden.x : 0,
        hidden.y > 0 ? (content.max.y - window.max.y) / hidden.y : 0 };
}

void ScrollView::SetDragAmount(float x, float y, bool updateBars)
{
    _placed = true;
    const Rect& content = ContentBounds();
    if (content.Empty()) {
        return;
    }
    const Rect window = Window();
    const Vec2 hidden = content.Size() - window.Size();
    const Vec2 side = RestingSide();
    // An axis on which the content fits ignores the wish and takes its resting side.
    const Vec2 amount { hidden.x > 0 ? x : (side.x + 1) / 2, hidden.y > 0 ? y : (1 - side.y) / 2 };
    const Vec2 factors = Factors();
    const Vec2 distance { window.min.x - content.min.x - hidden.x * amount.x,
        window.max.y - content.max.y + hidden.y * amount.y };
    // A motion that went on would carry the content away from the place set here.
    Stop();
    Shift({ factors.x != 0 ? distance.x : 0, factors.y != 0 ? distance.y : 0 }, updateBars);
}

void ScrollView::UpdateScrollBars(bool measureContent)
{
    if (measureContent) {
        InvalidateBounds();
    }
    if (!_horizontalBar && !_verticalBar) {
        return;
    }
    const Vec2 amount = DragAmount();
    const Vec2 content = ContentBounds().Size();
    const Vec2 window = Window().Size();
    if (_horizontalBar) {
        // Content shorter than the window gives more than 1, which the bar clamps.
        _horizontalBar->Follow(amount.x, content.x > 0 ? window.x / content.x : 1);
    }
    if (_verticalBar) {
        _verticalBar->Follow(amount.y, content.y > 0 ? window.y / content.y : 1);
    }
}

bool ScrollView::RestrictWithinBounds(bool instant, bool horizontal, bool vertical)
{
    const Rect& content = ContentBounds();
    const Vec2 back = ConstrainOffset(content.min, content.max);
    const Vec2 distance { horizontal && Factors().x != 0 ? back.x : 0, vertical && Factors().y != 0 ? back.y : 0 };
    // Tiny distances count as in place. The result tells whether the content had to be moved or
    // sent back.
    if (content.Empty() || distance.Length() < 0.1f) {
        return false;
    }
    if (instant) {
        Stop();
        Shift(distance);
    } else {
        SpringTo(GetNode().Position() + distance * GetNode().Scale());
    }
    return true;
}

// The position is in the parent's coordinates, like the node's own. A callback still waiting is
// replaced without being called, and the speed in _glide is kept, so a new target bends a running
// motion instead of restarting it.
void ScrollView::SpringTo(Vec2 position, Callback<> arrived)
{
    _placed = true;
    _motion = Motion::Spring;
    _target = position;
    _arrived = std::move(arrived);
}

void ScrollView::CenterOn(const Node& child, bool instant, Callback<> arrived)
{
    const Vec2 wish = Window().Center() - MiddleOf(child);
    const Rect reach = Reach();
    // A child near an end comes as close to the middle as the ends allow.
    const Vec2 distance { std::clamp(wish.x, reach.min.x, reach.max.x), std::clamp(wish.y, reach.min.y, reach.max.y) };
    if (instant) {
        Stop();
        MoveRelative(distance);
        // Called directly, because Stop has left no motion whose end could call it.
        arrived();
    } else {
        SpringTo(GetNode().Position() + distance * GetNode().Scale(), std::move(arrived));
    }
}

void ScrollView::Stop()
{
    _motion = Motion::None;
    _glide = {};
    // Dropped without a call: an interrupted motion has not arrived.
    _arrived = nullptr;
}

// --- under fingers

bool ScrollView::CanScroll(Vec2 axis) const
{
    if (!_scrollable || Vec2::Dot(Factors(), axis) == 0) {
        return false;
    }
    // Measuring fills the cached bounds, so a const method needs the cast.
    const Vec2 hidden = const_cast<ScrollView*>(this)->ContentBounds().Size() - Window().Size();
    return _pullsWhenFitting || !_restricts || Vec2::Dot(hidden, axis) > 0.5f;
}

void ScrollView::OnHold(Touch& touch, bool down)
{
    if (down) {
        ++_holding;
        InvalidateBounds();
        if (_scrollable && _motion != Motion::None) {
            // Has to be asked before Stop clears the speed. A slow glide also stops, but the tap
            // still counts as a click.
            if (_motion == Motion::Spring || _glide.speed.Length() > kTapSpeed) {
                touch.CancelClick();
            }
            Stop();
            // The finger holds the content at once, without waiting for OnScrollStart.
            _finger = touch.finger;
        }
        return;
    }
    // OnDisable may have set the count to 0 while fingers were still down.
    _holding = std::max(_holding - 1, 0);
    if (touch.finger == _finger) {
        _finger = -1;
        _glide.Release();
        // Even without speed it glides, as that is what brings content back from beyond an end and
        // then reports the stop.
        _motion = Motion::Glide;
        onDragFinished();
    }
}

void ScrollView::OnScrollStart(Touch& touch)
{
    // The click is lost even when the view is not scrollable.
    touch.CancelClick();
    if (_scrollable) {
        _finger = touch.finger; // a later finger takes over
        onDragStarted();
    }
}

void ScrollView::OnScroll(Touch& touch)
{
    if (touch.finger != _finger) {
        return;
    }
    // Turns the movement from world to node coordinates; the factors drop a locked axis or scale a
    // custom one.
    const Vec2 move = GetNode().Matrix().Inverse().Direction(touch.movement) * Factors();
    const Rect reach = Reach();
    // At least 1, since Resist and Unresist divide by it.
    const Vec2 length { std::max(Window().Size().x, 1.f), std::max(Window().Size().y, 1.f) };
    // Gets the finger's own movement, before the resistance beyond an end reduces it.
    _glide.Pull(move);
    Shift(
        { PullAxis(move.x, reach.min.x, reach.max.x, length.x), PullAxis(move.y, reach.min.y, reach.max.y, length.y) });
}

/// For who listens a turn is a drag, and one at the end of a list that loads more a pull beyond it.
void ScrollView::OnWheel(float steps)
{
    const Vec2 factors = Factors();
    const Vec2 wish = factors.y != 0 ? Vec2 { 0, -steps * kWheelStep } : Vec2 { steps * kWheelStep, 0 };
    // The rest of a running spring counts too, so quick turns add up: with 60 still to go, one
    // more step of 110 aims 170 away, as far as Reach allows.
    const Vec2 onWay = _motion == Motion::Spring ? (_target - GetNode().Position()) / GetNode().Scale().x : Vec2 {};
    const Rect reach = Reach();
    const Vec2 distance { std::clamp(onWay.x + wish.x, reach.min.x, reach.max.x),
        std::clamp(onWay.y + wish.y, reach.min.y, reach.max.y) };
    const bool leadsOn = (distance - onWay).Length() > 1;
    // At an end and at rest the wheel gives one resisted pull, and the glide takes it back.
    if (!leadsOn && _pullsWhenFitting && _motion == Motion::None) {
        Shift({ PullAxis(wish.x, reach.min.x, reach.max.x, std::max(Window().Size().x, 1.f)),
            PullAxis(wish.y, reach.min.y, reach.max.y, std::max(Window().Size().y, 1.f)) });
        _motion = Motion::Glide;
        onDragFinished();
        return;
    }
    if (leadsOn) {
        onDragStarted();
    }
    SpringTo(GetNode().Position() + distance * GetNode().Scale());
}

// --- on its own

void ScrollView::OnLateFrame()
{
    if (_arranged && GetNode().WorldScale().x != 0) { // at the start of its growth a screen has no size to measure
        _arranged = false;
        InvalidateBounds();
        const bool rests = _motion == Motion::None && _holding == 0;
        const Vec2 hidden = (ContentBounds().Size() - Window().Size()) * Factors();
        // Until a place was chosen, the content starts at its pivot. Content that fits and is
        // centred is placed anew after each arrangement, unless it is moving or held.
        if (!_placed || (rests && _centersWhenFitting && hidden.x <= 0 && hidden.y <= 0)) {
            ResetPosition();
        } else if (rests && _restricts) {
            RestrictWithinBounds(false); // the content has become shorter
        }
        UpdateScrollBars();
    }
    const float seconds = Clock::UnscaledDelta();
    if (_finger >= 0 || _motion == Motion::Glide) {
        Pictures::Instance().KeepMoving();
    }
    // A finger goes before the other motions. OnScroll does the moving then, and here the glide
    // just follows the time.
    if (_finger >= 0) {
        _glide.Track(seconds);
    } else if (_motion == Motion::Glide) {
        RunGlide(seconds);
    } else if (_motion == Motion::Spring) {
        RunSpring(seconds);
    }
}

void ScrollView::RunGlide(float seconds)
{
    const Rect reach = Reach();
    const Vec2 coast = _glide.Coast(seconds);
    Vec2& speed = _glide.speed;
    // GlideAxis also changes the speed, through the reference.
    Shift({ GlideAxis(coast.x, speed.x, reach.min.x, reach.max.x, seconds),
        GlideAxis(coast.y, speed.y, reach.min.y, reach.max.y, seconds) });
    // Asked again, because the shift has changed what is left on either side. The glide ends when
    // it has no speed and nothing to go back.
    const Rect left = Reach();
    const Vec2 back { std::clamp(0.f, left.min.x, left.max.x), std::clamp(0.f, left.min.y, left.max.y) };
    if (speed == Vec2 {} && back.Length() < 0.1f) {
        EndMotion();
    }
}

void ScrollView::RunSpring(float seconds)
{
    const Vec2 position = GetNode().Position();
    // The speed stays in _glide between frames, which is how the spring goes on smoothly.
    Spring x { position.x, _glide.speed.x };
    Spring y { position.y, _glide.speed.y };
    x.Follow(_target.x, kTargetStiffness, 1, seconds);
    y.Follow(_target.y, kTargetStiffness, 1, seconds);
    _glide.speed = { x.speed, y.speed };
    const bool arrived = x.AtRest(_target.x, 0.5f) && y.AtRest(_target.y, 0.5f);
    // The last step lands exactly on the target instead of up to half a unit beside it.
    const Vec2 next = arrived ? _target : Vec2 { x.value, y.value };
    Shift((next - position) / GetNode().Scale().x);
    if (arrived) {
        EndMotion();
    }
}

void ScrollView::EndMotion()
{
    // Taken out before Stop, which would drop it, and called after, so the callback can start a
    // new motion that is not wiped out again.
    const Callback<> arrived = std::exchange(_arrived, nullptr);
    Stop();
    Guarded("Scroll view", [&] { arrived(); });
    onStoppedMoving();
}
