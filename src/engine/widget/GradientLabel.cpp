/*
 * Lets Label fill the list, then tints the vertices that are pure white.
 */
#include "engine/widget/GradientLabel.h"

void GradientLabel::SetGradient(Color top, Color bottom)
{
    _top = top;
    _bottom = bottom;
    MarkChanged();
}

void GradientLabel::FillGeometry(DrawList& list)
{
    constexpr uint32_t kWhite = 0xFFFFFF; // without its opacity
    Label::FillGeometry(list);
    const std::span<Vertex> vertices = list.EditVertices();
    for (size_t i = 0; i < vertices.size(); ++i) {
        if ((vertices[i].color & kWhite) == kWhite) {
            const bool upper = i % 4 < 2; // each letter is a quad
            // The set upper bits keep the letter's own opacity: 0x80FFFFFF with a packed colour of
            // 0xFF112233 becomes 0x80112233.
            vertices[i].color &= PackColor(upper ? _top : _bottom) | ~kWhite;
        }
    }
}
