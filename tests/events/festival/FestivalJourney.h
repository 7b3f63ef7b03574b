#pragma once

#include "tests/journey/Journey.h"

class FestivalJourney : public Journey {
protected:
    /// Waits for the display of rewards, and taps through it.
    void TakeRewards()
    {
        WaitFor("UI_Get");
        for (int page = 0; page < 10 && Shows("UI_Get"); ++page) {
            Wait(1);
            TapAt({ 0, 200 });
            Wait(1);
        }
    }
};
