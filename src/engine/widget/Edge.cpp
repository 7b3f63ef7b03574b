/*
 * Shifts the node by the space that the display has beyond the design size, each frame and only by
 * what changed.
 */
#include "engine/widget/Edge.h"

#include "engine/widget/Anchor.h"
#include "engine/widget/Interface.h"
#include "engine/widget/QoScreenOffset.h"

void Edge::OnFrame()
{
    constexpr Vec2 kLaidOutFor { 1280, 720 };
    const Vec2 beyond = (Interface::Size() - kLaidOutFor) * 0.5f - Vec2 { QoScreenOffset::OffSet(), 0 };
    const Maybe<Anchor> region = GetNode().GetAbove<Anchor>(); // it follows a side itself
    const Vec2 side = PivotSide(_side), followed = region ? PivotSide(region->Side()) : Vec2 {};
    const bool middle = _side == Pivot::Center;
    // With 160 beyond on each side, a right edge under an anchor on the left moves by (1 + 1) *
    // 160 = 320.
    const Vec2 wanted { side.x == 0 && !middle ? 0 : (side.x - followed.x) * beyond.x,
        side.y == 0 && !middle ? 0 : (side.y - followed.y) * beyond.y };
    if (!(wanted == _moved)) {
        GetNode().SetPosition(GetNode().Position() + wanted - std::exchange(_moved, wanted));
    }
}
