/*
 * Computes a place on a container's box and moves the node there. `_placedFor` remembers the
 * display version of the last placing: the setters reset it to 0, and `OnLateFrame` places again
 * when it differs from the current one. With `_once` set, a container that moves by itself isn't
 * followed until then.
 */
#include "engine/widget/Anchor.h"

#include "engine/input/Input.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"

void Anchor::Describe(Settings& settings)
{
    settings("side", _side, kPivotNames);
    settings("container", _container);
    settings("offset", _offset);
    settings("once", _once);
}

void Anchor::SetSide(Pivot side)
{
    _side = side;
    _placedFor = 0;
}

void Anchor::SetOffset(Vec2 offset)
{
    _offset = offset;
    _placedFor = 0;
}

void Anchor::SetRunsOnlyOnce(bool once)
{
    _once = once;
    _placedFor = 0;
}

void Anchor::OnLateFrame()
{
    if (!_once || _placedFor != Interface::Version()) {
        Place();
    }
}

void Anchor::Place()
{
    _placedFor = Interface::Version();
    const Rect box = ContainerBox();
    // For a box from (0, 0) to (200, 100), a `PivotSide` of (1, 0) gives (100, 50) + (100, 0) =
    // (200, 50). The offset is added in world axes, so the container's turn or scale doesn't
    // affect it.
    const Vec2 place = box.Center() + PivotSide(_side) * box.Size() * 0.5f + _offset;
    if (!(GetNode().WorldPosition() == place)) {
        GetNode().SetWorldPosition(place);
    }
}

Rect Anchor::ContainerBox() const
{
    Maybe<Node> container = _container.Get();
    if (const auto& byDefault = Input::GetHooks().anchorContainer; !container && byDefault) {
        container = byDefault();
    }
    if (container) {
        if (const Maybe<Widget> widget = container->Get<Widget>()) {
            return Bounds::Moved(container->Matrix(), widget->LocalBox());
        }
        if (const Maybe<DepthGroup> group = container->Get<DepthGroup>(); group && group->Clips()) {
            return Bounds::Moved(container->Matrix(), group->ClipBox());
        }
    }
    // Reached also by a container without a widget or a clipping group: it gets a box of the
    // display's size in its own plane.
    const Node& plane = container ? *container : Interface::Root();
    return Bounds::Moved(plane.Matrix(), Rect::Around({}, Interface::Size()));
}
