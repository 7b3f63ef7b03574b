#pragma once

#include "base/Geometry.h"
#include "base/Ref.h"

class Node;

/// One finger (or the mouse) from its press to its release. Positions are design pixels on the interface's plane.
struct Touch {
    int finger = 0;
    Vec2 position;
    Vec2 start; // where it was pressed
    Vec2 movement; // since the last event
    Ref<Node> pressed; // what it was pressed on
    Ref<Node> over; // what lies under it now
    bool dragging = false; // it has moved too far for a mere click

    Vec2 Travel() const { return position - start; }
    /// The release will not count as a click: something followed the finger.
    void CancelClick() { clickable = false; }
    bool clickable = true;
};

/// A component that takes part in what happens to its node under a finger. Every such component on the touched node is
/// told, while it runs; what one throws is logged.
class Touchable {
public:
    virtual void OnPress(Touch&, bool /*down*/) { }
    virtual void OnClick(Touch&) { }
    virtual void OnDragStart(Touch&) { }
    virtual void OnDrag(Touch&) { }
    virtual void OnDragEnd(Touch&) { }
    /// `dragged` came over this node, or left it again; the touched node itself too, also when a list takes the finger.
    virtual void OnDragOver(Touch&, Node& /*dragged*/, bool /*over*/) { }
    virtual void OnDrop(Touch&, Node& /*dragged*/) { }

protected:
    ~Touchable() = default;
};

/// A component that moves its content under the finger. Drags that begin on anything below its node are offered to it,
/// innermost first; the first that can move that way keeps the finger until the release.
class Scroller {
public:
    /// `axis` is (1,0) or (0,1).
    virtual bool CanScroll(Vec2 axis) const = 0;
    /// A finger came down on something inside, or left again, whoever it moved meanwhile.
    virtual void OnHold(Touch&, bool /*down*/) { }
    virtual void OnScrollStart(Touch&) { }
    virtual void OnScroll(Touch&) = 0;
    virtual void OnWheel(float /*steps*/) { }

protected:
    ~Scroller() = default;
};
