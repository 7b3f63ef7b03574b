/*
 * Draws the plan buttons and handles choosing a plan, buying one and turning its layout. A change
 * that moves equipment takes two steps: HandOver sends the request and keeps the change, and
 * EventChangeFormationNew carries it out, redraws, sends the formation and reports the power.
 * Until that second step the plans in memory stay as they were. Turning the layout needs no such
 * wait, because no unit changes its place number.
 */
#include "screens/room/formation/RoomPlans.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "net/requests/MatchingRequests.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/formation/RoomPlacing.h"
#include "settings/GameConfige.h"
#include "ui/kit/Kit.h"
#include "util/goods/Items.h"

namespace {

// Only plans 2 and 3 depend on a feature; any other number gives 0.
int GetEunmByMapId(int plan) { return plan == 2 ? +UnLockType::TriangleFormation : plan == 3 ? +UnLockType::Wave : 0; }

// Plans become usable in order: a count of 2 covers the plans 1 and 2. The edit mode opens them
// all.
bool IsPlanUsable(int plan) { return PlayerUnits::Instance().unlockMapCount >= plan || GameConfige::_editMode; }

}

void RoomPlans::RefreshFormationSelect()
{
    constexpr int kPlanNumber = 20439;
    const PlayerUnits& player = PlayerUnits::Instance();
    for (int plan = 1; plan <= PlayerUnits::FormationCounts(); ++plan) {
        const View button = View(GetNode())[ToText(plan)];
        const bool usable = IsPlanUsable(plan), selected = plan == player.playerSelectMapID;
        // Gives three states: usable, opened but not yet bought, and locked. If the count is 1 and
        // the feature of plan 2 is open, its button shows the unlock frame and the red point.
        const bool opened = usable || Util::IsUnlockFunction(GetEunmByMapId(plan));
        button["FR_Frame_Select"].Show(usable && selected);
        button["FR_Frame_Unselect"].Show(usable && !selected);
        button["FR_Frame_Locked"].Show(!opened)["LB_Need"].Text(RoomLook::PlanCondition(GetEunmByMapId(plan)));
        button["FR_Frame_Unlock"].Show(opened && !usable);
        button["RedPoint"].Show(opened && !usable);
        button["LB_Num"].Number(plan);
        // Plans count from 1 and the list from 0. There must be an entry for each button, as at()
        // throws beyond the end.
        const int layout = player.playerFormationsList.at(static_cast<size_t>(plan - 1))->formationID;
        button["SP_Format"].Picture(Format("UI_NewStyle_Room_Format_{0}", layout));
        button.Click([this, plan] { OnClickChangeFormation(plan); });
    }
    View(GetNode().GetAbove<UI_MyroomNew>()->GetNode())["an_top/BT_ChangeTeam/LB_TeamNum"].Text(
        Kit::Words(kPlanNumber, player.playerSelectMapID));
}

void RoomPlans::OnClickChangeFormation(int plan)
{
    UI_MyroomNew& room = *GetNode().GetAbove<UI_MyroomNew>();
    // Asked before OnClickBg, so that it tells the state at the moment of the click. If a slot was
    // selected, the click only ends that and no plan changes.
    const bool offered = room.Placing().SlotSelected();
    room.OnClickBg();
    if (offered) {
        return;
    }
    const PlayerUnits& player = PlayerUnits::Instance();
    if (!IsPlanUsable(plan)) {
        if (Util::IsUnlockFunctionAndTips(GetEunmByMapId(plan), false)) {
            const auto unlocked = [this] { RefreshFormationSelect(); };
            _request.Send([&] { NetManager::RequestBuyFormationMap(plan, { this, unlocked }); });
        }
    } else if (plan == player.playerSelectMapID) {
        // A click on the plan already chosen turns its layout instead. The rest after a change
        // doesn't hold this up.
        OnClickNextFormation();
    } else if (!_rest.Running()) {
        const FormationData& next = *player.playerFormationsList.at(static_cast<size_t>(plan - 1));
        // The texts compare the two plans before anything changes, and the number is switched only
        // in the callback. That one holds `plan` by value because it runs after this method has
        // returned.
        HandOver(RoomPlan::Switch(*player.GetCurrentPlayerFormation(), next),
            [plan] { PlayerUnits::Instance().playerSelectMapID = plan; });
    }
}

void RoomPlans::OnClickNextFormation()
{
    constexpr int kLayouts = 3;
    int& layout = PlayerUnits::Instance().GetCurrentPlayerFormation()->formationID;
    // Runs 1, 2, 3 and back to 1, as 3 % 3 + 1 is 1. The reference writes straight into the
    // selected plan.
    layout = layout % kLayouts + 1;
    RefreshFormationSelect();
    GetNode().GetAbove<UI_MyroomNew>()->RefreshTree();
}

void RoomPlans::HandOver(const RoomPlan::HandOver& texts, Callback<> change)
{
    const auto request = [&] {
        // Set inside the request, so both values are stored only if the guard runs it. The power
        // has to be the one from before the change.
        _oldFormationPower = PlayerPower::Instance().GetPlayerPower();
        _change = change;
        NetManager::RequestChangeFormationEquip(
            texts.oldActorStr, texts.oldBoardStr, texts.newActorStr, texts.newBoardStr);
    };
    _request.Send(request, [this] { _change = nullptr; });
}

void RoomPlans::EventChangeFormationNew()
{
    // Emptied before it runs, so one change can't be carried out twice. It goes first because the
    // redraw and the sending below read the plan it alters.
    std::exchange(_change, nullptr)();
    RefreshFormationSelect();
    UI_MyroomNew& room = *GetNode().GetAbove<UI_MyroomNew>();
    _rest = room.StartRoutine(DelayResetChangeFlag());
    room.SendFormation();
    room.UnitsChanged(PowerChangeType::Formation, _oldFormationPower);
}

// Does nothing but last a second; OnClickChangeFormation only asks whether it is still running.
Routine RoomPlans::DelayResetChangeFlag() { co_await Seconds(1); }
