#pragma once

#include "engine/object/Node.h"

#include <array>
#include <span>

class RankActivityScrollView;
class ScrollerItem;
class TableContainer;

/// What a tab bar bound to recycling lists asks of its screen.
class TabbedList : public Component {
public:
    using RowFiller = Callback<ScrollerItem&, int>; // with the selected tab
    using RowCounter = std::function<int(int tab)>;

    int SelectIndex() const;
    void SetSelectIndex(int index);

protected:
    Ref<::TableContainer> TableContainer;
    RowFiller _onUpdate;
    RowCounter _onSelectUpdate;
};

/// Tabs that share one list: its child "Scroll View", with its sibling "FR_Buttons".
class TabView final : public TabbedList {
public:
    /// Without `onSelectUpdate` every tab has `count` rows.
    void Init(int count, RowFiller onUpdate, RowCounter onSelectUpdate = {});

    void OnCreate() override { FindParts(); }

private:
    void FindParts();
    void OnTabChanged(int index);
    void FillRow(ScrollerItem& cell);

    Ref<RankActivityScrollView> ContentView;
    int _count = 0;
};

/// The three rankings of a boss, a list for each tab.
class TabViews final : public TabbedList {
public:
    static constexpr size_t kTabs = 3;

    void Init(std::span<const int> count, RowFiller onUpdate, RowCounter onSelectUpdate = {});
    /// A list that shows is filled again and scrolled to its start.
    void Refresh(int index);
    void RefreshAll();

    void OnCreate() override { FindParts(); }

private:
    void FindParts();
    void OnTabChanged(int index);
    void StartList(size_t tab);
    void FillRow(ScrollerItem& cell);

    std::array<Ref<RankActivityScrollView>, kTabs> ContentView;
    std::array<int, kTabs> _count {};
};
