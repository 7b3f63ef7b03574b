/*
 * Declares the daily discount tab, which remembers the displayed day so that refreshes and ticks
 * stay on it.
 */
#pragma once

#include "screens/events/hub/EventTab.h"

class DataDailyDiscount;

class DailyDiscountTab final : public EventTab {
public:
    void Refresh() override { RefreshMeiRiZheKou(DisplayDay); }
    void Tick() override { RefreshMemberCounts(DisplayDay); }
    // Forgets the chosen day, so the next refresh after the hub has closed starts from today
    // again.
    void OnHubClose() override { DisplayDay = 0; }

private:
    void OnShow() override;
    void OnDailyDiscountEventCallback() { Refresh(); }

    /// 0 is today.
    void RefreshMeiRiZheKou(int day);
    void RefreshMemberCounts(int day) const;
    void ShowGood(const View& frame, const DataDailyDiscount& good);
    void ShowDayList();
    void Buy(const DataDailyDiscount& good);

    int DisplayDay = 0;
    int _today = 0; // when it was drawn
};
