#include "core/MissionType.h"
#include "features/missions/MissionManager.h"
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
        MoveClock(quarter);
        EXPECT_EQ(ReturnHome(), UIID_Main) << "the cup's news wait behind its dot";
    }
    std::vector<EUIResID> offers;
    for (const char* morning : { "2027-01-05 11:00", "2027-01-06 11:00", "2027-01-07 11:00" }) {
        SetClock(morning);
        Open(UIID_MissionAndAchieve);
        MissionManager::Instance().MissionJumpByType(static_cast<int>(MissionType::OwnPetWish), -1);
        Wait(5);
        EXPECT_EQ(Top(), UIID_Main) << "he has come to look after an animal";
        offers.push_back(ReturnHome());
        EXPECT_NE(offers.back(), UIID_Main);
        for (int returns = 0; returns < 3; ++returns) {
            MoveClock(quarter);
            EXPECT_EQ(ReturnHome(), UIID_Main) << "one a day";
        }
    }
    EXPECT_NE(offers[0], offers[1]);
    EXPECT_NE(offers[1], offers[2]);
}

TEST_F(PopUpJourney, TheGiftOfTheDayComesBeforeAllNews)
{
    const auto tellsOfPass = [this] { return Shows("FR_TokenStart(Clone)"); };
    StartAsVeteran({ .popUps = true });
    EXPECT_TRUE(tellsOfPass());
    OnServer([](Player& him) { him.Set("CumulativeSigninTimes", 4); });
    SetClock("2027-02-08 11:00"); // another season
    Restart();
    EXPECT_EQ(Top(), UIID_LevelUp) << "the report on his grade";
    GoHome();
    Wait(2);
    EXPECT_EQ(Top(), UIID_EventFirstSign);
    EXPECT_FALSE(tellsOfPass());
    GoHome();
    EXPECT_EQ(ReturnHome(), UIID_Main);
    SetClock("2027-02-09 11:00");
    EXPECT_EQ(ReturnHome(), UIID_EventFirstSign) << "without another login, too";
    Wait(2);
    OnServer([](Player& him) { him.Set("CumulativeSigninTimes", 7); });
    SetClock("2027-02-10 11:00");
    Open(UIID_Mail);
    GoHome();
    Wait(2);
    EXPECT_TRUE(tellsOfPass()) << "it has waited";
}
