#pragma once

#include "ui/kit/Page.h"

struct MagicStone;

/// The five slots of the current plan and the list of all other stones. A stone gets into a slot by two taps or a drag.
class StonesPage final : public Page {
public:
    /// Tells the server the three plans.
    static void SavePlan();

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void RefreshMap();
    void ShowSlot(View slot, int place);
    void RefreshList();
    void ShowListed(View cell, const MagicStone& stone);
    void ShowBar(View cell, const MagicStone& stone);
    /// For the tutorial: the first slot, and the first cell of the list, whose stone `SuitsLesson`.
    View NewBeeCanMagicLevelWear() const;
    View NewBeeCanMagicLevelList() const;

    /// Opens the buttons of a stone; 0 closes those that are open.
    void SetLastButtom(int id);
    void OnClickProp_Unlocked(int id);
    void OnClickPorp_Locked(int id);
    void OnClickUse(int place);
    void OnClickChangeMap(int plan);
    /// A stone that stands in another slot swaps with this one's. 0 empties the slot.
    void Put(int place, int id);
    void Change(int plan, std::vector<std::vector<int>> plans);

    void OnPressProp(bool down);
    void OnDragProp(int id, Vec2 movement);
    void OnDragProp_Locked();
    void OnPressUse(bool down);
    void OnDragUse(int place, Vec2 movement);
    void OnSetDragScrollView(bool scrolls);
    void Lift(int id);
    void FollowFinger();
    void Drop();

    std::vector<View> _slots;
    int _chosen = 0, _dragged = 0; // stones
    bool _placing = false; // the chosen stone waits for a tap on a slot
    float sumDragDeltaX = 0, sumDragDeltaY = 0; // of the finger since the press
    bool Ycanceled = false; // this press scrolls, and lifts nothing
};
