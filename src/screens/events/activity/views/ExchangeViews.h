#pragma once

#include "features/events/activity/EventTasks.h"
#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

/// Tickets are traded for rewards, each so many times. A switch says whether a trade may light the red dot. Its layout
/// is <EventTrades>.
class BaseExchangeView : public SubView, public EventTrades {
public:
    explicit BaseExchangeView(View view)
        : SubView(nullptr, view, {})
    {
    }
    void OnPanelOpen() override;
    void OnPanelClose() override { }

protected:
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
    int SubViewType() const override { return EEventType::FestivalExchangeEvent; }
};

class BumperHavestExchangeView final : public BaseExchangeView {
public:
    using BaseExchangeView::BaseExchangeView;
    int SubViewType() const override { return EEventType::BumperHarvestExchange; }

private:
    void EventDataChanged() override;
};
