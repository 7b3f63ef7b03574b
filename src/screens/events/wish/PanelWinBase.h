#pragma once

#include "features/events/WishManager.h"
#include "ui/kit/View.h"

/// An item as a cell shows it.
struct WishItem {
    int id = 0; // 0: the cell stays hidden
    int num = 0;

    /// Of an { item, count } in a table's list; nothing where the list has none.
    static WishItem At(const std::vector<std::vector<int>>& rewards, int index);
};

/// The base of the wish event's views. A view only shows what its panel tells it and hands on the clicks.
class PanelWinBase : public Component {
protected:
    View Ui(std::string_view name) const { return View(GetNode())[name]; }

    /// A press on it explains the item.
    static void ShowItem(View cell, WishItem item);
    /// Shows so many rows of a grid, which are then found by their numbers.
    static void ShowRows(View grid, int count);
    static void SetBar(View bar, float value);

    // A <WishSteps>: mark 0 stands at its beginning, and each step has a mark and a reward.
    void SpreadSteps(int count) const;
    View Mark(int mark) const { return Ui(Format("FR_Bar/FR_Progress/Progress_{0}", mark + 1)); }
    View StepAward(int step) const { return Ui(Format("FR_Bar/FR_Award/FR_Item_{0}", step + 1)); }
    void ShowMarkNumber(int mark, int number) const;
    void ShowMarkReached(int mark, bool reached) const;
    void ShowStepState(int step, WishState state) const;
};
