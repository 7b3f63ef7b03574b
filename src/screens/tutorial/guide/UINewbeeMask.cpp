/*
 * Turns anchors into points measured from the display's middle, so a share of 0.5 with 10 pixels
 * gives 10, and cuts the hole between two such corners.
 */
#include "screens/tutorial/guide/UINewbeeMask.h"

#include "engine/widget/Interface.h"

Vec2 UINewbeeMask::PointAt(Vec2 horizontalAnchor, Vec2 verticalAnchor)
{
    const Vec2 share { horizontalAnchor.x - 0.5f, verticalAnchor.x - 0.5f };
    return Interface::Size() * share + Vec2 { horizontalAnchor.y, verticalAnchor.y };
}

void UINewbeeMask::UpdateMaskAnchor(Vec2 left, Vec2 right, Vec2 bottom, Vec2 top)
{
    SetHole({ PointAt(left, bottom), PointAt(right, top) });
}
