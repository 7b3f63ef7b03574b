#include "ui/lists/QoLoopMarqueeGrid.h"

#include "engine/object/Clock.h"

#include <algorithm>

namespace {

constexpr float kSpeed = 30; // units a second
constexpr float kLineHeight = 30;
constexpr float kEntry = -150; // nobody sees a line come in above this
constexpr size_t kMostLines = 6;

}

void QoLoopMarqueeGrid::Init(CellDelegate onCellUpdate)
{
    _onCellUpdate = std::move(onCellUpdate);
    _template = GetNode().Find("TV_Prefab").Get();
    if (_template) {
        _template->SetActive(false);
    }
}

void QoLoopMarqueeGrid::Show(Node& cell, int index)
{
    _last = index;
    Guarded("List item", [&] { _onCellUpdate(index, cell); });
}

void QoLoopMarqueeGrid::SetCount(int count)
{
    _count = count;
    while (_template && _cells.size() < std::min(static_cast<size_t>(std::max(count, 0)), kMostLines)) {
        const float above = _cells.empty() ? kLineHeight / 2 : _cells.back()->Position().y;
        Node& cell = _template->Copy(&GetNode());
        cell.SetPosition({ cell.Position().x, above - kLineHeight });
        cell.SetActive(true);
        _cells.push_back(cell);
        Show(cell, _last + 1);
    }
}

void QoLoopMarqueeGrid::OnFrame()
{
    if (_cells.empty()) {
        return;
    }
    const auto move = [](Node& cell, float y) { cell.SetPosition({ cell.Position().x, y }); };
    for (const auto& cell : _cells) {
        move(*cell, cell->Position().y + kSpeed * Clock::Delta());
    }
    if (_cells.front()->Position().y > kLineHeight) {
        const float below = _cells.back()->Position().y - kLineHeight;
        std::rotate(_cells.begin(), _cells.begin() + 1, _cells.end());
        move(*_cells.back(), std::min(below, kEntry));
        Show(*_cells.back(), _last + 1 < _count ? _last + 1 : 0);
    }
}
