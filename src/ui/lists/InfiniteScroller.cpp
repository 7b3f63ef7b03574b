/*
 * Shows a long list of equally spaced rows with only enough items to fill the view and a little
 * more. `SetTotalSize` finds the parts through `InitializeFirst`, makes the items and places them
 * from the start. From then on `OnFrame` turns the distance scrolled since `_origin` into a first
 * row and hands it to the ring together with `PlaceRow`, which gives items their `Index` and place
 * and has them filled. `itemSize` must be positive along the axis, since row numbers come from
 * dividing by it.
 */
#include "ui/lists/InfiniteScroller.h"

#include "engine/widget/DepthGroup.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int kSpareRows = 2;

}

void InfiniteScrollerBase::Setup::Describe(Settings& settings)
{
    settings("ScrollView", ScrollView);
    settings("Prefab", Prefab);
    settings("groupSize", groupSize);
    settings("itemSize", itemSize);
    settings("offset", offset);
}

void InfiniteScrollerBase::InitializeFirst()
{
    if (_state != State::New) {
        return;
    }
    // Stands until the checks have passed, so a call from inside `OnInitialize` returns at once
    // and a list that failed isn't tried again.
    _state = State::Refused;
    OnInitialize();
    if (!setup.ScrollView) {
        setup.ScrollView = GetNode().Get<::ScrollView>().Get();
    }
    const auto axis = setup.ScrollView ? ScrollAxis::Of(*setup.ScrollView) : std::nullopt;
    if (!axis) {
        Log::Error(setup.ScrollView
                ? "InfiniteScroller - Only Horizontal or Vertical scrollview movements are allowed!"
                : "InfiniteScroller - there is no scroll view: assign one or put the list on its node");
        Remove();
        return;
    }
    _axis = *axis;
    if (setup.groupSize < 1) {
        Log::Warning(
            "InfiniteScroller - groupSize must be equal to or greater than 1. Force-assigning groupSize to 1.");
        setup.groupSize = 1;
    }
    _state = State::Ready;
}

float InfiniteScrollerBase::Extent() const { return _axis.Along(setup.ScrollView->Window().Size()); }

// Rounds up: 10 elements in rows of 4 make 3 rows.
int InfiniteScrollerBase::Rows() const { return (_totalSize + setup.groupSize - 1) / setup.groupSize; }

void InfiniteScrollerBase::SetTotalSize(int totalSize)
{
    InitializeFirst();
    if (!Initialized() || !setup.Prefab || Pitch() <= 0) {
        return;
    }
    _totalSize = totalSize;
    MakeItems();
    ResetPosition();
}

void InfiniteScrollerBase::SetGroupSize(int groupSize)
{
    if (groupSize < 1) {
        Log::Warning("InfiniteScroller.SetGroupSize - groupSize must be equal to or greater than 1!");
        return;
    }
    setup.groupSize = groupSize;
    SetTotalSize(_totalSize);
}

void InfiniteScrollerBase::RefreshItems(int totalSize)
{
    if (totalSize > 0) {
        _totalSize = totalSize;
    }
    UpdateItems();
}

void InfiniteScrollerBase::UpdateItems()
{
    for (const auto& item : _items) {
        UpdateItem(*item);
    }
}

void InfiniteScrollerBase::MakeItems()
{
    // A view of 500 with a pitch of 120 needs 5 rows and gets 7.
    const int rows = static_cast<int>(std::ceil(Extent() / Pitch())) + kSpareRows;
    const auto needed = std::max(_items.size(), static_cast<size_t>(rows * setup.groupSize));
    // Items are never taken away, and the ring works in whole rows: 21 items left from rows of 3
    // become 22 for rows of 2.
    while (_items.size() < needed || _items.size() % static_cast<size_t>(setup.groupSize) != 0) {
        ScrollerItem& item = MakeItem(setup.Prefab->Copy(&GetNode()));
        item.Initialize();
        _items.push_back(item);
    }
}

void InfiniteScrollerBase::ResetPosition()
{
    if (_items.empty()) {
        return;
    }
    const int rows = static_cast<int>(_items.size()) / setup.groupSize;
    _ring.Reset(rows, 0, [this](size_t place, int row) { PlaceRow(place, row); });
    setup.ScrollView->InvalidateBounds();
    setup.ScrollView->ResetPosition();
    // Taken after the view has gone back, as `OnFrame` measures all scrolling from here.
    _origin = _axis.Along(setup.ScrollView->Window().Center());
}

void InfiniteScrollerBase::SetLastPosition()
{
    ResetPosition();
    if (!_items.empty()) {
        _ring.MoveTo(std::max(0, Rows() - _ring.Count()), [this](size_t place, int row) { PlaceRow(place, row); });
        setup.ScrollView->InvalidateBounds();
        setup.ScrollView->SetDragAmount(_axis.vertical ? 0 : 1, _axis.vertical ? 1 : 0, false);
    }
}

bool InfiniteScrollerBase::RunsBackward() const
{
    const Vec2 side = PivotSide(setup.ScrollView->ContentPivot());
    return _axis.Along(side) > 0;
}

void InfiniteScrollerBase::PlaceRow(size_t place, int row)
{
    // A row is centred. It begins at the side where the content is held, else at the left or the top.
    const Vec2 side = PivotSide(setup.ScrollView->ContentPivot());
    const bool forward = _axis.vertical ? side.x <= 0 : side.y < 0;
    const float pitch = _axis.Across(setup.itemSize) * (forward ? 1.f : -1.f);
    // With 3 items 100 wide the places are -100, 0 and 100, or the reverse when `forward` is
    // false.
    const float first = -pitch * static_cast<float>(setup.groupSize - 1) * 0.5f;
    const float along = static_cast<float>(row) * (RunsBackward() ? -Pitch() : Pitch());
    for (int i = 0; i < setup.groupSize; ++i) {
        ScrollerItem& item = *_items[place * static_cast<size_t>(setup.groupSize) + static_cast<size_t>(i)];
        item.Index = row * setup.groupSize + i;
        item.GetNode().SetPosition(setup.offset + _axis.Make(along, first + pitch * static_cast<float>(i)));
        UpdateItem(item);
    }
}

void InfiniteScrollerBase::UpdateItem(ScrollerItem& item)
{
    // The last row may be partly empty: of 10 elements in rows of 4, indices 10 and 11 stay
    // hidden.
    const bool shows = item.Index >= 0 && item.Index < _totalSize;
    item.GetNode().SetActive(shows);
    if (shows) {
        Guarded("List item", [&] { Fill(item); });
    }
}

void InfiniteScrollerBase::OnFrame()
{
    const int spare = Rows() - _ring.Count();
    if (_items.empty() || spare < 1 || !setup.ScrollView) {
        return;
    }
    const float way = _axis.Along(setup.ScrollView->Window().Center()) - _origin;
    const float gone = (RunsBackward() ? -way : way) / Pitch(); // rows
    // A row follows when one and a half have left the view, and returns when only half a row is left.
    const int first = std::clamp(
        _ring.First(), static_cast<int>(std::ceil(gone - 1.5f)), static_cast<int>(std::floor(gone - 0.5f)));
    // The two limits for `first` lie one row apart, so the ring's row changes only when it falls
    // outside them. At 3.6 rows both are 3; at 3.5 they are 2 and 3, and either may stay. At the
    // start both are -1, which the clamp here makes 0.
    if (_ring.MoveTo(std::clamp(first, 0, spare), [this](size_t place, int row) { PlaceRow(place, row); })) {
        setup.ScrollView->InvalidateBounds();
    }
}

void InfiniteScrollerBase::ScrollRows(int rows, float more)
{
    const float way = static_cast<float>(rows) * Pitch() + more;
    setup.ScrollView->MoveRelative(_axis.Make(RunsBackward() ? way : -way, 0));
}

void InfiniteScrollerBase::GemScrollItemTo(int index)
{
    if (!_items.empty() && index >= 0 && index < _totalSize) {
        // With 30 elements in rows of 3 and 4 full rows in view, index 7 scrolls 2 rows. Index 25
        // is capped at 18 and scrolls 6, which keeps the last screen full.
        ScrollRows(std::max(0, std::min(index, _totalSize - setup.groupSize * FullRows())) / setup.groupSize);
    }
}

void InfiniteScrollerBase::ExchangeShopScrollItemTo(int index)
{
    const int group = setup.groupSize;
    const int visible = group * FullRows();
    if (_items.empty() || index < visible || index >= _totalSize) { // the first screen shows it already
        return;
    }
    const int last = Rows() * group - visible;
    // The element's row comes second in the view: with 30 elements, rows of 3 and 4 full rows,
    // index 13 scrolls 3 rows. Beyond 18 it is the last screen, at 6 rows.
    ScrollRows(index > last ? (group + last) / group - 1 : index / group - 1);
}

void InfiniteScrollerBase::TrialTowerScrollItemTo(int index)
{
    const int group = setup.groupSize;
    const int visible = group * FullRows();
    if (_items.empty() || index >= _totalSize - group * static_cast<int>(std::ceil(Extent() / Pitch()))) {
        return;
    }
    // Counts from the end of the list. With 30 elements in rows of 1, a pitch of 120 and a view of
    // 500, index 3 gives 26 rows less 20, or 3100, which is just the list's end; index 10 gives 18
    // rows less 20.
    const int rows = (index > visible ? _totalSize - index - visible + 2 : _totalSize - visible) / group;
    ScrollRows(rows, Pitch() * static_cast<float>(visible) - Extent());
}
