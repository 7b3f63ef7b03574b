#pragma once

#include "ui/framework/BaseHandle.h"
#include "ui/lists/ScrollAxis.h"

#include <deque>
#include <vector>

/// The base of what such a list shows. Its index tells it from others and is its place in the list.
struct DFSItemData {
    int Index = -1;

    virtual ~DFSItemData() = default;
};

/// On each item: what it shows.
class DFSItemCtrl : public Component {
public:
    Ptr<DFSItemData> Data;

    /// Ends whatever fills the item: the texts below are laid out now.
    void SetData(const Ptr<DFSItemData>& data);
    /// For each time that the item has taken its final size. The first action stays.
    void SetForceAction(Callback<Node&> action);
    /// It waits, hidden, for another record.
    void OnRecycle();

private:
    Callback<Node&> ForceUpdateAction;
};

/// A vertical list of items of different heights. A fixed number of them stands one below the other; the one that has
/// left the view comes in again at the other end with the next record.
class DynamicFlexibleSizeScrollView : public Component {
public:
    struct Setup {
        int itemCount = 16;
        float offset = 6; // between neighbours
        int PrevCount = 5; // the record at which the early top action runs

        void Describe(Settings& settings);
    };
    static DynamicFlexibleSizeScrollView& ILAddComponent(Node& node, const Setup& setup);

    using Records = std::vector<Ptr<DFSItemData>>;
    using EdgeAction = Callback<DFSItemCtrl&, const Ptr<DFSItemData>&>;

    /// An item comes in again when its middle is so far from the scroll view's parent, less its own height above.
    void Init(float minheight, float maxheight, Node& itemTemplate, int itemCount = 16, float offset = 0);
    Callback<DFSItemCtrl&, const Ptr<DFSItemData>&> onInitItem; // fills an item and ends with `SetData`
    // Once for each drag that pulls the list to an end.
    EdgeAction onTopAction, onPrevTopAction, onBottomAction;

    /// From scratch: the last records, or with `reverse` the first ones. After a delay `shown` is told.
    void ShowAllItems(const Records& dataList, float delayTime = 0, Callback<> shown = {}, bool reverse = false);
    /// Scrolling comes to it. One with an index that is there already is ignored.
    void AddData(const Ptr<DFSItemData>& data);
    /// Adds a record and scrolls on to it when the list shows its end.
    void ShowSingleItem(const Ptr<DFSItemData>& data);
    /// Other records in place of the old ones. Those on show stay where they are; their indices have grown by
    /// `offsetIndex`.
    void RefreshAllItems(const Records& dataList, int offsetIndex);
    void MoveToIndex(int index, bool instant);
    void UpdateItem(const Ptr<DFSItemData>& data, DFSItemCtrl& item);
    /// Forgets all records, after `recycleAllChatInfoCell` has seen the items that show them.
    void RecycleAllChatInfoCell();
    Callback<const std::vector<Ref<DFSItemCtrl>>&> recycleAllChatInfoCell;
    /// Puts all items away.
    void RecycleItems();
    /// Stacks the items anew in the next frames, as their heights settle.
    void ResetTable();
    /// Stacks them now and scrolls back to the start, where it stays while they settle.
    void ResetPanelStatus();

    std::vector<Ref<DFSItemCtrl>> GetItemList() const { return { _items.begin(), _items.end() }; }
    int Count() const { return static_cast<int>(_records.size()); }
    bool IsScrollInBottom() const;

    void OnFrame() override;

private:
    void AddItem(const Ptr<DFSItemData>& data);
    DFSItemCtrl& TakeItem();
    Rect BoxOf(const DFSItemCtrl& item) const;
    float MiddleAbove(const DFSItemCtrl& item) const;
    void Stack();
    bool TurnForward();
    bool TurnBack();
    void Recycle(bool up);
    void RunEdgeActions(bool up);
    Routine RewindLater(float delay, Callback<> shown);

    Setup _setup;
    Ref<ScrollView> _view;
    Ref<Node> _template;
    float _minHeight = 0;
    float _maxHeight = 0;
    Records _records;
    std::deque<Ref<DFSItemCtrl>> _items; // from the top down
    std::vector<Ref<DFSItemCtrl>> _idle;
    float _lastPosition = 0;
    double _settledAt = 0; // until then heights may still change
    bool _atStart = false; // and hasn't been scrolled since
    bool _edgeActionRan = false;
    RoutineHandle _rewind;
};

using DynamicFlexibleSizeScrollViewHandle = HandleOf<DynamicFlexibleSizeScrollView>;
