#pragma once

/// The hub of events.
class UI_Event {
public:
    static bool DailyDiscountNotice();
    static bool RandBoxGiftNotice();
};
