/*
 * Cuts a polygon into convex pieces of at most `most` corners. Equal neighbours are dropped and
 * clockwise outlines reversed, because the tests below expect counter-clockwise corners. Then one
 * triangle after another is cut off at an ear and joined to an earlier piece where that stays
 * convex. Fewer than three corners, or an area that is zero or not finite, give no pieces.
 */
#include "engine/physics/ConvexPieces.h"

#include <algorithm>
#include <cstddef>

namespace {

using Polygon = std::vector<Vec2>;

/// Twice the area; positive when counter-clockwise.
float Bend(Vec2 a, Vec2 b, Vec2 c) { return Vec2::Cross(b - a, c - a); }

float Area(const Polygon& polygon)
{
    float area = 0;
    for (size_t i = 0; i < polygon.size(); ++i) {
        // Sums signed triangles from the origin: (0, 0), (2, 0), (2, 1) give 0 + 1 + 0 = 1, and -1
        // in the other direction.
        area += Vec2::Cross(polygon[i], polygon[(i + 1) % polygon.size()]) / 2;
    }
    return area;
}

bool IsConvex(const Polygon& polygon)
{
    const size_t count = polygon.size();
    for (size_t i = 0; i < count; ++i) {
        // Straight corners have a bend of 0 and pass.
        if (Bend(polygon[i], polygon[(i + 1) % count], polygon[(i + 2) % count]) < 0) {
            return false;
        }
    }
    return true;
}

bool IsEar(const Polygon& polygon, size_t at)
{
    const size_t count = polygon.size();
    const Vec2 a = polygon[(at + count - 1) % count];
    const Vec2 b = polygon[at];
    const Vec2 c = polygon[(at + 1) % count];
    if (Bend(a, b, c) <= 0) {
        return false;
    }
    return std::none_of(polygon.begin(), polygon.end(), [=](Vec2 p) {
        // Corners equal to a, b or c don't count, as the triangle's own are in the list too.
        // Others block the ear even on its edge.
        return !(p == a || p == b || p == c) && Bend(a, b, p) >= 0 && Bend(b, c, p) >= 0 && Bend(c, a, p) >= 0;
    });
}

/// Joins `triangle` to `piece` when they share an edge and the whole stays convex.
bool Join(Polygon& piece, const Polygon& triangle, size_t most)
{
    if (piece.size() == most) {
        return false;
    }
    for (size_t i = 0; i < piece.size(); ++i) {
        for (size_t k = 0; k < 3; ++k) {
            // Two counter-clockwise neighbours run along their shared edge in opposite directions.
            // For (0, 0), (1, 0), (1, 1) and the triangle (0, 0), (1, 1), (0, 1) this fits at i =
            // 2, k = 0, and inserting (0, 1) at the end makes the square.
            if (piece[i] == triangle[(k + 1) % 3] && piece[(i + 1) % piece.size()] == triangle[k]) {
                Polygon joined = piece;
                joined.insert(joined.begin() + static_cast<std::ptrdiff_t>(i) + 1, triangle[(k + 2) % 3]);
                if (IsConvex(joined)) {
                    piece = std::move(joined);
                    return true;
                }
            }
        }
    }
    return false;
}

}

std::vector<std::vector<Vec2>> ConvexPieces(std::vector<Vec2> polygon, size_t most)
{
    std::vector<Polygon> pieces;
    polygon.erase(std::unique(polygon.begin(), polygon.end()), polygon.end());
    const float area = Area(polygon);
    if (polygon.size() < 3 || !std::isfinite(area) || area == 0) {
        return pieces;
    }
    if (area < 0) {
        std::reverse(polygon.begin(), polygon.end());
    }
    if (polygon.size() <= most && IsConvex(polygon)) {
        pieces.push_back(std::move(polygon));
        return pieces;
    }
    while (polygon.size() >= 3) {
        size_t ear = 0;
        while (ear < polygon.size() && !IsEar(polygon, ear)) {
            ++ear;
        }
        ear %= polygon.size(); // an outline with crossings may have none: then any corner goes
        const size_t count = polygon.size();
        const Polygon triangle { polygon[(ear + count - 1) % count], polygon[ear], polygon[(ear + 1) % count] };
        // Join changes the piece that takes the triangle, and none_of stops there, so it is added
        // only once. Triangles without area are left out.
        if (Area(triangle) > 0 && std::none_of(pieces.begin(), pieces.end(), [&](Polygon& piece) {
                return Join(piece, triangle, most);
            })) {
            pieces.push_back(triangle);
        }
        // One corner goes in each round, even when its triangle was left out, so the loop ends.
        polygon.erase(polygon.begin() + static_cast<std::ptrdiff_t>(ear));
    }
    return pieces;
}
