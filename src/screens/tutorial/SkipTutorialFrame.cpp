/*
 * Offers the ways into or past the tutorial, and starts the opening for new and returning players.
 * Three of the buttons hide the frame; watching the movie again leaves it open, so the choice can
 * still be made.
 */
#include "screens/tutorial/SkipTutorialFrame.h"

#include "app/GameRoot.h"
#include "app/MainScene.h"
#include "engine/storage/Preferences.h"
#include "net/NetManager.h"
#include "net/requests/ProfileRequests.h"
#include "protocol/account/Snapshot.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"

void SkipTutorialFrame::OnCreate()
{
    Click("BT_Skip", [this] { ClickSkipNewbee(); });
    Click("BT_SkipTeach", [this] { ClickSkipTeach(); });
    Click("BT_ReWatch", [this] { ClickReWatchMovie(); });
    Click("BT_Start", [this] { ClickStartTeach(); });
}

void SkipTutorialFrame::Skip(bool isReconnect)
{
    constexpr int kOpeningSteps[] = { 100, 200, 300 };
    // The comic is rewound on both paths. A first run then sends only the check for step 200,
    // while a reconnect cancels 100, 200 and 300 before it triggers the first fight.
    UI_Tips::Instance()->ResetComicAnimation();
    if (!isReconnect) {
        NetManager::RequestCheckShowNewBee(kOpeningSteps[1]);
        return;
    }
    for (const int step : kOpeningSteps) {
        NetManager::RequestCancelNeeBee(step);
    }
    MakePtr<MainScene>()->Load();
    NewbeeGuide::Instance().TriggerReplayGuide(Lessons::kFirstFight, false);
}

void SkipTutorialFrame::ClickSkipNewbee()
{
    Action10002::GoMainScene();
    Hide();
}

void SkipTutorialFrame::ClickSkipTeach()
{
    constexpr int kTutorialBlock = 100000;
    NetManager::RequestUploadLog("Point02_Select_Skip");
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    const Ptr<MainScene> scene = MakePtr<MainScene>();
    scene->Load();
    // The check is handed to the scene as its loaded event instead of being sent from here.
    scene->SetLoadedEvent([] { NetManager::RequestCheckShowNewBee(kTutorialBlock); });
    Hide();
}

void SkipTutorialFrame::ClickReWatchMovie() { GameRoot::PlayMovie(); }

void SkipTutorialFrame::ClickStartTeach()
{
    Hide();
    // Stored before the guidance starts, so the old mark is gone by then.
    Preferences::SetInt("NEWBEE_IS_DONE", 0);
    NewbeeGuide::Instance().StartGuidance(Lessons::kPeakFight);
}
