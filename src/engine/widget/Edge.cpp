#include "engine/widget/Edge.h"

#include "engine/widget/Interface.h"
#include "engine/widget/QoScreenOffset.h"

void Edge::OnFrame()
{
    constexpr Vec2 kLaidOutFor { 1280, 720 };
    const Vec2 beyond = (Interface::Size() - kLaidOutFor) * 0.5f - Vec2 { QoScreenOffset::OffSet(), 0 };
    const Vec2 wanted = PivotSide(_side) * beyond;
    if (!(wanted == _moved)) {
        GetNode().SetPosition(GetNode().Position() + wanted - std::exchange(_moved, wanted));
    }
}
