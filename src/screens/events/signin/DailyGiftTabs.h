#pragma once

#include "screens/events/hub/EventTab.h"

/// Three meals of stamina a day. One that was missed can be had for a fee until the day ends.
class StaminaGiftTab final : public EventTab {
public:
    void Refresh() override { RefreshEveryDayVit(); }
    void Tick() override { RefreshEveryDayVit(); }

private:
    void Initialize() override;
    void RefreshEveryDayVit();
    void Take(size_t meal);
};

/// One chest a day.
class LegendChestTab final : public EventTab {
public:
    void Refresh() override { RefreshChuanQiBaoXiang(); }

private:
    void Initialize() override;
    void RefreshChuanQiBaoXiang();
};
