/*
 * Declares the panel between the task data and TaskWin: a full redraw runs through RefreshView,
 * while the clock tick touches just the time label.
 */
#pragma once

#include "screens/events/wish/PanelBase.h"
#include "screens/events/wish/TaskWin.h"

class DataWishTaskProcess;

/// The tab of the tasks that earn cat coins.
class TaskPanel final : public PanelBase<TaskWin> {
public:
    // Asks WishManager, not the view, so the tab need not be shown.
    bool EnablePickUpRewards() const { return WishManager::EnableWishTaskPickUpRewards(); }

private:
    void Initialize() override;
    void OnShow() override;

    void Ticking() { Window().UpdateTime(WishTimeLeft()); }
    void RefreshView();
    void InitItemInfo();
    void UpdateData(int gridIndex, const DataWishTask& task);
    void UpdateItemState(int gridIndex, int id);
    void InitProcessInfo();
    void InitProcessItemInfo(int index, const DataWishTaskProcess& step);
    void UpdateAwardProcessInfo();
};
