/*
 * Checks which windows open by themselves on the home screen, in what order, and what holds them
 * back. A test starts a player, changes him through OnServer or a restart, and then reads the
 * windows with CloseAll and AllThatOpen. Both take UIID_Main on top as the sign that nothing is
 * open, so they fit only where home lies beneath.
 */
#include "app/MainScene.h"
#include "core/player/StageRecords.h"
#include "features/home/MainFastShowManager.h"
#include "screens/tips/UI_Tips.h"
#include "standin/Player.h"
#include "tests/journey/Journey.h"
#include "ui/framework/UIFactory.h"

class PopUpJourney : public Journey {
protected:
    using Windows = std::vector<EUIResID>; // the topmost first

    /// Returns what was open.
    Windows CloseAll()
    {
        Windows closed;
        // The top is read again on each turn, so a window that appears at once when another closes
        // lands in the same batch. The loop ends only when home is on top.
        while (Top() != UIID_Main) {
            closed.push_back(Top());
            UIFactory::Instance().PopGamePanel(Top());
        }
        return closed;
    }
    /// What opens by itself at home, and what does so after it has been closed, until nothing comes any more.
    std::vector<Windows> AllThatOpen()
    {
        std::vector<Windows> all;
        // The wait comes before each look, so a window that opens with a delay after the last
        // closing forms a batch of its own.
        for (Wait(3); Top() != UIID_Main; Wait(3)) {
            all.push_back(CloseAll());
        }
        return all;
    }
};

TEST_F(PopUpJourney, APosterAndOneOfTheOthersOpenAtALoginTheRestOneByOne)
{
    const Windows offerAndPoster { UIID_EventPurchase, UIID_EventActivityPop };
    const Windows gift { UIID_EventFirstSign }, festival { UIID_SpringFestival };
    StartAsVeteran({ .popUps = true });
    OnServer([](Player& him) { him.Set("CumulativeSigninTimes", 4); });
    Restart();
    EXPECT_EQ(AllThatOpen(), (std::vector { offerAndPoster, gift, festival }));
    Open(UIID_Mail);
    GoHome();
    EXPECT_EQ(AllThatOpen(), std::vector<Windows>()) << "once a login";
}

TEST_F(PopUpJourney, TheNextOfferFollowsTheRewardsThatHaveWaited)
{
    StartAsVeteran({ .popUps = true });
    Wait(3);
    // Queued while the login windows still cover home, so the rewards must show once CloseAll has
    // uncovered it.
    PlayerStages::Instance().EnqueneRewards({ { .item_id = 80001, .num = 7 } });
    CloseAll();
    WaitFor("UI_Get/x7");
    Wait(3);
    EXPECT_EQ(Top(), UIID_Main);
    Tap("UI_Get/SP_BgMask");
    EXPECT_EQ(AllThatOpen().size(), 1u);
}

TEST_F(PopUpJourney, WhatIsGivenOnTheWayHomeIsShownThere)
{
    constexpr int kGiven = 2031;
    StartAsVeteran();
    MakePtr<MainScene>()->Load();
    OnServer([](Player& him) {
        him.Push(kGiven, { { "Children_1", ActionParam::List { { { "id", 80001 }, { "count", 7 } } } } });
    });
    WaitFor("UI_Get/x7");
}

TEST_F(PopUpJourney, AHeadFrameWhoseTurnNeverCameIsAnnouncedAtHome)
{
    constexpr int kHeadFrames = 2066;
    StartAsVeteran();
    OnServer([](Player& him) {
        // Two gains in a row: the first is on screen when the scene is loaded again, while the
        // second still waits.
        for (const int frame : { 1002, 1003 }) {
            him.Push(kHeadFrames, { { "Children_1", ActionParam::List { { { "id", frame } } } }, { "show_gain", 1 } });
        }
    });
    const std::string first = Read("HeadFrameShow");
    MakePtr<MainScene>()->Load();
    WaitUntil("the second one", [&] { return Shows("HeadFrameShow") && Read("HeadFrameShow") != first; });
}

TEST_F(PopUpJourney, WhoSeeksAnOpponentIsOfferedNothingUntilHeIsBack)
{
    StartAsNewcomer({ .popUps = true });
    OnServer([](Player& him) { him.Set("newbeeStr", "500;1100;1200;1500;3000;3100"); }); // a search begins at home
    Restart();
    CloseAll();
    MainFastShowManager::Instance().isEnterGame_Sign = true; // he has just arrived
    Deliver(Delivery::Late); // and the search begins with the answer
    Tap("UI_Main/BT_New");
    WaitUntil("the search", [] { return UI_Tips::Instance()->Matching(); }, 20);
    Deliver(Delivery::Sound);
    // Time enough for an offer to come, were it not held back.
    Wait(2);
    EXPECT_EQ(Top(), UIID_Main);
    WinBattle();
    Tap("LevelUp/BT_OK");
    Tap("5_BUTTONS/1");
    GoHome();
    WaitUntil("the offer", [this] { return Top() == UIID_EventFirstSign; });
}

TEST_F(PopUpJourney, TheContestIsToldOfOnceADay)
{
    const Windows festivalAndPoster { UIID_SpringFestival, UIID_PopAdvertisingLimitHero }, contest { UIID_Competition };
    StartAsVeteran({ .popUps = true, .day = 45 });
    EXPECT_EQ(AllThatOpen(), (std::vector { festivalAndPoster, contest }));
    // The same day after a second login: the festival batch comes again, the contest doesn't.
    Restart();
    EXPECT_EQ(AllThatOpen(), std::vector<Windows> { festivalAndPoster });
}
