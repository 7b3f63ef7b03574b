/*
 * Sizes a speech bubble from its label's printed text, then places both within it.
 */
#include "screens/social/chat/Bubble.h"

#include "engine/widget/Label.h"

Vec2 FitBubble(View bubble, View label, bool onRight, Vec2 inset)
{
    constexpr Vec2 kRim { 20, 13 }, kSmallest { 64, 56 };
    Label& words = *label.Get<Label>();
    Widget& ground = *bubble.Get<Widget>();
    const Vec2 text = words.PrintedSize();
    // A text of 100 by 20 without inset gives 140 by 56, since 20 + 26 is below the smallest
    // height.
    const Vec2 size { std::max(text.x + inset.x + 2 * kRim.x, kSmallest.x),
        std::max(std::max(text.y, inset.y) + 2 * kRim.y, kSmallest.y) };
    ground.SetPivot(Pivot::TopLeft);
    ground.SetSize(size);
    bubble.GetNode().SetPosition({ onRight ? -size.x : 0, 0 });
    words.SetPivot(Pivot::Left);
    label.GetNode().SetPosition({ kRim.x + inset.x, 2 - size.y / 2 });
    return size;
}
