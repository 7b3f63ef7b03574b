#pragma once

#include "core/player/EventRecords.h"
#include "screens/shops/rebates/RebatePages.h"

class DataEvent15_Mission;
class DataEvent19Exchange;

struct MissionConfig {
    enum State { Open, Done, Claimed };
    const DataEvent15_Mission* config = nullptr;
    PlayerFields::TaskData taskData;
};

/// The missions of one activity, with their progress and rewards.
class BaseTaskView : public RebatePage {
public:
    /// Empty while the activity doesn't run.
    static std::vector<MissionConfig> ReadData(int type);
    static bool HasDoneTask(int type);

protected:
    /// With `leadOn`, an open task has a button to where it is done.
    void ShowItems(int type, bool leadOn);
};

struct EventEveryDayLoginView final : BaseTaskView {
    static bool HasRed() { return HasDoneTask(EEventType::EveryDayLogin); }
    static std::string ButtonName();
    void Refresh() override;
};

struct FestivalTaskView final : BaseTaskView {
    static bool HasRed() { return HasDoneTask(EEventType::FestivalEvent); }
    void Refresh() override { ShowItems(EEventType::FestivalEvent, true); }
};

struct ExchangeConfig {
    const DataEvent19Exchange* config = nullptr;
    PlayerFields::LimitDataWithRed ExchangeData;
};

/// Tickets are traded for rewards, each so many times. A switch says whether a trade may light the red dot.
struct FestivalExchangeView final : RebatePage {
    static std::vector<ExchangeConfig> ReadData(int type);
    static bool HasRed();
    void Refresh() override;
    void UpdateChildInfo(View row, const ExchangeConfig& trade);
};
