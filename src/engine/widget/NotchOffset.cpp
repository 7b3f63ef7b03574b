/*
 * Moves an anchored node inward from the left or right edge on displays wider than 16:9, and again
 * when the interface's version changes.
 */
#include "engine/widget/NotchOffset.h"

#include "engine/widget/Anchor.h"
#include "engine/widget/Interface.h"

float NotchOffset::Inward()
{
    const Vec2 display = Interface::Screen();
    const float width = display.x / (display.y / 720);
    // 2400 × 1080 gives a width of 1600, and half of min(80, 320) is 40.
    return display.x / display.y > 1.7777778f ? std::trunc(std::min(80.f, width - 1280) * 0.5f) : 0;
}

void NotchOffset::OnFrame()
{
    if (_appliedFor != Interface::Version()) {
        Apply();
    }
}

void NotchOffset::Apply()
{
    _appliedFor = Interface::Version();
    const Maybe<Anchor> anchor = GetNode().Get<Anchor>();
    if (const float side = anchor ? PivotSide(anchor->Side()).x : 0; side != 0) {
        anchor->SetOffset({ -side * Inward(), anchor->Offset().y });
    }
}
