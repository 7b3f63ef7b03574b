/*
 * Paints a box in one colour around a hole with rounded corners. A new hole marks the widget as
 * changed; FillGeometry then cuts the hole to the box, lays quads round it and fills its square
 * corners with small fans.
 */
#include "engine/widget/HoleMask.h"

void HoleMask::SetHole(const Rect& hole)
{
    if (!(hole == _hole)) {
        _hole = hole;
        MarkChanged();
    }
}

void HoleMask::FillGeometry(DrawList& list)
{
    const uint32_t color = PackColor(_color);
    const auto add = [&](const Rect& part) {
        const Vec2 corners[] = { { part.min.x, part.max.y }, part.max, { part.max.x, part.min.y }, part.min };
        list.AddQuad(0, corners, {}, color);
    };
    const Rect box = LocalBox();
    const Rect hole = _hole.Cut(box);
    if (hole.Empty()) {
        add(box);
        return;
    }
    // The left and right parts take the full height, the lower and upper ones just the hole's
    // width, so none overlap and a translucent colour isn't laid on twice.
    add({ box.min, { hole.min.x, box.max.y } });
    add({ { hole.max.x, box.min.y }, box.max });
    add({ { hole.min.x, box.min.y }, { hole.max.x, hole.min.y } });
    add({ { hole.min.x, hole.max.y }, { hole.max.x, box.max.y } });

    // Each corner: a fan from the corner itself to the arc that leaves it out.
    const Vec2 radius = { std::min(_corner, hole.Size().x / 2), std::min(_corner, hole.Size().y / 2) };
    if (radius.x <= 0 || radius.y <= 0) {
        return;
    }
    constexpr uint32_t kSteps = 8;
    for (const Vec2 side : { Vec2 { -1, -1 }, { -1, 1 }, { 1, 1 }, { 1, -1 } }) {
        const Vec2 corner = hole.Center() + side * hole.Size() * 0.5f;
        Vertex vertices[kSteps + 2] = { { corner, {}, color } };
        uint32_t indices[kSteps * 3];
        for (uint32_t i = 0; i <= kSteps; ++i) {
            const Vec2 onArc = Rotate({ 1, 0 }, 90.f * static_cast<float>(i) / kSteps);
            // The arc's centre is corner - side * radius. At i = 0 the point lies radius.y from
            // the corner along the upright edge, at i = 8 radius.x along the level one.
            vertices[i + 1] = { corner - side * radius * (Vec2 { 1, 1 } - onArc), {}, color };
            if (i < kSteps) {
                indices[i * 3] = 0;
                indices[i * 3 + 1] = i + 1;
                indices[i * 3 + 2] = i + 2;
            }
        }
        list.AddTriangles(0, vertices, indices);
    }
}

void HoleMask::Describe(Settings& settings)
{
    Widget::Describe(settings);
    settings("corner", _corner);
}
