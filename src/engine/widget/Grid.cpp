#include "engine/widget/Grid.h"

#include <algorithm>

namespace {

constexpr std::string_view kFlows[] = { "across", "down" };

}

void Grid::Describe(Settings& settings)
{
    Layout::Describe(settings);
    settings("cell", _cell);
    settings("flow", _flow, kFlows);
    settings("perLine", _perLine);
}

void Grid::Arrange(const std::vector<Node*>& children)
{
    const int count = static_cast<int>(children.size());
    const int perLine = _perLine > 0 ? _perLine : std::max(count, 1);
    const auto place = [&](int along, int line) {
        const Vec2 cell = _flow == Flow::Across ? Vec2(float(along), float(line)) : Vec2(float(line), float(along));
        return cell * _cell * Vec2 { 1, -1 };
    };
    // The pivot is a point of the block of cells; the first cell's middle stands on the node with the top left one.
    const int lastLine = (count - 1) / perLine;
    const Vec2 far = place(std::min(perLine, count) - 1, lastLine);
    const Vec2 side = PivotSide(_pivot);
    const bool leftward = _flow == Flow::Down && side.x > 0; // the first column stands at the pivot
    const Vec2 origin { far.x * (side.x + 1) / 2, far.y * (1 - side.y) / 2 };
    for (int i = 0; i < count; ++i) {
        const int line = leftward ? lastLine - i / perLine : i / perLine;
        children[static_cast<size_t>(i)]->SetPosition(place(i % perLine, line) - origin);
    }
}
