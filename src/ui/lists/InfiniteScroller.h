#pragma once

#include "ui/framework/BaseHandle.h"
#include "ui/lists/RowRing.h"
#include "ui/lists/ScrollAxis.h"

#include <vector>

/// The base of what shows one element of an `InfiniteScroller`.
class ScrollerItem : public Component {
public:
    int Index = 0; // of the element that it has to show

    /// Once, when the list has made it.
    virtual void Initialize() { }
};

/// What all `InfiniteScroller`s share: a list on a scroll view that has only as many items as fill the view, and two
/// rows more.
class InfiniteScrollerBase : public Component {
public:
    struct Setup {
        Ref<::ScrollView> ScrollView; // else the one on the same node
        Ref<Node> Prefab; // what an item is a copy of
        int groupSize = 1; // items in a row
        Vec2 itemSize;
        Vec2 offset; // of the whole list

        void Describe(Settings& settings);
    };
    Setup setup;

    /// Finds its parts, once. A list without a scroll view that moves on one axis takes itself off its node.
    void InitializeFirst();
    bool Initialized() const { return _state == State::Ready; }

    /// Shows the list anew from its start.
    void SetTotalSize(int totalSize);
    void SetGroupSize(int groupSize);
    /// Fills the items again where they are; 0 leaves the length as it was.
    void RefreshItems(int totalSize);
    void UpdateItems();
    void ResetPosition();
    void SetLastPosition();

    // Each scrolls so that an element comes into view, and is for a list that stands at its start.
    void GemScrollItemTo(int index);
    void ExchangeShopScrollItemTo(int index);
    void TrialTowerScrollItemTo(int index);

    void OnFrame() override;

protected:
    /// Where a kind of list gives itself its setup.
    virtual void OnInitialize() { }
    virtual ScrollerItem& MakeItem(Node& node) = 0;
    virtual void Fill(ScrollerItem& item) = 0;

    const std::vector<Ref<ScrollerItem>>& AllItems() const { return _items; }

private:
    enum class State { New, Ready, Refused };

    int Rows() const; // of elements
    bool RunsBackward() const; // towards smaller coordinates: downward or to the left
    float Pitch() const { return _axis.Along(setup.itemSize); }
    float Extent() const; // of the view, along the axis
    int FullRows() const { return static_cast<int>(Extent() / Pitch()); } // that the view can show
    void MakeItems();
    void PlaceRow(size_t place, int row);
    void UpdateItem(ScrollerItem& item);
    void ScrollRows(int rows, float more = 0);

    State _state = State::New;
    ScrollAxis _axis;
    int _totalSize = 0;
    float _origin = 0; // of the view's window along the axis, at the list's start
    RowRing _ring;
    std::vector<Ref<ScrollerItem>> _items; // those of one row follow each other
};

/// A long list whose elements are shown by `Item`s. A kind of list derives from it and gives itself its setup in
/// `OnInitialize`, or has a handle that does.
template <class Item> class InfiniteScroller : public InfiniteScrollerBase {
public:
    using ItemUpdateHandler = Callback<Item&>;

    /// `onUpdate` fills an item with the element of its `Index`.
    void Initialize(int totalSize, ItemUpdateHandler onUpdate)
    {
        _onItemUpdate = std::move(onUpdate);
        SetTotalSize(totalSize);
    }
    std::vector<Ref<Item>> Items() const
    {
        std::vector<Ref<Item>> items;
        for (const auto& item : AllItems()) {
            items.push_back(static_cast<Item*>(item.Get()));
        }
        return items;
    }

protected:
    ScrollerItem& MakeItem(Node& node) override { return node.GetOrAdd<Item>(); }
    void Fill(ScrollerItem& item) override { _onItemUpdate(static_cast<Item&>(item)); }

private:
    ItemUpdateHandler _onItemUpdate;
};
