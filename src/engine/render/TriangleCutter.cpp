/*
 * Cuts triangles into pieces a renderer can take and keeps them until the next cut. `Cut` sends
 * pairs of triangles that form a parallelogram to `AddQuad` and the others to `AddTriangle`; both
 * append to the same two lists. New corners come from `Mix`, so position, texture and colour stay
 * in step.
 */
#include "engine/render/TriangleCutter.h"

namespace {

// Used as a step, it is so long that ceil(width / step) gives a plain box a single tile.
constexpr float kWhole = 1e9f;

// Mixes each of the four bytes by itself, for a `t` from 0 to 1. Adding 0.5 rounds: 10 and 20 at
// 0.25 give 12.5, stored as 13.
uint32_t MixColors(uint32_t a, uint32_t b, float t)
{
    if (a == b) {
        return a;
    }
    uint32_t mixed = 0;
    for (int shift = 0; shift < 32; shift += 8) {
        const auto from = static_cast<float>(a >> shift & 255);
        const auto to = static_cast<float>(b >> shift & 255);
        mixed |= static_cast<uint32_t>(from + (to - from) * t + 0.5f) << shift;
    }
    return mixed;
}

Vertex Mix(const Vertex& a, const Vertex& b, float t)
{
    return { Vec2::Lerp(a.position, b.position, t), Vec2::Lerp(a.uv, b.uv, t), MixColors(a.color, b.color, t) };
}

float Extent(std::initializer_list<Vec2> points)
{
    Rect box { *points.begin(), *points.begin() };
    for (const Vec2 point : points) {
        box = box.With(point);
    }
    return std::max(box.Size().x, box.Size().y);
}

bool IsParallelogram(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d)
{
    // The diagonals of a parallelogram halve each other, hence a + c = b + d. Lengths are squared,
    // so positions may miss by 0.1.
    return (a.position + c.position - b.position - d.position).LengthSquared() < 0.01f
        && (a.uv + c.uv - b.uv - d.uv).LengthSquared() < 1e-9f;
}

/// Neither turned, mirrored nor shaded: renderers copy such a quad as a rectangle, whatever its size.
bool IsPlainBox(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d)
{
    const auto upright
        = [](Vec2 p, Vec2 q, Vec2 r, Vec2 s) { return p.y == q.y && q.x == r.x && r.y == s.y && s.x == p.x; };
    const Vec2 agreement = (c.position - a.position) * (c.uv - a.uv); // below 0 along a mirrored axis
    return agreement.x >= 0 && agreement.y >= 0 && upright(a.position, b.position, c.position, d.position)
        && upright(a.uv, b.uv, c.uv, d.uv) && a.color == b.color && b.color == c.color && c.color == d.color;
}

/// Turned by a quarter: the software renderer would take it for a rectangle and copy its picture unturned.
bool IsOnItsSide(const Vertex& a, const Vertex& b)
{
    const Vec2 across = b.position - a.position; // where the picture's upper edge runs
    return std::abs(across.x) < std::abs(across.y) * 0.001f;
}

}

// `largestPiece` must be above 0: it divides lengths and ends the halving. `vertices` must not be
// the cutter's own list, which is emptied first.
void TriangleCutter::Cut(
    std::span<const Vertex> vertices, std::span<const uint32_t> indices, float largestPiece, float pixel)
{
    _largestPiece = largestPiece;
    _pixel = pixel;
    _vertices.clear();
    _indices.clear();
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        const uint32_t* index = &indices[i];
        const Vertex& a = vertices[index[0]];
        const Vertex& b = vertices[index[1]];
        const Vertex& c = vertices[index[2]];
        // The second triangle has to repeat corners 0 and 2 of the first, as in 0 1 2, 0 2 3.
        if (i + 5 < indices.size() && index[3] == index[0] && index[4] == index[2]
            && IsParallelogram(a, b, c, vertices[index[5]])) {
            AddQuad(a, b, c, vertices[index[5]]);
            i += 3;
        } else {
            AddTriangle(a, b, c);
        }
    }
    // Clamping comes after cutting: 0 to 2 over two equal tiles becomes 0, 1, 1. Clamped first, it
    // would be 0, 0.5, 1 and stretch the picture.
    for (Vertex& vertex : _vertices) {
        vertex.uv = { std::clamp(vertex.uv.x, 0.f, 1.f), std::clamp(vertex.uv.y, 0.f, 1.f) };
    }
}

void TriangleCutter::AddTriangle(const Vertex& a, const Vertex& b, const Vertex& c)
{
    if (Extent({ a.position, b.position, c.position }) > _largestPiece) {
        const float ab = (b.position - a.position).LengthSquared();
        const float bc = (c.position - b.position).LengthSquared();
        const float ca = (a.position - c.position).LengthSquared();
        // Turning keeps the winding, and the strict comparison lets equal sides pass instead of
        // turning forever.
        if (ab < bc || ab < ca) { // turn it until its longest side comes first
            return AddTriangle(b, c, a);
        }
        const Vertex middle = Mix(a, b, 0.5f);
        AddTriangle(a, middle, c);
        return AddTriangle(middle, b, c);
    }
    const auto first = static_cast<uint32_t>(_vertices.size());
    _vertices.insert(_vertices.end(), { a, b, c });
    _indices.insert(_indices.end(), { first, first + 1, first + 2 });
}

/// Tiles begin at whole steps: equal shares would leave gaps, because the software renderer rounds each one for itself.
void TriangleCutter::AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d)
{
    const Vec2 across = b.position - a.position;
    const Vec2 down = c.position - b.position;
    // With a limit of 100, a quad turned by 45 degrees gets steps of 50: a tile's sides (50, 50)
    // and (-50, 50) together span 100.
    const bool slanted = across.x * across.y != 0 || down.x * down.y != 0; // then both sides widen a tile
    const bool plain = IsPlainBox(a, b, c, d);
    const float step = plain ? kWhole : slanted ? _largestPiece / 2 : _largestPiece;
    const float width = std::max(std::abs(across.x), std::abs(across.y));
    const float height = std::max(std::abs(down.x), std::abs(down.y));
    const auto columns = std::max(1u, ToInt<uint32_t>(std::ceil(width / step)));
    const auto rows = std::max(1u, ToInt<uint32_t>(std::ceil(height / step)));
    // A width of 250 in steps of 100 gives 0, 0.4, 0.8 and 1. The fixed ends meet the corners
    // exactly and avoid a division by a zero length.
    const auto share = [step](uint32_t tile, uint32_t tiles, float length) {
        return tile == 0 ? 0 : tile == tiles ? 1 : static_cast<float>(tile) * step / length;
    };
    const float lean = _pixel > 0 && IsOnItsSide(a, b) ? 0.0005f : 0; // too little to be seen
    const auto first = static_cast<uint32_t>(_vertices.size());
    for (uint32_t row = 0; row <= rows; row++) {
        const float lower = share(row, rows, height);
        const Vertex left = Mix(a, d, lower);
        const Vertex right = Mix(b, c, lower);
        for (uint32_t column = 0; column <= columns; column++) {
            _vertices.push_back(Mix(left, right, share(column, columns, width)));
            if (Vec2& at = _vertices.back().position; plain && _pixel > 0) {
                // Neighbours with a common edge round it to the same place: 10.3 with a pixel of
                // 0.5 becomes 10.5.
                at = Vec2 { std::floor(at.x / _pixel + 0.5f), std::floor(at.y / _pixel + 0.5f) } * _pixel;
            } else {
                // Turns the point slightly about `a`: 200 units away from it, the shift is 0.1.
                const Vec2 fromCorner = at - a.position;
                at += Vec2 { fromCorner.y, -fromCorner.x } * lean;
            }
        }
    }
    const uint32_t stride = columns + 1;
    for (uint32_t row = 0; row < rows; row++) {
        for (uint32_t column = 0; column < columns; column++) {
            // Tiles share their corners. With 3 columns the stride is 4, so row 1, column 2 uses
            // 6, 7, 11 and 10, counted from `first`.
            const uint32_t corner = first + row * stride + column;
            _indices.insert(_indices.end(),
                { corner, corner + 1, corner + stride + 1, corner, corner + stride + 1, corner + stride });
        }
    }
}
