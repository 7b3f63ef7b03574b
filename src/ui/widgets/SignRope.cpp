/*
 * Moves the rope late in each frame so that its lower end meets the lowest active sign beside it.
 */
#include "ui/widgets/SignRope.h"

#include "engine/widget/Widget.h"

void SignRope::OnLateFrame()
{
    constexpr float kHalfSign = 103;
    const Vec2 place = GetNode().Position();
    const Node& column = *GetNode().Parent();
    std::optional<float> lowest;
    for (size_t i = 0; i < column.ChildCount(); ++i) {
        const Node& sign = *column.Child(i);
        if (sign.Active() && sign.Find("SP_Selected") && std::abs(sign.Position().x - place.x) < kHalfSign) {
            lowest = std::min(lowest.value_or(sign.Position().y), sign.Position().y);
        }
    }
    if (lowest) {
        // Half the height turns an end into a centre: lowest -200 and height 600 give 100.
        GetNode().SetPosition({ place.x, *lowest + GetNode().Get<Widget>()->Height() / 2 });
    }
}
