/*
 * Builds the triangles for one picture in one box: cut into nine, tiled, partly filled or as a
 * wedge. Box y goes up while uv y goes down, so the top of the box is paired with uv.min.y.
 * AddPart narrows box and uv in the object itself before it hands on to AddSliced or AddWhole, so
 * a later call on the same object would start from the narrowed ones.
 */
#include "engine/widget/PictureMesh.h"

void PictureMesh::AddSliced()
{
    const Vec2 size = box.Size();
    const float sides = picture.corner * 2;
    const float ends = picture.cornerTop + picture.cornerBottom;
    if (sides <= 0 && ends <= 0) {
        AddWhole();
        return;
    }
    // All corners shrink alike, so that round ones stay round.
    const float scale = std::min({ 1.f, size.x / std::max(sides, 1.f), size.y / std::max(ends, 1.f) });
    // Corners of 20 in a box 30 wide: the scale is 30 / 40 = 0.75, each corner becomes 15 and the
    // middle column has no width.
    const float side = picture.corner * scale;
    const float xs[] = { box.min.x, box.min.x + side, box.max.x - side, box.max.x };
    const float ys[]
        = { box.max.y, box.max.y - picture.cornerTop * scale, box.min.y + picture.cornerBottom * scale, box.min.y };
    // What is stretched keeps at least a pixel of the picture, also when the corners take all of it.
    const auto inner = [](float from, float to, float corner, float farCorner, float length) {
        const float missing = std::max(1 - (length - corner - farCorner), 0.f) / 2;
        const float pixel = (to - from) / length;
        return std::pair(from + (corner - missing) * pixel, to - (farCorner - missing) * pixel);
    };
    // A picture 40 wide with corners of 20 has no middle: missing is 0.5, and the cuts fall at
    // 19.5 and 20.5 pixels.
    const auto [left, right] = inner(uv.min.x, uv.max.x, picture.corner, picture.corner, picture.size.x);
    const auto [top, bottom] = inner(uv.min.y, uv.max.y, picture.cornerTop, picture.cornerBottom, picture.size.y);
    const float us[] = { uv.min.x, left, right, uv.max.x };
    const float vs[] = { uv.min.y, top, bottom, uv.max.y };
    Vertex vertices[16];
    uint32_t indices[54];
    size_t count = 0;
    for (uint32_t i = 0; i < 16; ++i) {
        const uint32_t x = i % 4;
        const uint32_t y = i / 4;
        vertices[i] = { { xs[x], ys[y] }, { us[x], vs[y] }, color };
        // Cells without width or height are left out, so count may stay below the 54 of nine full
        // cells.
        if (x < 3 && y < 3 && xs[x] < xs[x + 1] && ys[y] > ys[y + 1]) {
            for (const uint32_t vertex : { i, i + 1, i + 5, i, i + 5, i + 4 }) {
                indices[count++] = vertex;
            }
        }
    }
    list.AddTriangles(picture.texture, vertices, { indices, count });
}

void PictureMesh::AddTiled()
{
    // At least 4, or a picture without size would keep the loops from ending.
    const Vec2 step = { std::max(picture.size.x, 4.f), std::max(picture.size.y, 4.f) };
    for (float top = box.max.y; top > box.min.y + 0.01f; top -= step.y) {
        // A picture 50 wide in a box of 120 gives tiles of 50, 50 and 20, the last with 0.4 of the
        // texture's width. The 0.01 keeps rounding from adding a sliver at the end.
        for (float left = box.min.x; left < box.max.x - 0.01f; left += step.x) {
            const Rect tile { { left, std::max(top - step.y, box.min.y) },
                { std::min(left + step.x, box.max.x), top } };
            const Vec2 share = { tile.Size().x / step.x, tile.Size().y / step.y };
            AddPiece(tile, { uv.min, uv.min + (uv.max - uv.min) * share });
        }
    }
}

void PictureMesh::AddPart(float amount, bool vertical, bool inverted)
{
    if (amount <= 0) {
        return;
    }
    const Vec2 size = box.Size();
    // An amount of 0.25 in a box 200 wide takes 150 off the right, or off the left when inverted.
    const Vec2 gone = vertical ? Vec2 { 0, size.y * (1 - amount) } : Vec2 { size.x * (1 - amount), 0 };
    if (inverted) {
        box.min += gone;
    } else {
        box.max -= gone;
    }
    if (picture.corner > 0) {
        AddSliced();
        return;
    }
    const Vec2 texture = uv.max - uv.min;
    if (vertical) {
        (inverted ? uv.max.y : uv.min.y) += (inverted ? -1 : 1) * texture.y * (1 - amount);
    } else {
        (inverted ? uv.min.x : uv.max.x) += (inverted ? 1 : -1) * texture.x * (1 - amount);
    }
    AddWhole();
}

void PictureMesh::AddWedge(float amount, float turn, bool inverted)
{
    // In a box from 0 to 1: from the centre of the turn outwards, the start at the left or top, then clockwise.
    const Vec2 center = { turn > 90 ? 0.5f : 0.f, turn > 180 ? 0.5f : 0.f };
    // Turns of 90 and 360 start straight up from their centre, one of 180 starts to the left.
    const float start = turn > 90 && turn <= 180 ? 180.f : 90.f;
    const auto edge = [&](float degrees) {
        const Vec2 direction = Rotate({ 1, 0 }, degrees);
        const auto reach = [](float from, float along) {
            // A direction almost along an axis doesn't meet the other axis's sides within the box;
            // without the limit, rounding could give a reach of 0.
            return std::abs(along) < 1e-4f ? 1e6f : ((along > 0 ? 1 : 0) - from) / along;
        };
        return center + direction * std::min(reach(center.x, direction.x), reach(center.y, direction.y));
    };
    const float sweep = std::clamp(amount, 0.f, 1.f) * turn;
    std::vector<float> angles = { 0 };
    // A box corner inside the sweep needs a point of its own, or the triangle would cut it off.
    // With a turn of 360 and an amount of 0.25 the sweep is 90 and the upper right corner lies at
    // 45, so the points are at 0, 45 and 90.
    for (const Vec2 corner : { Vec2 { 0, 0 }, { 0, 1 }, { 1, 1 }, { 1, 0 } }) {
        const Vec2 to = corner - center;
        const float angle = std::fmod(start - std::atan2(to.y, to.x) * kDegrees + 720, 360.f);
        if (to.LengthSquared() > 0 && angle > 0 && angle < sweep) {
            angles.push_back(angle);
        }
    }
    angles.push_back(sweep);
    // The fan joins neighbours, so the angles must ascend; the corners were not found in that
    // order.
    std::ranges::sort(angles);

    const auto vertex = [&](Vec2 at) {
        // Mirrored before place and texture are derived from it, so the wedge runs the other way
        // but the picture isn't flipped.
        at.x = inverted ? 1 - at.x : at.x;
        return Vertex { box.min + at * box.Size(),
            { uv.min.x + at.x * (uv.max.x - uv.min.x), uv.max.y - at.y * (uv.max.y - uv.min.y) }, color };
    };
    std::vector<Vertex> vertices = { vertex(center) };
    std::vector<uint32_t> indices;
    for (const float angle : angles) {
        const auto next = static_cast<uint32_t>(vertices.size());
        vertices.push_back(vertex(edge(start - angle)));
        if (next > 1) {
            indices.insert(indices.end(), { 0, next - 1, next });
        }
    }
    if (sweep > 0) {
        list.AddTriangles(picture.texture, vertices, indices);
    }
}
