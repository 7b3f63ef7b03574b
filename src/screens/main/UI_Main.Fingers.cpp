/*
 * Decides what meets the player at home and where the pointing finger goes. CheckTopPanelIsMain
 * waits to see that no other screen takes over, then CheckNewFigerGuide runs lessons and pop-ups
 * and ends by showing or hiding the fingers. The finger at the chests keeps the mission and battle
 * fingers from being chosen.
 */
#include "screens/main/UI_Main.h"

#include "features/UnLockType.h"
#include "features/events/MainFastShowManager.h"
#include "features/progress/MissionManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "util/Items.h"
#include "util/Shortcuts.h"

// --- what pops up once the player is at home

/// Screens that open in the next moments come first.
Routine UI_Main::CheckTopPanelIsMain()
{
    constexpr int kFrames = 5;
    co_await NextFrame();
    // Home must be on top after each of these five frames; one other screen ends the routine
    // without lessons or pop-ups.
    for (int frame = 0; frame < kFrames; ++frame) {
        co_await NextFrame();
        if (UIFactory::Instance().GetFinalPushEUIResID() != UIID_Main) {
            co_return;
        }
    }
    OnShowCheckNewbee();
}

void UI_Main::OnShowCheckNewbee() { StartRoutine(CheckNewFigerGuide()); }

Routine UI_Main::CheckNewFigerGuide()
{
    co_await Seconds(0.5f);
    NewbeeGuide::Instance().TeachAtHome();
    RefreshMainFastShowUI();
    co_await Seconds(0.3f);
    // Tested only now, as the lessons may have started or opened a screen during the wait.
    if (!Util::IsGuiding() && UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main) {
        MainFastShowManager::Instance().PopUpAtHome();
    }
    _isCheckGuide = !Util::IsGuiding();
    if (_isCheckGuide) {
        ShowFingerState();
    } else {
        EndShowFinger();
    }
}

// --- fingers that point at what to do

void UI_Main::ShowFingerState()
{
    if (Util::IsGuiding() || tChestFinger->Active()) {
        return;
    }
    const bool missions = Util::IsUnlockFunction(UnLockType::Mission) && MissionManager::Instance().HasLivenessAward();
    _pointsAtNext = true;
    tMissionFinger->SetActive(missions);
    tBattleFinger->SetActive(!missions);
}

/// Any click makes the finger look for its place again.
void UI_Main::RefreshFinger()
{
    // The flag is cleared first, so nothing happens unless ShowFingerState had set it, and that
    // call sets it again only if it may point.
    if (std::exchange(_pointsAtNext, false)) {
        tBattleFinger->SetActive(false);
        tMissionFinger->SetActive(false);
        ShowFingerState();
    }
}

void UI_Main::StartShowFinger(int slot)
{
    constexpr Vec2 kBeside { 20, 0 };
    EndShowFinger();
    _isShowFinger = true;
    _fingerTime = 0;
    const Maybe<Node> place = _tChestParent->Child(static_cast<size_t>(slot));
    tChestFinger->SetWorldPosition(place->ToWorld(kBeside));
}

void UI_Main::EndShowFinger()
{
    _isShowFinger = false;
    tChestFinger->SetActive(false);
}
