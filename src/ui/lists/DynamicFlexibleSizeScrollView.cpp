/*
 * Shows a long vector of records with a few item nodes of differing heights, which are refilled
 * and moved from one end to the other as the list scrolls. `_records` holds the whole list,
 * `_items` the stretch of it on show and `_idle` the hidden nodes kept for reuse. `OnFrame`
 * restacks while heights settle, measures how far the node has moved, lets `Recycle` turn items
 * round and then runs the edge actions. `Init` has to come first, and turning relies on a record's
 * `Index` being its place in `_records`.
 */
#include "ui/lists/DynamicFlexibleSizeScrollView.h"

#include "engine/object/Clock.h"
#include "engine/widget/Anchor.h"
#include "engine/widget/Bounds.h"
#include "engine/widget/Label.h"

#include <algorithm>

namespace {

constexpr float kStill = 0.1f; // less movement than this counts as none
constexpr float kAlmost = 1;
constexpr double kSettling = 0.6; // seconds: what an item holds may pop up

}

void DFSItemCtrl::SetData(const Ptr<DFSItemData>& data)
{
    if (data) {
        Data = data;
    }
    // Asking for the size makes a label lay out its text, so the result is dropped. Anchors come
    // after the labels because they may depend on those sizes, and the action comes last to find
    // the final size.
    for (const auto& label : GetNode().AllBelow<Label>(false)) {
        label->PrintedSize();
    }
    for (const auto& anchor : GetNode().AllBelow<Anchor>()) {
        anchor->Place();
    }
    ForceUpdateAction(GetNode());
}

void DFSItemCtrl::SetForceAction(Callback<Node&> action)
{
    if (!ForceUpdateAction) {
        ForceUpdateAction = std::move(action);
    }
}

void DFSItemCtrl::OnRecycle()
{
    GetNode().SetActive(false);
    GetNode().SetPosition({}); // else the list would wander further with each showing
}

void DynamicFlexibleSizeScrollView::Setup::Describe(Settings& settings)
{
    settings("itemCount", itemCount);
    settings("offset", offset);
    settings("PrevCount", PrevCount);
}

DynamicFlexibleSizeScrollView& DynamicFlexibleSizeScrollView::ILAddComponent(Node& node, const Setup& setup)
{
    auto& list = node.Add<DynamicFlexibleSizeScrollView>();
    list._setup = setup;
    return list;
}

void DynamicFlexibleSizeScrollView::Init(
    float minheight, float maxheight, Node& itemTemplate, int itemCount, float offset)
{
    _minHeight = minheight;
    _maxHeight = maxheight;
    _template = itemTemplate;
    _setup.itemCount = itemCount;
    _setup.offset = offset;
    itemTemplate.SetActive(false);
    _view = GetNode().Get<ScrollView>().Get();
    if (_view) {
        const auto rearm = [this] { _edgeActionRan = false; };
        _view->onDragStarted.Set({ this, rearm });
        _view->onStoppedMoving.Set({ this, rearm });
    }
}

DFSItemCtrl& DynamicFlexibleSizeScrollView::TakeItem()
{
    if (_idle.empty()) {
        _idle.push_back(_template->Copy(&GetNode()).GetOrAdd<DFSItemCtrl>());
    }
    DFSItemCtrl& item = *_idle.back();
    _idle.pop_back();
    item.GetNode().SetActive(true);
    return item;
}

void DynamicFlexibleSizeScrollView::UpdateItem(const Ptr<DFSItemData>& data, DFSItemCtrl& item)
{
    if (data) {
        Guarded("List item", [&] { onInitItem(item, data); });
        item.Data = data;
        ResetTable();
    }
}

void DynamicFlexibleSizeScrollView::AddItem(const Ptr<DFSItemData>& data)
{
    DFSItemCtrl& item = TakeItem();
    _items.push_back(item);
    UpdateItem(data, item);
}

// --- places

Rect DynamicFlexibleSizeScrollView::BoxOf(const DFSItemCtrl& item) const
{
    return Bounds::Below(item.GetNode(), GetNode()).value_or(Rect { item.GetNode().Position(), {} });
}

float DynamicFlexibleSizeScrollView::MiddleAbove(const DFSItemCtrl& item) const
{
    return BoxOf(item).Center().y + GetNode().Position().y;
}

/// Puts each item next to its neighbour. The one in the middle stays, so that items which come in at an end or grow
/// there don't push away what the player looks at.
void DynamicFlexibleSizeScrollView::Stack()
{
    if (_items.empty()) {
        return;
    }
    const auto place
        = [this](DFSItemCtrl& item, Vec2 way) { item.GetNode().SetPosition(item.GetNode().Position() + way); };
    const size_t middle = _items.size() / 2;
    float edge = BoxOf(*_items[middle]).min.y;
    for (size_t i = middle + 1; i < _items.size(); ++i) {
        const Rect box = BoxOf(*_items[i]);
        // y grows upward. An item is moved by the gap between where its edge is and where it
        // should be, so its pivot doesn't matter. With `edge` at -100, an offset of 6 and a box 50
        // high, the top goes to -106 and the next `edge` is -156.
        place(*_items[i], { 0, edge - _setup.offset - box.max.y });
        edge -= _setup.offset + box.Size().y;
    }
    edge = BoxOf(*_items[middle]).max.y;
    for (size_t i = middle; i-- > 0;) {
        const Rect box = BoxOf(*_items[i]);
        place(*_items[i], { 0, edge + _setup.offset - box.min.y });
        edge += _setup.offset + box.Size().y;
    }
    _view->InvalidateBounds();
}

void DynamicFlexibleSizeScrollView::ResetTable() { _settledAt = Clock::UnscaledNow() + kSettling; }

void DynamicFlexibleSizeScrollView::ResetPanelStatus()
{
    Stack();
    _view->ResetPosition();
    // Read after the jump, so that `OnFrame` doesn't take it for scrolling.
    _lastPosition = GetNode().Position().y;
    _atStart = true;
}

Routine DynamicFlexibleSizeScrollView::RewindLater(float delay, Callback<> shown)
{
    co_await Seconds(delay);
    ResetPanelStatus();
    shown();
}

// --- records

void DynamicFlexibleSizeScrollView::ShowAllItems(
    const Records& dataList, float delayTime, Callback<> shown, bool reverse)
{
    if (!_view || !_template) {
        return;
    }
    for (const auto& data : dataList) {
        AddData(data);
    }
    const size_t count = std::min(_records.size(), static_cast<size_t>(_setup.itemCount));
    // With 40 records and 16 items the list begins at record 24, or at 0 with `reverse`.
    const size_t first = reverse ? 0 : _records.size() - count;
    for (size_t i = first; i < first + count; ++i) {
        AddItem(_records[i]);
    }
    // A rewind still waiting from an earlier call would throw this list back to its start later
    // on.
    _rewind.Stop();
    if (delayTime > 0) {
        _rewind = Start(RewindLater(delayTime, std::move(shown)));
    } else {
        ResetPanelStatus();
    }
}

void DynamicFlexibleSizeScrollView::AddData(const Ptr<DFSItemData>& data)
{
    const auto same = [&](const auto& record) { return record->Index == data->Index; };
    if (data && std::none_of(_records.begin(), _records.end(), same)) {
        _records.push_back(data);
    }
}

void DynamicFlexibleSizeScrollView::ShowSingleItem(const Ptr<DFSItemData>& data)
{
    if (!_view || !data) {
        return;
    }
    // Asked before `AddData`, which makes another record the last one and so would change the
    // answer.
    const bool atEnd = _items.empty() || IsScrollInBottom();
    AddData(data);
    if (static_cast<int>(_items.size()) < _setup.itemCount) {
        AddItem(data);
        ResetPanelStatus();
    } else if (atEnd && TurnForward()) {
        Stack();
        _view->MoveRelative({ 0, BoxOf(*_items.back()).Size().y + _setup.offset });
    }
}

// Matches first and renumbers afterwards, so the incoming records must already carry their new
// indices. If 10 older ones came in front, `offsetIndex` is 10 and the item that showed 3 looks
// for 13. An item without a match keeps its old data. The renumbering makes each `Index` the place
// in the vector again.
void DynamicFlexibleSizeScrollView::RefreshAllItems(const Records& dataList, int offsetIndex)
{
    _records = dataList;
    for (const auto& item : _items) {
        const int index = item->Data ? item->Data->Index + offsetIndex : -1;
        const auto found = std::find_if(
            _records.begin(), _records.end(), [=](const auto& record) { return record->Index == index; });
        if (found != _records.end()) {
            UpdateItem(*found, *item);
        }
    }
    for (size_t i = 0; i < _records.size(); ++i) {
        _records[i]->Index = static_cast<int>(i);
    }
}

void DynamicFlexibleSizeScrollView::RecycleAllChatInfoCell()
{
    recycleAllChatInfoCell(GetItemList());
    _records.clear();
}

void DynamicFlexibleSizeScrollView::RecycleItems()
{
    for (const auto& item : std::exchange(_items, {})) {
        item->OnRecycle();
        _idle.push_back(item);
    }
}

bool DynamicFlexibleSizeScrollView::IsScrollInBottom() const
{
    return !_items.empty() && !_records.empty() && _items.back()->Data == _records.back();
}

// --- scrolling

/// The first item follows the last one with the next record.
bool DynamicFlexibleSizeScrollView::TurnForward()
{
    // `_items` must not be empty and its last item needs `Data`. With items on 0 to 15, the one
    // that showed 0 goes to the back and gets record 16, but it stands at the top until the caller
    // runs `Stack`.
    const auto next = static_cast<size_t>(_items.back()->Data->Index + 1);
    if (IsScrollInBottom() || next >= _records.size()) {
        return false;
    }
    _items.push_back(_items.front());
    _items.pop_front();
    UpdateItem(_records[next], *_items.back());
    return true;
}

bool DynamicFlexibleSizeScrollView::TurnBack()
{
    const int index = _items.front()->Data->Index;
    if (index < 1 || _records.empty()) {
        return false;
    }
    _items.push_front(_items.back());
    _items.pop_back();
    // This is the record before the first one shown: 24 gives 23. If the vector has shrunk to 10
    // since, it gives 9 instead of reading past the end.
    UpdateItem(_records[std::min(static_cast<size_t>(index), _records.size()) - 1], *_items.front());
    return true;
}

void DynamicFlexibleSizeScrollView::Recycle(bool up)
{
    // With a `_maxHeight` of 400, an item 100 high leaves once its middle is above 500.
    const auto left = [this](const DFSItemCtrl& item) { return MiddleAbove(item) - BoxOf(item).Size().y > _maxHeight; };
    const size_t most = _records.size();
    // One long jump can turn many items, and the record count bounds the loop. Each turn is
    // stacked at once because the next test reads the new places.
    for (size_t turns = 0; turns < most; ++turns) {
        if (up ? !left(*_items.front()) || !TurnForward() : MiddleAbove(*_items.back()) >= _minHeight || !TurnBack()) {
            break;
        }
        Stack();
    }
}

void DynamicFlexibleSizeScrollView::RunEdgeActions(bool up)
{
    DFSItemCtrl& first = *_items.front();
    DFSItemCtrl& last = *_items.back();
    const auto run = [this](const EdgeAction& action, DFSItemCtrl& item) {
        // The three actions share one flag, so only one of them runs until a drag starts or
        // movement stops. An action that isn't set doesn't use the flag up.
        if (action && !std::exchange(_edgeActionRan, true)) {
            action(item, Ptr<DFSItemData>(item.Data));
        }
    };
    const Rect window = _view->Window();
    if (up) {
        if (IsScrollInBottom() && BoxOf(last).min.y >= window.min.y - kAlmost) { // the wheel pulls nothing beyond
            run(onBottomAction, last);
        }
        return;
    }
    const bool atTop = BoxOf(first).max.y <= window.max.y;
    if (atTop && first.Data->Index == 0) {
        run(onTopAction, first);
    }
    // A short list can't meet the first test: with 18 records and 16 items the first item shows
    // record 2 at most, not 5. So with up to 21 records it is enough to be at the top.
    if (first.Data->Index == _setup.PrevCount || (atTop && Count() <= _setup.itemCount + _setup.PrevCount)) {
        run(onPrevTopAction, first);
    }
}

void DynamicFlexibleSizeScrollView::OnFrame()
{
    if (!_view || _items.empty() || !onInitItem) {
        return;
    }
    if (Clock::UnscaledNow() < _settledAt) {
        _atStart ? ResetPanelStatus() : Stack();
    }
    const float way = GetNode().Position().y - _lastPosition;
    // `_lastPosition` stays as it is here, so slow movement adds up over several frames until it
    // counts.
    if (std::abs(way) <= kStill) {
        return;
    }
    _lastPosition = GetNode().Position().y;
    _atStart = false;
    Recycle(way > 0);
    RunEdgeActions(way > 0);
}

void DynamicFlexibleSizeScrollView::MoveToIndex(int index, bool instant)
{
    if (_items.size() < 2 || _records.size() < 2 || index < 0 || index > Count()) {
        return;
    }
    const int steps = index - _items.front()->Data->Index;
    const bool up = steps > 0;
    // Goes one item at a time, since heights differ and `Recycle` may bring another item to the
    // front after each move.
    for (int i = 0; i < std::abs(steps); ++i) {
        const float height = BoxOf(*_items.front()).Size().y + _setup.offset;
        _view->MoveRelative({ 0, up ? height : -height });
        Recycle(up);
    }
    // Without this the next frame would take the move for scrolling and could run an edge action.
    _lastPosition = GetNode().Position().y;
    _view->RestrictWithinBounds(instant, false, true);
}
