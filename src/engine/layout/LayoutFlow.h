#pragma once

#include "engine/object/Template.h"
#include "engine/widget/Widget.h"

#include <optional>
#include <string>
#include <vector>

/// A part of a layout on its way into its parent: one node, or several that a row, column or pile keeps together.
struct LayoutPiece {
    std::vector<NodeTemplate> nodes; // round the piece's own origin
    Rect box; // what they take up, round the same origin
    std::string at; // "x,y" from the middle of the parent or from its side, in pixels or percent; empty: in the flow
    std::optional<Pivot> side; // of the parent, which it touches from the inside
    bool covers = false; // as large as its parent, behind or above what flows
    bool waits = false; // for its parent's size

    void Shift(Vec2 distance);
};

/// How a parent places the children that don't say where they want to be.
struct LayoutFlow {
    enum class Direction { Over, Row, Column };

    Direction direction = Direction::Over;
    float gap = 12;
    bool spreads = false; // the gaps fill the room
    Pivot align = Pivot::Center; // of the pieces to each other
    Pivot from = Pivot::Center; // where in the parent they lie together
    Vec2 padding;

    /// Moves all pieces to their places in a parent of `size`, or one that takes the size they need. Returns its box.
    Rect Arrange(std::vector<LayoutPiece>& pieces, std::optional<Vec2> size) const;

private:
    std::optional<Rect> Line(std::vector<LayoutPiece*>& pieces, std::optional<Vec2> size) const;
};
