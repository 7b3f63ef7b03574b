#pragma once

#include "ui/kit/Page.h"

struct MagicStone;

/// The five slots of the current plan and the list of all other stones. A stone gets into a slot by two taps or a drag.
class StonesPage final : public Page {
    static constexpr int kNoSlot = -1;

    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void RefreshMap();
    void ShowSlot(View slot, int place);
    void RefreshList();
    void ShowListed(View cell, const MagicStone& stone);
    void ShowBar(View cell, const MagicStone& stone);

    /// Opens the buttons of a stone; 0 closes those that are open.
    void Choose(int id);
    void OnClickUse(int place);
    void OnClickChangeMap(int plan);
    /// A stone that stands in another slot swaps with this one's. 0 empties the slot.
    void Put(int place, int id);
    void SavePlan(int plan, const std::vector<std::vector<int>>& plans);

    void BindDrag(View cell, int id, int fromSlot);
    void OnDrag(int id, int fromSlot, Vec2 movement);
    void Drop();

    std::vector<View> _slots;
    int _chosen = 0, _dragged = 0; // stones
    float _way = 0; // of the finger, towards the start of a drag
};
