#pragma once

#include "features/events/activity/EventTasks.h"
#include "ui/bases/SubView.h"

/// The missions of one activity, each with its progress and one button: claim, go, or done.
class BaseTaskView : public SubView, public EventTasks {
public:
    using SubView::SubView;

    /// What can be claimed comes first, what was claimed last.
    static Missions Sort(Missions missions);

    void OnPanelOpen() override;
    void OnPanelClose() override { }

protected:
    virtual void RefreshView() = 0;
    void ShowItems(View parent, Missions configs);
    virtual void UpdateOtherInfo(View row, const MissionConfig& mission);
    virtual void GetBtnState(View parent, const MissionConfig& mission);
    void onClickGet(const MissionConfig& mission);
    static void onClickGoto(const MissionConfig& mission);
    /// "20/50": how much of its first award the mission has given, and can give.
    static std::string EarnedText(const MissionConfig& mission);
};
