/*
 * Runs the room screen: it sets up the tree, list, placing, plans and detail, binds the buttons,
 * listens to events and redraws. Initialize has to come first, since the accessors and handlers
 * dereference the parts it fetches or adds. Changes of units or goods only set `_stale`, and
 * OnFrame redraws once no placing is under way. RefreshTree also sets the new team power, which
 * CountTeamPower approaches frame by frame.
 */
#include "screens/room/UI_MyroomNew.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/events/Room.h"
#include "core/events/Social.h"
#include "core/events/Stages.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "features/collections/BadgeManager.h"
#include "features/room/UnitNotices.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/room/PowerTeamPage.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomSkip.h"
#include "screens/room/formation/RoomPlacing.h"
#include "screens/room/formation/RoomPlans.h"
#include "screens/room/formation/RoomTree.h"
#include "screens/room/formation/RoomUnitList.h"
#include "screens/room/unit/UnitDetail.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ModeSettings.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/room/FormationRules.h"

int UI_MyroomNew::GetActorBadgePower(int typeId) { return BadgeManager::GetActorBadgePower(typeId); }

RoomTree& UI_MyroomNew::Tree() const { return *_tree; }
RoomUnitList& UI_MyroomNew::List() const { return *_list; }
RoomPlacing& UI_MyroomNew::Placing() const { return *_placing; }
RoomPlans& UI_MyroomNew::Plans() const { return *_plans; }
UnitDetail& UI_MyroomNew::Detail() const { return *_detail; }
PlayerWealthBarWidget& UI_MyroomNew::Wealth() const { return *wealthWidget; }

// --- life

void UI_MyroomNew::Initialize()
{
    _tree = Ui("an_center/FR_Tree").GetNode().Add<RoomTree>();
    _placing = Ui("an_center").GetNode().Add<RoomPlacing>();
    _list = Ui("an_right/FR_Units").GetNode().Add<RoomUnitList>();
    _plans = Ui("an_bl/FR_ChangeFormat").GetNode().Add<RoomPlans>();
    _detail = Ui("an_center/FR_DetailInfo").GetNode().Add<UnitDetail>();
    // This widget is fetched and not added, so the layout has to bring it along.
    wealthWidget = *Ui("an_tr/wealthbar").Get<PlayerWealthBarWidget>();
    // Kept because the counter writes to it on each frame while it runs.
    _powerLabel = Ui("an_top/BT_ChangeTeam/LB_PowerDes");
    BindButtons();
}

void UI_MyroomNew::BindButtons()
{
    Ui("an_tl/BT_Back/SP_BackIcon").Click([this] { OnClickClose(); });
    Ui("an_tl/BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::room_panel); });
    Ui("an_center/SP_DragMask").Click([this] { OnClickBg(); });
    Ui("an_right/BT_Practice").Click([this] { OnClickPractice(); });
    Ui("an_right/BT_Rune").Click([] { OpenScreen(UIID_Badge); });
    Ui("an_right/BT_PowerTeam").Click([this] { OnPowerTeamClick(); });
}

void UI_MyroomNew::OnShow()
{
    // The currency bar comes with a drawing group of its own, which has to lie over the detail as its region does.
    const View corner = Ui("an_tr");
    if (const Maybe<DepthGroup> bar = corner["wealthbar"].GetNode().GetBelow<DepthGroup>()) {
        bar->SetDepth(corner.Get<DepthGroup>()->Depth());
    }
    _list->SelectFirstTab();
    _plans->RefreshFormationSelect();
    RefreshTree();
    _detail->Redraw(); // the unit may have come or grown meanwhile
    // Comes after RefreshTree, so the guide gets its targets from the tree as it has just been
    // set.
    if (Util::IsGuiding()) {
        RoomGuide::StoreTargets(*_tree);
    }
}

void UI_MyroomNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    ListenToEvents();
    QoDataAnalyticsManager::Instance().OnEvent("Room_Open");
    // Both ends of the count start equal and the timer at rest, so the label shows the power at
    // once and doesn't run up from the value of an earlier visit.
    lastTeamPower = curTeamPower = PlayerPower::Instance().GetRoomPower();
    teamPowerAnimationTimer = 1;
    _powerLabel.Number(curTeamPower);
    CheckSkip(param);
    CheckAndShowPowerTeam();
}

void UI_MyroomNew::ListenToEvents()
{
    Listen<&UI_MyroomNew::SendFormation>(EID_GetFriendInvite);
    Listen<&UI_MyroomNew::EventMyRoomResolve>(EID_MyRoomResolve);
    Listen<&UI_MyroomNew::EventMyRoomResolve>(EID_MyRoomEvolve);
    Listen<&UI_MyroomNew::RefreshTree>(EID_RefreshTree);
    Listen<&UI_MyroomNew::EventPowerTeamUpdate>(EID_PowerTeamUpdate);
    // This event goes straight to the plans and not through the screen.
    Listen(EID_ChangeFormationNew, EventCallBack::Of<&RoomPlans::EventChangeFormationNew>(&*_plans));
    for (const EventID change : { EID_PlayerActorsOrBoardsUpdate, EID_UpdateGoodData, EID_PieceCombineSucceed,
             EID_QuickBattleSweep, EID_RoleTitleListUpdate }) {
        // Only a mark: several events within one frame cost a single redraw, and none of them
        // disturbs a placing.
        Listen(change, EventCallBack(this, [this] { _stale = true; }));
    }
}

void UI_MyroomNew::OnPanelClose()
{
    Screen::OnPanelClose();
    // Ends any picking, and the detail closes after it, so the next opening doesn't begin in the
    // middle of either.
    OnClickBg();
    _detail->Close();
}

void UI_MyroomNew::CheckSkip(Maybe<UIPanelOpenParamter> param)
{
    constexpr float kRefreshDelay = 0.1f;
    const Maybe<UISkipToMyRoomParam> asked = param.As<UISkipToMyRoomParam>();
    // Opened without such a parameter, the room shows no detail by itself.
    if (!asked) {
        return;
    }
    // The marker sits in the field of the unit's type, so it has to be tested before RoomSkip::For
    // may read that as a unit.
    if (asked->typeId == UISkipToMyRoomParam::kOnlyRefresh) {
        StartRoutine(DelayRefreshTree(kRefreshDelay));
    } else if (const std::optional<RoomSkip> skip = RoomSkip::For(*asked)) {
        _detail->Open(skip->unit, skip->tab);
    }
}

Routine UI_MyroomNew::DelayRefreshTree(float seconds)
{
    // Control goes back to the caller here; the tree is drawn once the time has passed.
    co_await Seconds(seconds);
    RefreshTree();
}

void UI_MyroomNew::OnFrame()
{
    // RefreshTree can lead through SendFormation to a reset of the placing, which would break off
    // what the player is doing. The flag stays set meanwhile, so the redraw is put off and not
    // lost.
    if (_stale && !_placing->Busy()) {
        RefreshTree();
        _detail->Redraw();
    }
    CountTeamPower();
}

// --- drawing

void UI_MyroomNew::RefreshTree()
{
    // Read and cleared before drawing, so a change reported during the drawing sets it again and
    // is drawn on a later frame. The list learns whether there was news or just a redraw.
    const bool isNews = std::exchange(_stale, false);
    CheckTreeAllowed();
    _tree->SetTree();
    _list->RefreshGoods(isNews);
    Util::SetExpUI(Ui("an_tl/FR_Level"));
    ShowRunsButtonState();
    // Sets only the target; the label follows in CountTeamPower.
    curTeamPower = PlayerPower::Instance().GetRoomPower();
}

void UI_MyroomNew::UnitsChanged(PowerChangeType type, int oldPower)
{
    RefreshTree();
    RolePowerChangeManager::Instance().ChangePower(type, oldPower, false);
}

void UI_MyroomNew::CheckTreeAllowed()
{
    // The formation goes to the server only when the check returns true, not at each redraw.
    if (Util::CheckTreeAllowed()) {
        SendFormation();
    }
}

void UI_MyroomNew::ShowRunsButtonState()
{
    const bool opened = BadgeManager::IsOpened();
    // The notice lies within the button and depends on `opened` as well, so the badge rule isn't
    // asked before then.
    Ui("an_right/BT_Rune").Show(opened)["SP_Notice"].Show(opened && Util::IsActorBadge());
}

/// A change counts through in one second; another that comes meanwhile joins the running count.
void UI_MyroomNew::CountTeamPower()
{
    // At rest with equal values there is nothing to write. Otherwise the count starts: from 1000
    // to 1200 the label reads 1050 after a quarter of a second. If the target moves to 1400 at
    // half time, it goes on from 1200, as start and timer stay.
    if (teamPowerAnimationTimer >= 1) {
        if (lastTeamPower == curTeamPower) {
            return;
        }
        teamPowerAnimationTimer = 0;
    }
    // The cap keeps a long frame from carrying the label past the target.
    teamPowerAnimationTimer = std::min(teamPowerAnimationTimer + Clock::Delta(), 1.f);
    // Done before the label is written: the difference is then 0 and the label ends on the exact
    // target, free of rounding.
    if (teamPowerAnimationTimer >= 1) {
        lastTeamPower = curTeamPower;
    }
    _powerLabel.Number(
        lastTeamPower + ToInt(teamPowerAnimationTimer * static_cast<float>(curTeamPower - lastTeamPower)));
}

// --- buttons and events

void UI_MyroomNew::OnClickBg() { _placing->Reset(); }

void UI_MyroomNew::SendFormation()
{
    // The placing ends first, so no unit is still picked up when the formation is sent.
    OnClickBg();
    PlayerUnits::Instance().SendFormationToServer(true);
}

void UI_MyroomNew::OnClickClose()
{
    // The formation is sent before the screen closes; OnPanelClose itself sends nothing.
    SendFormation();
    Close();
}

void UI_MyroomNew::OnClickPractice()
{
    QoDataAnalyticsManager::Instance().OnEvent("Room_practice");
    Util::LoadPVEBattleScene(GameDefines::PracticeStageID);
}

/// The grades aren't offered.
void UI_MyroomNew::CheckAndShowPowerTeam() { Ui("an_right/BT_PowerTeam").Hide(); }

void UI_MyroomNew::OnPowerTeamClick()
{
    Kit::PageOf<PowerTeamPage>(Ui("an_center"), "FR_PowerTeam").RefreshPowerTeam();
}

void UI_MyroomNew::EventPowerTeamUpdate()
{
    CheckAndShowPowerTeam();
    OnPowerTeamClick();
    // An open detail is taken to its level tab; a closed one stays closed.
    if (_detail->Running()) {
        _detail->CheckTableAndOpenDetail(UnitDetail::kLevelTab);
    }
}

void UI_MyroomNew::EventMyRoomResolve()
{
    // The result isn't needed, since the formation is sent in either case.
    Util::CheckTreeAllowed();
    SendFormation();
}
