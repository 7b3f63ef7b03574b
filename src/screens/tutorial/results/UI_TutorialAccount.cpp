/*
 * Shows how far the lessons' rewards have come and lets the player claim them. Opening looks for
 * the first claimable chest and starts a one-second growth of the bar towards it. When that ends,
 * the chest opens for taps and an event reports it. A claim goes to the server, and its end event
 * or its failure brings up the button that leads to the main scene.
 */
#include "screens/tutorial/results/UI_TutorialAccount.h"

#include "app/MainScene.h"
#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerTutorial.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Widget.h"
#include "net/requests/MissionRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/ModeSettings.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLessonChests = 4, kChestClaimable = 1, kChestClaimed = 2;

int LessonChestState(int index)
{
    const std::vector<int>& states = PlayerTutorial::Instance().tutorialAwardList;
    // The list may hold fewer than four states; a chest beyond its end counts as neither claimable
    // nor claimed.
    return index < std::ssize(states) ? states[static_cast<size_t>(index)] : 0;
}

}

void UI_TutorialAccount::Initialize()
{
    for (int index = 0; index < kLessonChests; ++index) {
        Ui("FR_Chests")[ToText(index)].Click([this, index] { OnItemClick(index); });
    }
    Ui("BT_OK").Click([this] {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickDone5");
        MakePtr<MainScene>()->Load();
    });
}

void UI_TutorialAccount::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const std::vector<int>& states = PlayerTutorial::Instance().tutorialAwardList;
    const auto claimable = std::ranges::find(states, kChestClaimable);
    _showIndex = claimable == states.end() ? -1 : static_cast<int>(claimable - states.begin());
    // Without a claimable chest the time is negative, so OnFrame leaves the bar alone.
    _intervalTime = _showIndex < 0 ? -1 : 1;
    if (_showIndex >= 0) {
        // Notes the stage after the won one: chest 0 gives the start ID plus 1.
        Preferences::SetInt(
            Format("{0}TeachStageID", PlayerProfile::Instance().ID), GameDefines::_newbeeStageStartID + _showIndex + 1);
    }
    ShowBar(static_cast<float>(std::ranges::count(states, kChestClaimed)));
    // Hidden while a chest waits, until UpdateUI shows it.
    Ui("BT_OK").Show(_showIndex < 0);
    Listen<&UI_TutorialAccount::UpdateUI>(EID_NewbeeGuidance_GetEnd);
    Screen::OnPanelOpen(param);
}

void UI_TutorialAccount::OnFrame()
{
    if (_intervalTime <= 0) {
        return;
    }
    _intervalTime -= Clock::Delta();
    // Grows by one chest: for index 2 it shows 2 at first, 2.4 with 0.6 seconds left and 3 at the
    // end, which is 300 to 450 units wide.
    ShowBar(static_cast<float>(_showIndex + 1) - std::max(_intervalTime, 0.f));
    // Reached once for an opening, as the test at the top returns from then on. Refresh has to
    // follow the end of the growth, since it keeps the chest unavailable until then.
    if (_intervalTime <= 0) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
        Refresh();
    }
}

void UI_TutorialAccount::ShowBar(float chests)
{
    constexpr float kWidthOfChest = 150;
    Ui("FR_Value/SP_Value").Show(chests > 0).Get<Widget>()->SetWidth(chests * kWidthOfChest);
}

void UI_TutorialAccount::Refresh()
{
    for (int index = 0; index < kLessonChests; ++index) {
        const View chest = Ui("FR_Chests")[ToText(index)];
        const bool taken = chest["FR_Finish"].Show(LessonChestState(index) == kChestClaimed).Shown();
        const bool ready = LessonChestState(index) == kChestClaimable && _intervalTime <= 0;
        chest["FR_Available"].Show(ready);
        chest["FR_Unavailable"].Show(!taken && !ready);
    }
    const bool last = LessonChestState(kLessonChests - 1) == kChestClaimed;
    Ui("LB_Button").Text(last ? Kit::Words("完成教学") : Kit::Words("继续"));
}

/// A claim that fails can be repeated, and opens the way home.
void UI_TutorialAccount::OnItemClick(int index)
{
    // Send stands last in the condition, so that a request goes out just for a claimable chest and
    // the click is counted if Send accepts it.
    if (_intervalTime <= 0 && LessonChestState(index) == kChestClaimable
        && Send([index] { NetManager::RequestGetTutorialAward(index); }, [this] { UpdateUI(); })) {
        QoDataAnalyticsManager::Instance().OnEvent(Format("Newbee_ClickDone{0}", index + 1));
    }
}

void UI_TutorialAccount::UpdateUI()
{
    Ui("BT_OK").Show();
    Refresh();
}
