#include "tests/journey/Journey.h"
#include "ui/framework/UIFactory.h"

class PopUpJourney : public Journey {
protected:
    /// What opens by itself when the player comes back from his mail; it is closed again.
    EUIResID ReturnHome()
    {
        Open(UIID_Mail);
        GoHome();
        Wait(2);
        const EUIResID opened = Top();
        GoHome();
        return opened;
    }
};

TEST_F(PopUpJourney, OffersLeaveThePlayerInPeace)
{
    const TimeSpan quarter = TimeSpan::FromSeconds(16 * 60);
    StartAsVeteran({ .popUps = true });
    Tap("FR_TokenStart(Clone)/BT_Close"); // a new season
    for (int returns = 0; returns < 5; ++returns) {
        EXPECT_EQ(ReturnHome(), UIID_Main);
    }
    std::vector<EUIResID> seen;
    for (int offers = 0; offers < 4; ++offers) {
        MoveClock(quarter);
        seen.push_back(ReturnHome());
        EXPECT_NE(seen.back(), UIID_Main);
        EXPECT_EQ(ReturnHome(), UIID_Main) << "no second one after it";
    }
    MoveClock(quarter);
    Restart();
    Wait(3);
    EXPECT_EQ(Top(), UIID_Main) << "no offer greets him";
    for (int offers = 0; offers < 3; ++offers) {
        MoveClock(quarter);
        EXPECT_EQ(std::ranges::count(seen, ReturnHome()), 0) << "none comes twice a day";
    }
}
