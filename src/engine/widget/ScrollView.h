#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Handlers.h"
#include "engine/widget/Widget.h"

class DepthGroup;
class ScrollBar;

/// Moves what lies below its node behind the clip region of the depth group on the same node: 1:1 under the finger, on
/// with its speed after the release, and back with a spring where the content ends. Scrolling moves the node one way
/// and the clip region the other, so the window stays where it is.
class ScrollView : public Component, public Scroller {
public:
    enum class Movement { Horizontal, Vertical, Both, Custom };

    Movement GetMovement() const { return _movement; }
    void SetMovement(Movement movement) { _movement = movement; }
    /// For custom movement: how far the content follows on each axis.
    Vec2 CustomMovement() const { return _custom; }
    void SetCustomMovement(Vec2 factors) { _custom = factors; }
    /// Where content that is smaller than the window rests, and where a reset starts.
    Pivot ContentPivot() const { return _pivot; }
    void SetContentPivot(Pivot pivot) { _pivot = pivot; }
    /// Off: the finger and the wheel don't move it; code still does.
    bool Scrollable() const { return _scrollable; }
    void SetScrollable(bool scrollable);
    /// Holds the content at its ends.
    bool Restricts() const { return _restricts; }
    void SetRestricts(bool restricts) { _restricts = restricts; }
    /// Content that fits the window can be pulled all the same (for lists that load more when pulled).
    void SetPullsWhenFitting(bool pulls) { _pullsWhenFitting = pulls; }

    /// The content's box in local coordinates; measured when needed after a change.
    const Rect& ContentBounds();
    void InvalidateBounds() { _boundsValid = false; }
    /// The window in local coordinates.
    Rect Window() const;
    DepthGroup& Group() const;

    /// To the start, at rest.
    void ResetPosition();
    /// Moves the content by design pixels, without regard to its ends.
    void MoveRelative(Vec2 distance);
    /// How far it is scrolled on each axis: 0 at the left or top, 1 at the other end.
    Vec2 DragAmount();
    /// At once. Scroll bars follow unless told not to.
    void SetDragAmount(float x, float y, bool updateBars = true);
    void UpdateScrollBars(bool measureContent = false);
    /// Back within its ends, where needed on the given axes. True when it had to move.
    bool RestrictWithinBounds(bool instant, bool horizontal = true, bool vertical = true);
    /// How far a box of the content has to move so that the window is filled as well as it can be.
    Vec2 ConstrainOffset(Vec2 min, Vec2 max) const;

    /// Glides until the node stands at `position`, then calls `arrived`.
    void SpringTo(Vec2 position, Callback<> arrived = nullptr);
    /// A child's middle to the window's middle, within the content's ends unless `beyondEnds`.
    void CenterOn(const Node& child, bool instant = false, bool beyondEnds = false);
    void Stop();
    bool Held() const { return _held > 0; }
    bool Moving() const { return _motion != Motion::None; }
    Vec2 Speed() const { return _speed; } // design pixels a second

    Handlers<> onDragStarted;
    Handlers<> onDragFinished; // the finger left it
    Handlers<> onStoppedMoving;

    bool CanScroll(Vec2 axis) const override;
    void OnHold(Touch& touch) override;
    void OnScrollStart(Touch& touch) override;
    void OnScroll(Touch& touch) override;
    void OnScrollEnd(Touch& touch) override;
    void OnWheel(float steps) override;

    void Describe(Settings& settings) override;
    void OnFirstFrame() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    friend class ScrollBar;
    enum class Motion { None, Glide, Spring };

    Vec2 Factors() const;
    /// How far the content is pulled beyond its ends on each axis; positive: it has to move right or up to be back.
    Vec2 Overshoot() const;
    void Glide(float seconds);
    void RunSpring(float seconds);
    void EndMotion();
    void Measure();

    Movement _movement = Movement::Vertical;
    Vec2 _custom { 1, 0 };
    Pivot _pivot = Pivot::TopLeft;
    bool _scrollable = true;
    bool _restricts = true;
    bool _pullsWhenFitting = false;
    bool _resetsAtStart = true;
    Ref<ScrollBar> _horizontalBar;
    Ref<ScrollBar> _verticalBar;

    Rect _bounds;
    bool _boundsValid = false;
    int _held = 0; // fingers that move it
    Motion _motion = Motion::None;
    Vec2 _speed;
    Vec2 _pulled; // by fingers since the last frame
    Vec2 _springTarget;
    Callback<> _arrived;
};
