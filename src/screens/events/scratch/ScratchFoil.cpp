/*
 * Keeps a grid of 50 by 50 grains over the picture and draws only those not yet rubbed off. Rub
 * sets the bits near a stroke, and they stay set until Restore clears them. Both mark the sprite
 * as changed, so that FillGeometry can build new quads from the bits.
 */
#include "screens/events/scratch/ScratchFoil.h"

#include "engine/widget/PictureMesh.h"

namespace {

/// The point of a box at shares of its width and height, from the upper left.
Vec2 PointOfBox(const Rect& box, float across, float down)
{
    return { std::lerp(box.min.x, box.max.x, across), std::lerp(box.max.y, box.min.y, down) };
}

}

bool ScratchFoil::Rub(Vec2 from, Vec2 to, float radius)
{
    const Rect box = LocalBox();
    const Vec2 stroke = to - from;
    // This is the squared length. The minimum of 1 avoids a division by zero when a stroke starts
    // and ends at the same point.
    const float length = std::max(stroke.LengthSquared(), 1.f);
    const auto before = _rubbed;
    for (size_t row = 0; row < kGrains; ++row) {
        for (size_t column = 0; column < kGrains; ++column) {
            const Vec2 grain = PointOfBox(box, (column + 0.5f) / kGrains, (row + 0.5f) / kGrains);
            // Projects the grain onto the stroke: from (0, 0) to (10, 0), a grain at (4, 3) gives
            // 40 / 100 = 0.4, so the nearest point is (4, 0) and the squared distance 9.
            const Vec2 nearest = Vec2::Lerp(from, to, Vec2::Dot(grain - from, stroke) / length);
            if ((grain - nearest).LengthSquared() < radius * radius) {
                _rubbed[row].set(column);
            }
        }
    }
    if (_rubbed == before) {
        return false;
    }
    MarkChanged();
    return true;
}

void ScratchFoil::Restore()
{
    _rubbed = {};
    MarkChanged();
}

float ScratchFoil::RubbedShare() const
{
    size_t grains = 0;
    for (const auto& row : _rubbed) {
        grains += row.count();
    }
    return static_cast<float>(grains) / (kGrains * kGrains);
}

/// One quad for each run of grains that are left; equal rows share theirs, so an untouched foil is a single one.
void ScratchFoil::FillGeometry(DrawList& list)
{
    const Picture& picture = Pictures::Instance().Get(SpriteName(), Width(), false);
    const auto share = [](size_t grain) { return static_cast<float>(grain) / kGrains; };
    const auto uv = [&](size_t column, size_t row) {
        return Vec2 { std::lerp(picture.uv.min.x, picture.uv.max.x, share(column)),
            std::lerp(picture.uv.min.y, picture.uv.max.y, share(row)) };
    };
    const auto at = [&](size_t column, size_t row) { return PointOfBox(LocalBox(), share(column), share(row)); };
    // Equal neighbouring rows form a band, and each band is split into runs of columns. A hole
    // over rows 5 to 9 and columns 10 to 19 gives three bands and 1 + 2 + 1 = 4 quads.
    for (size_t top = 0, bottom = 0; top < kGrains; top = bottom) {
        while (bottom < kGrains && _rubbed[bottom] == _rubbed[top]) {
            ++bottom;
        }
        for (size_t left = 0, right = 0; left < kGrains; left = right) {
            while (right < kGrains && _rubbed[top][right] == _rubbed[top][left]) {
                ++right;
            }
            if (!_rubbed[top][left]) {
                const size_t below = std::min(bottom + 1, kGrains); // overlapping rows leave no seams
                const Vec2 corners[] = { at(left, top), at(right, top), at(right, below), at(left, below) };
                list.AddQuad(picture.texture, corners, { uv(left, top), uv(right, below) }, PackColor(Tint()));
            }
        }
    }
}
