/*
 * Places the pieces of a layout and returns the box that holds them. Arrange first lines up the
 * pieces that have no place of their own, then sets those with a place or a side against the box,
 * and last centres the covering ones. Without a given size the box comes from the line and grows
 * with the placed pieces, so the covering ones must wait until it is final.
 */
#include "engine/widget/LayoutFlow.h"

namespace {

/// "12" or "30%" of `whole`.
float ParseLength(std::string_view text, float whole)
{
    return text.ends_with('%') ? NumberOr<float>(text.substr(0, text.size() - 1)) / 100 * whole : NumberOr<float>(text);
}

Vec2 ParsePlace(std::string_view text, Vec2 whole)
{
    const std::vector<std::string_view> parts = Text::SplitViews(text, ',');
    return { ParseLength(parts[0], whole.x), parts.size() > 1 ? ParseLength(parts[1], whole.y) : 0 };
}

// An empty Rect gives way to the other, so the one that a union starts from adds nothing.
Rect Union(const Rect& a, const Rect& b) { return a.Empty() ? b : b.Empty() ? a : a.With(b.min).With(b.max); }

}

void LayoutPiece::Shift(Vec2 distance)
{
    for (NodeTemplate& node : nodes) {
        node.position += distance;
    }
    box.min += distance;
    box.max += distance;
}

Rect LayoutFlow::Arrange(std::vector<LayoutPiece>& pieces, std::optional<Vec2> size) const
{
    std::vector<LayoutPiece*> flowing;
    for (LayoutPiece& piece : pieces) {
        if (piece.at.empty() && !piece.side && !piece.covers) {
            flowing.push_back(&piece);
        }
    }
    const Rect line = Line(flowing, size ? std::optional(*size - padding * 2) : std::nullopt);
    Rect box = size ? Rect::Around({}, *size) : Rect { line.min - padding, line.max + padding };
    if (size) {
        // Puts the line at one side of the free space: with 400 inside the padding, a line of 100
        // and a side of -1, its centre goes to -150 and its left edge to -200.
        const Vec2 shift = PivotSide(from) * (*size - padding * 2 - line.Size()) * 0.5f - line.Center();
        for (LayoutPiece* piece : flowing) {
            piece->Shift(shift);
        }
    }
    for (LayoutPiece& piece : pieces) {
        if (piece.at.empty() && !piece.side) {
            continue;
        }
        const Vec2 side = piece.side ? PivotSide(*piece.side) : Vec2();
        const Vec2 place = ParsePlace(piece.at, box.Size()) + side * (box.Size() - piece.box.Size()) * 0.5f;
        // With a side, the piece's centre is what gets placed; without one, the piece keeps its
        // own coordinates and is moved by the place.
        piece.Shift(piece.side ? box.Center() + place - piece.box.Center() : place);
        if (!size) {
            // Later pieces measure their percentages and sides against the grown box, so their
            // order counts.
            box = Union(box, piece.box);
        }
    }
    for (LayoutPiece& piece : pieces) {
        if (piece.covers && piece.at.empty() && !piece.side) {
            piece.Shift(box.Center() - piece.box.Center());
        }
    }
    return box;
}

/// Puts the pieces side by side (or one over the other) round the origin.
Rect LayoutFlow::Line(std::vector<LayoutPiece*>& pieces, std::optional<Vec2> size) const
{
    const Vec2 along = direction == Direction::Row ? Vec2 { 1, 0 }
        : direction == Direction::Column           ? Vec2 { 0, -1 }
                                                   : Vec2();
    const auto lengthOf = [along](Vec2 s) { return s.x * along.x - s.y * along.y; };
    Vec2 widest;
    float length = 0;
    for (const LayoutPiece* piece : pieces) {
        widest = { std::max(widest.x, piece->box.Size().x), std::max(widest.y, piece->box.Size().y) };
        length += lengthOf(piece->box.Size());
    }
    const auto gaps = static_cast<float>(pieces.size()) - 1;
    float space = gap;
    // Spreading replaces the gap: three pieces of 60 in 300 get (300 - 180) / 2 = 60 between them.
    // Pieces too long for the size touch but don't overlap.
    if (spreads && size && gaps > 0) {
        space = std::max((lengthOf(*size) - length) / gaps, 0.f);
    }
    length += direction == Direction::Over ? 0 : std::max(gaps, 0.f) * space;

    Rect box;
    // Pieces of 40 and 60 with a gap of 10 take 110: start goes from -55 to -5, and the centres
    // land on -35 and 25.
    float start = -length / 2;
    for (LayoutPiece* piece : pieces) {
        const Vec2 own = piece->box.Size();
        // For Over both parts are 1, so align works on both axes.
        const Vec2 across = Vec2 { along.x == 0 ? 1.f : 0.f, along.y == 0 ? 1.f : 0.f };
        const Vec2 place = along * (start + lengthOf(own) / 2) + PivotSide(align) * (widest - own) * 0.5f * across;
        piece->Shift(place - piece->box.Center());
        start += lengthOf(own) + space;
        box = Union(box, piece->box);
    }
    return box;
}
