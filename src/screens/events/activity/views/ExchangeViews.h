#pragma once

#include "core/player/EventRecords.h"
#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

class DataEvent19Exchange;

struct ExchangeConfig {
    bool IsUsedUp() const;
    bool IsAffordable() const;

    const DataEvent19Exchange* config = nullptr;
    PlayerFields::LimitDataWithRed ExchangeData;
};

/// Tickets are traded for rewards, each so many times. A switch says whether a trade may light the red dot. Its layout
/// is <EventTrades>.
class BaseExchangeView : public SubView {
public:
    explicit BaseExchangeView(View view)
        : SubView(nullptr, view, {})
    {
    }
    /// Empty while the activity doesn't run.
    static std::vector<ExchangeConfig> ReadData(int type);

    void OnPanelOpen() override;
    void OnPanelClose() override { }

protected:
    static bool AnyReminds(int type);
    virtual void EventDataChanged() { RefreshView(); }

private:
    void RefreshView();
    void UpdateChildInfo(View row, const ExchangeConfig& trade);
    void GetBtnState(View row, const ExchangeConfig& trade);
    void onClickChangeRed(View mark, const ExchangeConfig& trade);
    void onClickGetAward(const ExchangeConfig& trade);
};

class FestivalExchangeView final : public BaseExchangeView {
public:
    using BaseExchangeView::BaseExchangeView;
    static bool HasRed() { return AnyReminds(EEventType::FestivalExchangeEvent); }
    int SubViewType() const override { return EEventType::FestivalExchangeEvent; }
};

class BumperHavestExchangeView final : public BaseExchangeView {
public:
    using BaseExchangeView::BaseExchangeView;
    static bool HasRed() { return AnyReminds(EEventType::BumperHarvestExchange); }
    int SubViewType() const override { return EEventType::BumperHarvestExchange; }

private:
    void EventDataChanged() override;
};
