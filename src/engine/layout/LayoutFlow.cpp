/*
 * Places a parent's pieces round its middle. Line first sets the flowing pieces in a row, column
 * or pile round the origin; Arrange then pushes them to their side of a given size, or takes their
 * box plus padding as the size. Pieces with a place or side of their own follow, measured by that
 * box, and covering ones come last, when the box is final. Pieces are changed in place, nodes and
 * box together.
 */
#include "engine/layout/LayoutFlow.h"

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

/// Makes room for `added`, which may have no width or height yet.
void Enclose(std::optional<Rect>& box, const Rect& added) { box = box ? box->With(added.min).With(added.max) : added; }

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
    const std::optional<Vec2> inner = size ? std::optional(*size - padding * 2) : std::nullopt;
    std::optional<Rect> box = Line(flowing, inner);
    if (size) {
        // With a side of -1, an inner width of 100 and a line of 40, the line's middle goes to -30
        // and its edge to -50.
        const Rect line = box.value_or(Rect());
        const Vec2 shift = PivotSide(from) * (*inner - line.Size()) * 0.5f - line.Center();
        for (LayoutPiece* piece : flowing) {
            piece->Shift(shift);
        }
        box = Rect::Around({}, *size);
    } else if (box) {
        box = Rect { box->min - padding, box->max + padding };
    }
    for (LayoutPiece& piece : pieces) {
        if (piece.at.empty() && !piece.side) {
            continue;
        }
        const Rect parent = box.value_or(Rect());
        Vec2 place = ParsePlace(piece.at, parent.Size());
        if (piece.side) {
            place += parent.Center() + PivotSide(*piece.side) * (parent.Size() - piece.box.Size()) * 0.5f
                - piece.box.Center();
        }
        piece.Shift(place);
        // Without a given size a placed piece widens the box, and the percentages of the next one
        // measure the widened box.
        if (!size) {
            Enclose(box, piece.box);
        }
    }
    for (LayoutPiece& piece : pieces) {
        if (piece.covers && piece.at.empty() && !piece.side) {
            piece.Shift(box.value_or(Rect()).Center() - piece.box.Center());
        }
    }
    return box.value_or(Rect());
}

/// Puts the pieces side by side (or one over the other) round the origin. Nothing when there are none.
std::optional<Rect> LayoutFlow::Line(std::vector<LayoutPiece*>& pieces, std::optional<Vec2> size) const
{
    const Vec2 along = direction == Direction::Row ? Vec2 { 1, 0 }
        : direction == Direction::Column           ? Vec2 { 0, -1 }
                                                   : Vec2();
    // In a pile both directions count as across, so align works in both.
    const Vec2 across { along.x == 0 ? 1.f : 0.f, along.y == 0 ? 1.f : 0.f };
    // Columns run towards smaller y; the minus makes their heights count as positive.
    const auto lengthOf = [along](Vec2 s) { return s.x * along.x - s.y * along.y; };
    Vec2 widest;
    float length = 0;
    for (const LayoutPiece* piece : pieces) {
        const Vec2 own = piece->box.Size();
        widest = { std::max(widest.x, own.x), std::max(widest.y, own.y) };
        length += lengthOf(own);
    }
    const float gaps = direction == Direction::Over || pieces.empty() ? 0 : static_cast<float>(pieces.size()) - 1;
    // Pieces of 60 in all with two gaps in a room of 100 lie 20 apart; too little room gives 0,
    // not an overlap.
    const float space = spreads && size && gaps > 0 ? std::max((lengthOf(*size) - length) / gaps, 0.f) : gap;

    std::optional<Rect> box;
    // Pieces of 40 and 20 with a gap of 12 take 72: they reach from -36 to 36, with their middles
    // at -16 and 26.
    float start = -(length + gaps * space) / 2;
    for (LayoutPiece* piece : pieces) {
        const Vec2 own = piece->box.Size();
        const Vec2 place = along * (start + lengthOf(own) / 2) + PivotSide(align) * (widest - own) * 0.5f * across;
        piece->Shift(place - piece->box.Center());
        start += lengthOf(own) + space;
        Enclose(box, piece->box);
    }
    return box;
}
