/*
 * Shows the results of the trial tower, the rescue mode and the daily challenge, each on a page of
 * its own that appears only after a victory. StageAccount picks the mode; tower and rescue come
 * here through a delayed routine, the daily challenge directly. Each method fills its page and
 * ends with ShowOutcome, which handles defeat, sound and animation for all three. The lucky award
 * is shared state that is emptied by reading it, so a result must take it no more than once.
 */
#include "screens/stages/UI_StageAccount.h"

#include "battle/flow/BattleMissions.h"
#include "battle/flow/Event_StageAccount.h"
#include "battle/flow/GameManager.h"
#include "engine/controls/Toggle.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "net/ActionParam.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/TrialRequests.h"
#include "settings/GameConfige.h"
#include "tables/modes/TrialTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "ui/kit/Page.h"
#include "util/battle/BattleStart.h"

/// What luck has added in the battle; it shows once.
static Ints TakeLuckyAward() { return std::exchange(GameConfige::TianYunAwardArr, {}); }

/// The server decides a floor that was passed before, without its battle.
static void SkipFloor(int floor)
{
    TrialTowerManager::Instance().CurrentBatttleID = floor;
    NetManager::RequestTrialTowerSkip(floor, [floor](Ptr<ActionResult> reply) {
        constexpr int kTakeOnTower = 74; // kind of mission
        const bool win = reply->Get<bool>("result");
        // The battle may be gone by the time the reply arrives; the result is reported all the
        // same.
        if (const Maybe<GameManager> battle = GameManager::Instance()) {
            battle->SetGameState(win ? GameState::Victory : GameState::GameOver);
        }
        NetManager::RequestTrialTowerResult(floor, win);
        BattleMissions::ReportDaily(kTakeOnTower, 1, -1);
    });
}

// The result is taken by value because the routine goes on after its caller has returned, when a
// reference to the event could be dead.
Routine UI_StageAccount::DelayShwoTrial(float seconds, Event_TrialTower result)
{
    co_await Seconds(seconds);
    ShowTrialTower(result);
}

// Holds a copy of the result across the wait, for the same reason as the tower's routine.
Routine UI_StageAccount::DelayShowRescue(float seconds, Event_Rescue result)
{
    co_await Seconds(seconds);
    ShowRescue(result);
}

void UI_StageAccount::ShowTrialTower(const Event_TrialTower& result)
{
    const View view = Kit::PageNode(GetNode(), "WinTrialTower").Show(result.win);
    if (const auto floor = TableTrial::Instance()[static_cast<uint32_t>(TrialTowerManager::Instance().currentPass)]) {
        view["BountCount"].Text(Kit::Words(floor->chapter));
        view["EquipSP"].Picture(floor->icon);
    }
    // A copy, since the lucky award is added to it and the event itself is const.
    IntLists awards = result.awardList;
    // An award needs an item and a count. A shorter list is not shown, yet it has been taken from
    // the shared state.
    if (const Ints lucky = TakeLuckyAward(); lucky.size() >= 2) {
        awards.push_back(lucky);
    }
    Kit::ShowItems(view["Awards"], awards);
    view["BT_Toggle"].Hide();
    NewbeeGuide::Instance().SetGuideFingerAnimation(view["5_BUTTONS/5/Finger"].GetNode());
    view["5_BUTTONS/1"].Click([this] { BackToStage(); });
    view["5_BUTTONS/5"].Click([this] { TrialContinueClick(); });
    view["10_bg"].Click([this] { TrialContinueClick(); });
    ShowOutcome(result.win);
}

void UI_StageAccount::TrialContinueClick()
{
    TrialTowerManager& tower = TrialTowerManager::Instance();
    const View skip = Kit::PageNode(GetNode(), "WinTrialTower")["BT_Toggle"];
    // Skipping needs a visible toggle that is switched on, and a record at least as high as the
    // current floor.
    if (skip.Shown() && skip.Get<Toggle>()->On() && tower.historyMaxPass >= tower.currentPass) {
        _skipping.Send([floor = tower.currentPass + 1] { SkipFloor(floor); });
        return;
    }
    // No row for the next floor means that the tower ends here, so the button leads back instead
    // of into a battle.
    if (!TableTrial::Instance()[static_cast<uint32_t>(tower.currentPass + 1)]) {
        return BackToStage();
    }
    // Must be set before the battle loads, since the load call isn't given the floor.
    tower.CurrentBatttleID = tower.currentPass + 1;
    Util::LoadTrialTowerBattle();
}

void UI_StageAccount::ShowRescue(const Event_Rescue& result)
{
    constexpr int kHurt = 530082; // language text
    const View view = Kit::PageNode(GetNode(), "WinRescueMode").Show(result.win);
    // One of the two texts shows: the number of hits from 1 upwards, the other text for 0.
    view["LB_DesNum"].Show(result.hurtCount > 0).Text(Kit::Words(kHurt, result.hurtCount));
    view["LB_DesPrefab"].Show(result.hurtCount < 1);
    const auto& fight = RescueModeManager::Instance().currentInfo;
    // The lucky award is taken only if there is a current fight; otherwise it stays stored and the
    // list is empty.
    Kit::ShowItems(view["Awards"], fight ? RescueModeManager::AwardsOf(*fight, TakeLuckyAward()) : IntLists());
    view["10_bg"].Click([this] { BackToStage(); });
    ShowOutcome(result.win);
}

// Uses the same kind of record as the trial tower, which is why ShowModeResult looks at the mode
// as well as at the record. Unlike the other two pages, it offers the photos and sets the stage's
// defeat tip.
void UI_StageAccount::ShowDailyChallenge(const Event_TrialTower& result)
{
    const View view = Kit::PageNode(GetNode(), "WinDailyChallenge").Show(result.win);
    FillAwards(view["Awards"], result.awardList);
    view["10_bg"].Click([this] { BackToStage(); });
    ShowPhotos();
    ShowDefeatTip();
    ShowOutcome(result.win);
}
