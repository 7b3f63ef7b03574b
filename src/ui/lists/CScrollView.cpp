/*
 * Moves a ring of cell lines along a list, in one pass a frame. The public calls leave marks,
 * which OnFrame takes up in a fixed order: make the cells, rewind, jump, then place and fill
 * lines. Rewind must come first because it sets `_start`, from which WantedLine and PlaceLine
 * reckon. WantedLine tells with which line the ring begins, and unless a refill is due or the ring
 * moves, the pass ends there.
 */
#include "ui/lists/CScrollView.h"

#include "engine/input/DragForward.h"
#include "engine/widget/DepthGroup.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kSpareLines = 3;
constexpr std::string_view kAlignNames[] = { "default", "center" };

}

void CScrollView::Setup::Describe(Settings& settings)
{
    settings("Prefab", Prefab);
    settings("Size", Size);
    settings("Align", Align, kAlignNames);
    settings("Limit", Limit);
    settings("Offset", Offset);
    settings("Center", Center);
    settings("Revert", Revert);
}

CScrollView& CScrollView::ILAddComponent(Node& node, const Setup& setup)
{
    auto& list = node.Add<CScrollView>();
    list._setup = setup;
    list.Initizalize();
    return list;
}

bool CScrollView::Initizalize()
{
    // Cells are the sign of success. Until there are some, each call tries again, and none is
    // copied before all the tests are passed.
    if (!_cells.empty()) {
        return true;
    }
    _view = GetNode().Get<ScrollView>().Get();
    if (!_setup.Prefab) {
        _setup.Prefab = GetNode().Child(0).Get();
    }
    const auto axis = _view ? ScrollAxis::Of(*_view) : std::nullopt;
    if (!axis || !_setup.Prefab || _setup.Limit < 1) {
        return false;
    }
    _axis = *axis;
    if (Pitch() <= 0) {
        return false;
    }
    _view->SetContentPivot(Pivot::Center);
    _setup.Prefab->SetActive(false);
    // A view 500 long with a pitch of 120 needs 5 lines, and 3 spare make 8; at a `Limit` of 4
    // that is 32 cells.
    const int lines = static_cast<int>(std::ceil(Extent() / Pitch())) + kSpareLines;
    for (int i = 0; i < lines * _setup.Limit; ++i) {
        Node& cell = _setup.Prefab->Copy(&GetNode());
        cell.SetName(Format("{0} ({1},{2})", _setup.Prefab->Name(), i / _setup.Limit, i % _setup.Limit));
        _cells.push_back(cell);
    }
    // Nothing is filled yet: `_toReset` starts out true, so the first pass of OnFrame fills every
    // line.
    _ring.Reset(lines, 0, [](size_t, int) { });
    return true;
}

float CScrollView::Extent() const { return _axis.Along(_view->Group().ClipSize()); }

void CScrollView::SetTotalCount(int totalCount, OnItemUpdateDelegate onItemUpdate, bool resetPosition)
{
    if (onItemUpdate) {
        _onItemUpdate = std::move(onItemUpdate);
    }
    _totalCount = totalCount;
    // A reset once asked for holds until the next pass, even if a later call passes false.
    _toReset = _toReset || resetPosition;
    _toRefresh = true;
}

void CScrollView::Jump(int index)
{
    if (Initizalize()) {
        _toLine = std::clamp(index, 0, _totalCount) / _setup.Limit;
    }
}

Vec2 CScrollView::StartPosition() const
{
    const Vec2 size = _setup.Size;
    const Vec2 corner { (size.x - _view->Group().ClipSize().x) / 2, (_view->Group().ClipSize().y - size.y) / 2 };
    // Centres a line across the view: four cells 100 wide run from -150 to 150.
    const float across = _axis.Across(size) * static_cast<float>(_setup.Limit - 1) / 2;
    Vec2 start = _axis.vertical ? Vec2 { -across, corner.y } : Vec2 { corner.x, across };
    if (_setup.Revert) { // the last line stands at the far edge
        // With 8 lines of 50 in a view 300 high, the ring is 350 and the corner 125. The first
        // line starts at 225, which puts the last at -125, on the lower edge.
        const float ring = Pitch() * static_cast<float>(_ring.Count() - 1);
        (_axis.vertical ? start.y : start.x) = _axis.vertical ? ring - corner.y : -corner.x - ring;
    }
    start += _view->Group().ClipCenter() + _setup.Offset;
    if (_setup.Align == Aligns::Center && _totalCount < static_cast<int>(_cells.size())) {
        const auto parent = GetNode().Parent();
        const Vec2 center = _setup.Center + _setup.Offset;
        const Vec2 middle = parent ? GetNode().ToLocal(parent->ToWorld(center)) : center;
        const Vec2 half = Vec2 { size.x, -size.y } * (static_cast<float>(LineCount() - 1) / 2);
        // Three lines of 50 around a middle of 0 start at 50. The min, or the max sideways, keeps
        // a longer list from starting before the place found above.
        if (_axis.vertical) {
            start.y = std::min(start.y, (middle - half).y);
        } else {
            start.x = std::max(start.x, (middle - half).x);
        }
    }
    return start;
}

void CScrollView::Rewind()
{
    _view->Stop();
    // Takes back what has been scrolled, since `_start` is meant for a list at rest.
    _view->MoveRelative(_view->Group().ClipOffset());
    _start = StartPosition();
}

void CScrollView::ScrollTo(int line)
{
    // In the last screenful the last line goes to the far edge.
    float pad = 0;
    // With 20 lines of 120, a ring of 8 and a view of 500, lines from 15 on all lead to 19 * 120 -
    // 380 = 1900. That is the whole length of 2400 less one view.
    if (line >= LineCount() - _ring.Count() + kSpareLines) {
        line = LineCount() > _ring.Count() ? LineCount() - 1 : 0;
        pad = line > 0 ? Extent() - Pitch() : 0;
    }
    const float way = (Pitch() * static_cast<float>(line) - pad) * (_setup.Revert ? -1.f : 1.f);
    _view->Stop();
    // Adding the clip offset undoes the earlier scrolling, so that `way` counts from the start.
    _view->MoveRelative(_view->Group().ClipOffset() + _axis.Make(_axis.vertical ? way : -way, 0));
}

int CScrollView::WantedLine() const
{
    // The ring's middle line is the one in the view's middle.
    const float middle = _axis.Along(_view->Group().ClipBox().Center()) - _axis.Along(_start);
    const int line = FirstLine() + ToInt(std::round((_axis.vertical ? -middle : middle) / Pitch()));
    const int last = LineCount() - _ring.Count();
    // A reversed list shorter than the ring has a negative FirstLine, and both bounds then fall on
    // it: 3 lines in a ring of 8 give -5.
    return std::clamp(line - _ring.Count() / 2, std::min(FirstLine(), 0), std::max(last, std::min(FirstLine(), 0)));
}

std::span<const Ref<Node>> CScrollView::GetItemsByLine(int lineNum) const
{
    const auto limit = static_cast<size_t>(_setup.Limit);
    return _cells.empty() ? std::span(_cells) : std::span(_cells).subspan(_ring.Place(lineNum) * limit, limit);
}

void CScrollView::PlaceLine(int line)
{
    // A line's place depends on its number alone, not on the cells that show it.
    const float along = Pitch() * static_cast<float>(line - FirstLine());
    for (int i = 0; i < _setup.Limit; ++i) {
        const float across = _axis.Across(_setup.Size) * static_cast<float>(i);
        GetItemsByLine(line)[static_cast<size_t>(i)]->SetPosition(
            _start + (_axis.vertical ? Vec2 { across, -along } : Vec2 { along, -across }));
    }
}

void CScrollView::FillLine(int line)
{
    // Only whole lines count: 500 / 120 gives 4, so at a `Limit` of 4 dragging starts with the
    // 17th element.
    const bool scrolls = _setup.Limit * static_cast<int>(Extent() / Pitch()) < _totalCount;
    for (int i = 0; i < _setup.Limit; ++i) {
        Node& cell = *GetItemsByLine(line)[static_cast<size_t>(i)];
        const int index = _setup.Revert ? _setup.Limit * (LineCount() - line) - 1 - i : _setup.Limit * line + i;
        const bool shows = index >= 0 && index < _totalCount;
        cell.SetActive(shows);
        if (shows) {
            Guarded("List item", [&] { _onItemUpdate(index, cell); });
        }
        // Done after the filling, so that parts which the callback has just added are reached too.
        for (const auto& forward : cell.AllBelow<DragForward>()) {
            forward->SetEnabled(scrolls); // a list that fits isn't dragged
        }
    }
}

void CScrollView::OnFrame()
{
    if (!Initizalize()) {
        return;
    }
    // A reset also refills everything, because a new `_start` shifts every line.
    const bool all = std::exchange(_toRefresh, false) || _toReset;
    if (std::exchange(_toReset, false)) {
        Rewind();
    }
    if (const int line = std::exchange(_toLine, -1); line >= 0) {
        ScrollTo(line);
    }
    const auto show = [this](size_t, int line) {
        PlaceLine(line);
        FillLine(line);
    };
    if (all) {
        _ring.Reset(_ring.Count(), WantedLine(), show);
    } else if (!_ring.MoveTo(WantedLine(), show)) {
        return;
    }
    // Cells have been moved, shown or hidden, so bounds measured earlier no longer hold.
    _view->InvalidateBounds();
}
