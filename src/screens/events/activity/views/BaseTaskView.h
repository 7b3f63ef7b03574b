#pragma once

#include "core/player/EventRecords.h"
#include "ui/bases/SubView.h"

class DataEvent15_Mission;

struct MissionConfig {
    enum State { Open, Done, Claimed };

    /// The `MissionType` that it counts.
    int Condition() const { return Parameter(0, 0); }
    /// How much of that it takes; for a mission that is bought, its price.
    int Target() const { return Parameter(1, 0); }
    int Parameter(size_t entry, size_t place) const;
    /// A claimed mission was done at least once.
    int Times() const { return taskData.State > Done ? std::max(taskData.Count, 1) : taskData.Count; }
    int FirstAwardCount() const;

    const DataEvent15_Mission* config = nullptr;
    PlayerFields::TaskData taskData;
};

/// The missions of one activity, each with its progress and one button: claim, go, or done.
class BaseTaskView : public SubView {
public:
    using Missions = std::vector<MissionConfig>;
    using SubView::SubView;

    /// Empty while the activity doesn't run.
    static Missions ReadData(int type);
    /// What can be claimed comes first, what was claimed last.
    static Missions Sort(Missions missions);
    static bool AnyDone(const Missions& missions);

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
