#pragma once

#include "screens/events/hub/EventTab.h"

/// An award for each grade that a new player reaches in time.
class RisingStarTab final : public EventTab {
public:
    void Refresh() override { RefreshGradeEvents(); }

private:
    void RefreshGradeEvents();
    void ClickGetGradeAward(int id);
};

/// Awards for so many units of each quality.
class TotalRecruitTab final : public EventTab {
public:
    void Refresh() override { RefreshTotalChest(); }

private:
    void RefreshTotalChest();
};

/// Only its time: it has no awards.
class TotalRechargeTab final : public EventTab {
public:
    void Refresh() override { RefreshTotalRecharge(); }

private:
    void RefreshTotalRecharge();
};
