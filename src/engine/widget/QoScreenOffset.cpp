/*
 * Shifts a node's anchor inward from the left or right edge on displays wider than 16:9, at
 * creation and when the interface's version changes.
 */
#include "engine/widget/QoScreenOffset.h"

#include "engine/widget/Anchor.h"
#include "engine/widget/Interface.h"

bool QoScreenOffset::IsHairHead() { return Interface::Screen().x / Interface::Screen().y > 1.7777778f; }

float QoScreenOffset::OffSet()
{
    const Vec2 display = Interface::Screen();
    const float width = display.x / (display.y / 720);
    // 1300 × 720 gives min(80, 20) * 0.5 = 10; from a width of 1360 on it stays at 40.
    return IsHairHead() ? std::trunc(std::min(80.f, width - 1280) * 0.5f) : 0;
}

void QoScreenOffset::OnCreate()
{
    if (!GetNode().Get<Anchor>()) {
        Log::Error("{0}不需要这个脚本", GetNode().Name());
    }
    Apply();
}

void QoScreenOffset::OnFrame()
{
    if (_appliedFor != Interface::Version()) {
        Apply();
    }
}

void QoScreenOffset::Apply()
{
    _appliedFor = Interface::Version();
    const Maybe<Anchor> anchor = GetNode().Get<Anchor>();
    // Without an anchor, or with one in the middle, side is 0 and nothing moves.
    if (const float side = anchor ? PivotSide(anchor->Side()).x : 0; side != 0) {
        anchor->SetOffset({ -side * OffSet(), anchor->Offset().y });
    }
}
