#include "screens/home/UI_Main.h"

#include "core/player/PlayerShops.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerTutorial.h"
#include "features/UnLockType.h"
#include "features/missions/MissionManager.h"
#include "features/role/LeadManager.h"
#include "screens/account/RewardsSeen.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/role/RoleTables.h"
#include "tutorial/DueGuides.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "util/AtHome.h"
#include "util/Shortcuts.h"
#include "util/goods/Items.h"

namespace {

/// What was given while no screen could show it.
bool ShowsEarlierRewards()
{
    PlayerStages& player = PlayerStages::Instance();
    const bool shows = !player.server_rewards.empty() && !Util::IsGuiding();
    if (shows) {
        player.TryShowRewardsMsg();
    }
    return shows;
}

/// The season's report and a new title each have the player's arrival for themselves.
bool ArrivalIsTaken()
{
    if (std::exchange(GameConfige::Showed_ScoreResult, false)) {
        return true;
    }
    LeadManager& hero = LeadManager::Instance();
    const int title = std::exchange(hero.loginGetTitleId, 0);
    if (title <= 0) {
        return false;
    }
    const auto row = TableTitle::Instance()[static_cast<uint32_t>(title)];
    if (row && !hero.titleNewDic.Contains(row->TitleType)) {
        hero.titleNewDic.Set(row->TitleType, title);
    }
    UI_Tips::Instance()->ShowLeadNewTitle(title);
    return true;
}

bool IsAtHome() { return UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main; }

/// It ends the opening. Who has come as far as the adventure needs no lesson about chests later.
void TeachChests()
{
    const PlayerShops& player = PlayerShops::Instance();
    const PlayerTutorial& lessons = PlayerTutorial::Instance();
    if (!lessons.isNewbeeFinished(Lessons::kMatch) || lessons.isNewbeeFinished(Lessons::kChests)) {
        return;
    }
    const std::vector<int64_t>& ends = player.UnitChestFinishedTimeDataList;
    const bool waits
        = !player.UnitChestIDList.empty() && player.UnitChestIDList.front() > 0 && !ends.empty() && ends.front() < 1;
    if (waits && !Util::IsGuiding()) {
        NewbeeGuide::Instance().TriggerReplayGuide(Lessons::kChests, true);
    }
    if (Util::IsUnlockFunction(UnLockType::PVEBattle)) {
        NewbeeGuide::Instance().SendStepToServer(Lessons::kChests);
    }
}

}

// --- what pops up once the player is at home

/// Screens that open in the next moments come first.
Routine UI_Main::CheckTopPanelIsMain()
{
    constexpr int kFrames = 5;
    co_await NextFrame();
    for (int frame = 0; frame < kFrames; ++frame) {
        co_await NextFrame();
        if (!IsAtHome()) {
            co_return;
        }
    }
    OnShowCheckNewbee();
}

void UI_Main::OnShowCheckNewbee()
{
    if (_asksName) {
        return; // the lessons follow the name, however many frames pass before it is asked
    }
    NewbeeGuide::Instance().NewbeeGuideReconnect();
    StartRoutine(CheckNewFigerGuide());
}

void UI_Main::RefreshReconnectGuide()
{
    if (GetNode().ActiveInTree() && !_asksName) {
        NewbeeGuide::Instance().NewbeeGuideReconnect();
    }
}

Routine UI_Main::CheckNewFigerGuide()
{
    co_await Seconds(0.5f);
    const bool isTaken = ArrivalIsTaken();
    int due = 0;
    if (!isTaken && ShowsEarlierRewards()) {
        co_await Ended(StartRoutine(RewardsSeen()));
    }
    if (!isTaken && IsAtHome()) {
        TeachChests();
        due = Util::IsGuiding() ? 0 : DueGuides::AtHome();
        RefreshMainFastShowUI();
        if (due != 0) {
            TeachUnlockedFunction(due);
            tFRMainFast.Hide();
            tBattleFinger.Hide();
            tMissionFinger.Hide();
        }
        co_await Seconds(0.3f);
        while (UIFactory::Instance().NetMask->Active()) { // what he has tapped may open with the answer
            co_await NextFrame();
        }
        if (due == 0 && !GameDefines::APPLE_AUDIT && Util::IsFreeAtHome()) {
            PopUpOffers();
        }
    }
    _isCheckGuide = due == 0 && !Util::IsGuiding();
    if (_isCheckGuide) {
        ShowFingerState();
    } else {
        EndShowFinger();
    }
}

// --- fingers that point at what to do

void UI_Main::ShowFingerState()
{
    constexpr int kLastBox = 4; // of the day's missions
    if (Util::IsGuiding() || tChestFinger.Shown()) {
        return;
    }
    const bool missions
        = Util::IsUnlockFunction(UnLockType::Mission) && !MissionManager::Instance().IsGetedLivenessById(kLastBox);
    _pointsAtNext = true;
    tMissionFinger.Show(missions);
    tBattleFinger.Show(!missions);
}

/// Any click makes the finger look for its place again.
void UI_Main::RefreshFinger()
{
    if (std::exchange(_pointsAtNext, false)) {
        tBattleFinger.Hide();
        tMissionFinger.Hide();
        ShowFingerState();
    }
}

void UI_Main::StartShowFinger(int slot)
{
    constexpr Vec2 kBeside { 42, -14 };
    EndShowFinger();
    const Maybe<Node> place = _tChestParent.GetNode().Child(static_cast<size_t>(slot));
    if (!place) {
        return; // the server has named more slots than the screen has
    }
    _isShowFinger = true;
    _fingerTime = 0;
    tChestFinger.GetNode().SetWorldPosition(place->ToWorld(kBeside));
}

void UI_Main::EndShowFinger()
{
    _isShowFinger = false;
    tChestFinger.Hide();
}
