#pragma once

#include "screens/events/activity/views/BaseTaskView.h"
#include "tables/events/EEventType.h"

/// The limited events' tasks, with a tab for each thing that they count.
class everyDayTaskView final : public BaseTaskView {
public:
    using BaseTaskView::BaseTaskView;

    int SubViewType() const override { return EEventType::ActivityTask; }
    void OnPanelOpen() override;
    bool HasRedPoint() override { return AnyDone(SubViewType()); }

private:
    static Missions ReadData(int type, int conditionType);
    /// The first mission of each condition.
    static Missions filterSampleTask(const Missions& configs);
    void RefreshView() override;
    void CreateToggles(Missions configs);
    void onSelectNameChange(int conditionType);
    void refreshRedPoints(View tab, int conditionType) const;
    void UpdateOtherInfo(View row, const MissionConfig& mission) override;

    int _condition = 0; // of the selected tab
};

/// What drops by itself while the player plays.
class WelfareDropView final : public BaseTaskView {
public:
    using BaseTaskView::BaseTaskView;

    int SubViewType() const override { return EEventType::WelfareDrop; }
    void OnPanelOpen() override;

private:
    void RefreshView() override { ShowItems(Ui("Scroll View"), ReadData(SubViewType())); }
};

class EventEveryDayLoginView final : public BaseTaskView {
public:
    explicit EventEveryDayLoginView(View view)
        : BaseTaskView(nullptr, view, {})
    {
    }
    /// Of its tab.
    static std::string Caption();

    int SubViewType() const override { return EEventType::EveryDayLogin; }

private:
    void RefreshView() override;
    void UpdateOtherInfo(View row, const MissionConfig& mission) override;
    void GetBtnState(View parent, const MissionConfig& mission) override;
};

/// Tasks that earn the tickets of an exchange. Its layout is <EventTasks>.
class TicketTaskView : public BaseTaskView {
public:
    explicit TicketTaskView(View view)
        : BaseTaskView(nullptr, view, {})
    {
    }

private:
    void RefreshView() override { ShowItems(Ui("Scroll View"), Sort(ReadData(SubViewType()))); }
    void UpdateOtherInfo(View row, const MissionConfig& mission) override;
    void GetBtnState(View parent, const MissionConfig& mission) override;
    /// What the row's progress is measured against.
    virtual int Goal(const MissionConfig& mission) const { return mission.Target(); }
    /// Whether what he does beyond the goal shows: 7/5.
    virtual bool CountsOn(const MissionConfig&) const { return true; }
    virtual bool LeadsOn(const MissionConfig&) const { return true; }
};

class FestivalTaskView final : public TicketTaskView {
public:
    using TicketTaskView::TicketTaskView;
    int SubViewType() const override { return EEventType::FestivalEvent; }

private:
    int Goal(const MissionConfig& mission) const override;
    bool CountsOn(const MissionConfig& mission) const override;
    bool LeadsOn(const MissionConfig& mission) const override;
};

class BumperHarvestTaskView final : public TicketTaskView {
public:
    using TicketTaskView::TicketTaskView;
    int SubViewType() const override { return EEventType::BumperHarvestTask; }
};

/// A pop-up (<TaskSheet>, <TaskDialog>) of the tasks that earn a draw's tickets; some are simply bought.
class LimitHeroTaskView : public BaseTaskView {
public:
    LimitHeroTaskView(int eventType, View view)
        : BaseTaskView(nullptr, view, {})
        , _eventType(eventType)
    {
    }

    int SubViewType() const override { return _eventType; }
    void Init() override;
    bool HasRedPoint() override { return AnyDone(_eventType); }

protected:
    void RefreshView() override { ShowItems(Ui("Scroll View"), ReadData(_eventType)); }

private:
    void onClickClose();
    void UpdateOtherInfo(View row, const MissionConfig& mission) override;
    void onClickBuy(const MissionConfig& mission);
    void Buy(const MissionConfig& mission);

    int _eventType = 0;
};

class DiceTaskView final : public LimitHeroTaskView {
public:
    explicit DiceTaskView(View view)
        : LimitHeroTaskView(EEventType::Zillionaire, view)
    {
    }

private:
    void RefreshView() override;
};

class SpringTaskView final : public LimitHeroTaskView {
public:
    using LimitHeroTaskView::LimitHeroTaskView;
};
