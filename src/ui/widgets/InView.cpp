/*
 * Compares the node's world position with half the interface size, measured from the middle of the
 * display.
 */
#include "ui/widgets/InView.h"

#include "engine/object/Node.h"
#include "engine/widget/Interface.h"

bool IsInView(const Node& node)
{
    const Vec2 place = node.WorldPosition();
    const Vec2 edge = Interface::Size() / 2;
    return std::abs(place.x) < edge.x && std::abs(place.y) < edge.y;
}
