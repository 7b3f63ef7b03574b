#pragma once

#include "engine/input/Touch.h"
#include "engine/object/Handlers.h"
#include "engine/object/Motion.h"
#include "engine/widget/Widget.h"

#include <optional>

class DepthGroup;
class ScrollBar;

/// Moves what lies below its node behind the clip region of the depth group on the same node: with the finger, on with
/// its speed after the release, and back with a spring where the content ends. Scrolling moves the node one way and the
/// clip region the other, so the window stays where it is.
class ScrollView : public Component, public Scroller {
public:
    enum class Movement { Horizontal, Vertical, Both, Custom };

    Movement GetMovement() const { return _movement; }
    void SetMovement(Movement movement) { _movement = movement; }
    /// For custom movement: how far the content follows on each axis.
    Vec2 CustomMovement() const { return _custom; }
    /// Where a reset starts, and where content that fits the window rests unless its layout has it centred.
    Pivot ContentPivot() const { return _pivot; }
    void SetContentPivot(Pivot pivot) { _pivot = pivot; }
    /// Off: fingers and the wheel don't move it; code still does.
    bool Scrollable() const { return _scrollable; }
    void SetScrollable(bool scrollable);
    /// Content that fits the window can be pulled all the same, for lists that load more when pulled.
    void SetPullsWhenFitting(bool pulls) { _pullsWhenFitting = pulls; }
    /// It ends where the first and the last child of `pages` stand in the window's middle. Null: where the content
    /// does.
    void SetPages(Node* pages);
    DepthGroup& Group() const;

    // --- the content, in local coordinates

    /// Round all active widgets below; measured when needed after a change.
    const Rect& ContentBounds();
    /// For who moves or changes the content by hand; grids and tables tell it themselves.
    void InvalidateBounds() { _boundsValid = false; }
    Rect Window() const;
    /// How a box has to move so that it lies in the window or, where it is larger, fills it.
    Vec2 ConstrainOffset(Vec2 min, Vec2 max) const;

    // --- moving it from code

    /// To the start, at rest.
    void ResetPosition();
    /// By so many units, without regard to the content's ends.
    void MoveRelative(Vec2 distance);
    /// How far it is scrolled on each axis: 0 at the left and the top, 1 at the other end.
    Vec2 DragAmount();
    void SetDragAmount(float x, float y, bool updateBars = true);
    void UpdateScrollBars(bool measureContent = false);
    /// Back to where the window is filled, on the given axes. False when it was there.
    bool RestrictWithinBounds(bool instant, bool horizontal = true, bool vertical = true);
    /// Glides until its node stands at `position`, then calls `arrived`.
    void SpringTo(Vec2 position, Callback<> arrived = nullptr);
    /// The child's middle to the window's middle, as near as the content's ends allow.
    void CenterOn(const Node& child, bool instant = false, Callback<> arrived = nullptr);
    /// Where a child's middle is, in local coordinates.
    Vec2 MiddleOf(const Node& child) const;
    void Stop();

    bool Held() const { return _holding > 0; }
    bool Moving() const { return _motion != Motion::None; }
    Vec2 Speed() const { return _glide.speed; } // units a second

    Handlers<> onDragStarted;
    Handlers<> onDragFinished; // the finger that moved or stopped it has left
    Handlers<> onStoppedMoving;

    bool CanScroll(Vec2 axis) const override;
    void OnHold(Touch& touch, bool down) override;
    void OnScrollStart(Touch& touch) override;
    void OnScroll(Touch& touch) override;
    void OnWheel(float steps) override;

    void Describe(Settings& settings) override;
    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;

private:
    friend class Layout;
    enum class Motion { None, Glide, Spring };

    void OnArranged();
    std::optional<Rect> Measure() const;
    Vec2 Factors() const;
    Vec2 RestingSide() const;
    Rect Reach();
    void Shift(Vec2 distance, bool updateBars = true);
    void RunGlide(float seconds);
    void RunSpring(float seconds);
    void EndMotion();

    Movement _movement = Movement::Vertical;
    Vec2 _custom { 1, 0 };
    Pivot _pivot = Pivot::TopLeft;
    bool _scrollable = true;
    bool _restricts = true;
    bool _pullsWhenFitting = false;
    bool _centersWhenFitting = false;
    Ref<Node> _pages;
    Ref<ScrollBar> _horizontalBar;
    Ref<ScrollBar> _verticalBar;

    Rect _bounds;
    bool _boundsValid = false;
    bool _arranged = false; // a layout inside has placed its children
    bool _placed = false; // somebody has said where it starts

    int _holding = 0; // fingers
    int _finger = -1; // the one that moves it
    Motion _motion = Motion::None;
    Glide _glide;
    Vec2 _target; // of a spring: the node's position
    Callback<> _arrived;
};
