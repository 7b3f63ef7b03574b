/*
 * Runs the stage panel as a whole: its buttons, its opening, the switch between normal and elite
 * stages, and the way back. Opening and switching settle on a stage and send it to the server; the
 * answer arrives as EID_Stages_Update, and EventStageUpdate draws the road from it. The stage the
 * player stands on is kept in PlayerData's stageInfo->curHangUpStageID, while _curSelectStageID is
 * what the panel has marked.
 */
#include "screens/stage/UI_StageNew.h"

#include "app/GameConfige.h"
#include "app/ModeSettings.h"
#include "core/PlayerData.h"
#include "core/StageRecords.h"
#include "net/NetManager.h"
#include "screens/OpenScreen.h"
#include "screens/stage/StageRows.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "util/BattleStart.h"
#include "util/RedPoints.h"

// --- life

void UI_StageNew::Initialize()
{
    BindButtons();
    for (int i = 0; i < StageRows::kChaptersOnPage; ++i) {
        Click(Format("an_center/FR_Map/Scollview/grid/FR_Chapter_{0}", i + 1), [this, i] { ClickChapter(i + 1); });
    }
}

void UI_StageNew::BindButtons()
{
    Click("an_tl/BT_Back/SP_BackIcon", [this] { ClickBack(); });
    Click("an_left/FR_Switch/BT_Normal", [this] { SetSwitch(StageRows::kNormal); });
    Click("an_left/FR_Switch/BT_Hard", [this] { SetSwitch(StageRows::kElite); });
    From("an_center/FR_Stage/FR_Main/FR_Bottom");
    Click("BT_Battle", [this] { OpenBattleInfo(_curSelectStageID); });
    Click("BT_Team", [] { OpenScreen(UIID_MyRoomNew); });
    Click("BT_Bag", [] { OpenScreen(PackView); });
    Click("BT_Map", [this] { OpenMap(); });
    From("an_center/FR_Map/FR_SelectLevel");
    Click("BT_Left", [this] { OnClickLastMap(); });
    Click("BT_Right", [this] { OnClickNextMap(); });
    const auto hide = [this] { Child("an_center/FR_Detail").SetActive(false); };
    From("an_center/FR_Detail");
    Click("FR_Bg/SP_BgMask", hide);
    Click("FR_Bg/SP_Close", hide);
    Click("BT_Team", [] { OpenScreen(UIID_MyRoomNew); });
    Click("BT_Start", [this] { EnterGame(); });
    // The paths given to Click continue from the last From. Clearing it lets Initialize bind the
    // chapters with full paths afterwards.
    From("");
}

void UI_StageNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    const Maybe<UIStageNewOpenParam> open = param.As<UIStageNewOpenParam>();
    // The type is set before the rest, because SetFrSwitchShow and ChooseStage both read it.
    _stageType = open && open->showEliteType ? StageRows::kElite : StageRows::kNormal;
    Listen<&UI_StageNew::EventStageUpdate>(EID_Stages_Update);
    ShowView(false);
    Child("an_center/FR_Detail").SetActive(false);
    SetExp();
    SetFrSwitchShow(_stageType == StageRows::kNormal);
    NetManager::Instance().RequestChangeHangUp(ChooseStage(open));
}

// For a sweep it walks down from the next stage to the first one with three stars and battles
// left, or gives 1 if there is none. If the next is 7, stage 6 has no battles left and stage 5
// meets both conditions, the answer is 5. Otherwise battleToOld keeps the current stage; without
// it Util::StageAllowed settles the number.
int UI_StageNew::ChooseStage(Maybe<UIStageNewOpenParam> param) const
{
    const PlayerData& player = PlayerData::Instance();
    const int next = player.GetMaxPassStage(_stageType);
    if (param && param->skipToSweep) {
        for (int id = next; id > 0; --id) {
            if (StageRows::Stars(id) == 3 && StageRows::BattlesLeft(id, _stageType) > 0) {
                return id;
            }
        }
        return 1;
    }
    return param && param->battleToOld ? player.stageInfo->curHangUpStageID : Util::StageAllowed(next);
}

// The chapter is drawn before the stage is marked, as the mark needs the nodes. If the stage has
// no row, the road stays as it is.
void UI_StageNew::EventStageUpdate()
{
    const int stage = PlayerData::Instance().stageInfo->curHangUpStageID;
    if (const Maybe<const DataStage> row = StageRows::Row(stage)) {
        OpenChapter(row->chapter);
        ChangeStageTo(stage);
    }
}

void UI_StageNew::ShowView(bool map)
{
    Child("an_center/FR_Map").SetActive(map);
    Child("an_center/FR_Stage").SetActive(!map);
}

// On the map, back leads to the road and marks the current stage again, without a request. On the
// road it closes the panel; the exchange clears the flag while reading it, so the hall opens once
// for each time the flag was set.
void UI_StageNew::ClickBack()
{
    if (Child("an_center/FR_Map").Active()) {
        ShowView(false);
        ChangeStageTo(PlayerData::Instance().stageInfo->curHangUpStageID);
        return;
    }
    Close();
    if (std::exchange(GameConfige::Need_Load_ChooseMode, false)) {
        OpenScreen(UIID_NewMode);
    }
}

// --- normal and elite stages

void UI_StageNew::SetSwitch(int stageType)
{
    if (stageType == _stageType) {
        return;
    }
    _stageType = stageType;
    SetFrSwitchShow(stageType == StageRows::kNormal);
    PlayerData& player = PlayerData::Instance();
    const int next = player.GetMaxPassStage(stageType);
    if (next != player.stageInfo->curHangUpStageID) {
        // The stage is entered locally before the server has answered, and the request then sends
        // that same number.
        player.stageInfo->curHangUpStageID = Util::StageAllowed(next);
        NetManager::Instance().RequestChangeHangUp(player.stageInfo->curHangUpStageID);
    }
    // The server's answer redraws the road but not the map, so an open map is refreshed here.
    if (Child("an_center/FR_Map").Active()) {
        RefreshMap();
    }
}

// The tabs appear once the next stage of the current type lies beyond OpenEliteStageId; being
// equal to it isn't enough. Both notices are set whichever tab is selected, so each type can point
// to the other.
void UI_StageNew::SetFrSwitchShow(bool isShowCommon)
{
    Node& tabs = Child("an_left/FR_Switch");
    tabs.SetActive(PlayerData::Instance().GetMaxPassStage(_stageType) > GameDefines::OpenEliteStageId);
    UIHelp::SetActive(tabs, "BT_Normal/SP_Selected", isShowCommon);
    UIHelp::SetActive(tabs, "BT_Hard/SP_Selected", !isShowCommon);
    UIHelp::SetActive(tabs, "BT_Normal/SP_Notice", Util::BHaveNoGetChapterIdList(StageRows::kNormal));
    UIHelp::SetActive(tabs, "BT_Hard/SP_Notice", Util::BHaveNoGetChapterIdList(StageRows::kElite));
}

// --- the player's level

void UI_StageNew::SetExp()
{
    const PlayerData& player = PlayerData::Instance();
    const auto [gained, span] = StageRows::LevelProgress();
    // A span of 0 counts as a full bar and avoids dividing by zero. The bar is held between 0 and
    // 1, but the label shows the plain numbers: 250 of 200 fills the bar and reads "250 / 200".
    const float share = span > 0 ? static_cast<float>(gained) / static_cast<float>(span) : 1;
    Node& level = Child("an_tl/FR_Level");
    UIHelp::UpdateFillAmount(level, "SP_EXPValue", std::clamp(share, 0.f, 1.f));
    UIHelp::UpdateLabelText(level, "LB_LV", ToText(player.Level));
    UIHelp::UpdateLabelText(level, "LB_EXP", Format("{0} / {1}", gained, span));
}
