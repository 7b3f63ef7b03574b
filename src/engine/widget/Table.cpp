/*
 * Lays children out in two passes: the first measures them and finds the widest of each column and
 * the tallest of each row, the second walks the cells and places each child in its own.
 */
#include "engine/widget/Table.h"

#include "engine/widget/Bounds.h"

#include <algorithm>
#include <numeric>

void Table::Describe(Settings& settings)
{
    Layout::Describe(settings);
    settings("columns", _columns);
    settings("padding", _padding);
    settings("cellPivot", _cellPivot, kPivotNames);
    settings("upward", _upward);
}

void Table::Arrange(const std::vector<Node*>& children)
{
    // Without a column count all children share one row; at least 1 avoids dividing by zero when
    // there are none.
    const size_t columns = _columns > 0 ? static_cast<size_t>(_columns) : std::max<size_t>(children.size(), 1);
    std::vector<Rect> boxes; // round each child's own origin
    std::vector<float> widths(columns);
    // Rounded up: 7 children in 3 columns need 3 rows.
    std::vector<float> heights((children.size() + columns - 1) / columns);
    for (size_t i = 0; i < children.size(); ++i) {
        const Rect box = Bounds::Below(*children[i], GetNode()).value_or(Rect());
        boxes.push_back({ box.min - children[i]->Position(), box.max - children[i]->Position() });
        widths[i % columns] = std::max(widths[i % columns], box.Size().x + _padding.x * 2);
        heights[i / columns] = std::max(heights[i / columns], box.Size().y + _padding.y * 2);
    }
    const auto sum
        = [](const std::vector<float>& lengths) { return std::accumulate(lengths.begin(), lengths.end(), 0.f); };
    const Vec2 size { sum(widths), sum(heights) };
    const Vec2 side = PivotSide(_pivot);
    // A 200 by 100 block with side (0, 0) starts at (-100, 50).
    const Vec2 start { -size.x * (side.x + 1) / 2, size.y * (1 - side.y) / 2 }; // the block's upper left corner

    Vec2 corner = start;
    for (size_t i = 0; i < children.size(); ++i) {
        const Vec2 cell { widths[i % columns], heights[i / columns] };
        // Mirrors the rows within the block: with a start of 0 and heights 30 and 20, their tops
        // are -20 and 0.
        const float top = _upward ? 2 * start.y - size.y - corner.y + cell.y : corner.y;
        const Vec2 room = (cell - _padding * 2 - boxes[i].Size()) * 0.5f;
        const Vec2 middle = Vec2 { corner.x, top } + cell * Vec2 { 0.5f, -0.5f } + PivotSide(_cellPivot) * room;
        // A child's origin need not be its box's middle.
        children[i]->SetPosition(middle - boxes[i].Center());
        const bool lineEnds = (i + 1) % columns == 0;
        corner = lineEnds ? Vec2 { start.x, corner.y - cell.y } : Vec2 { corner.x + cell.x, corner.y };
    }
}
