#pragma once

#include "engine/object/Routine.h"
#include "screens/events/hub/EventTab.h"

class DataSignInAward;

/// The month's sign-ins. A cell's number counts sign-ins, not dates: today's fills the first one that is empty.
class SignInTab final : public EventTab {
public:
    void Refresh() override { RefreshSignin(); }

private:
    void Initialize() override;
    void OnHide() override { _pointedAt = -1; }

    void RefreshSignin();
    void ShowTotalGifts();
    void ShowDays();
    void ShowDay(const View& cell, const DataSignInAward& row, int number);
    Routine DelayShowMeiRiQianDao(int index);

    void ClickObjEvent(const DataSignInAward& row, int number);
    void ClickTotalSignInDaysPrefabEvent(size_t place);

    int _pointedAt = -1; // the cell that the list was last brought to
};
