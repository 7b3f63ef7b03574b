/*
 * Shows the game's modes as buildings and opens the one clicked. A single table drives both the
 * clicks and the open or locked look, so a building added there needs a node of the same name
 * below Builds. Most entries open a screen; the relaxed match starts at once through
 * StartRelaxMatch, which OnPanelOpen also calls when the player has asked for another round.
 */
#include "screens/stage/UI_NewMode.h"

#include "app/GameConfige.h"
#include "battle/GameType.h"
#include "core/PlayerData.h"
#include "engine/widget/ScrollView.h"
#include "features/UnLockType.h"
#include "net/NetManager.h"
#include "screens/OpenScreen.h"
#include "screens/stage/StageRows.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "ui/framework/UIHelp.h"
#include "util/FormationRules.h"
#include "util/Items.h"
#include "util/Language.h"
#include "util/Progress.h"
#include "util/RedPoints.h"
#include "util/Shortcuts.h"

namespace {

struct Building {
    const char* name;
    int unlockType;
    EUIResID screen; // none: the match begins at once
};
// UIID_Begin serves as the mark for the match that begins without a screen; the click handler
// tests for it.
constexpr Building kBuildings[] = {
    { "BT_DailyChallenge", UnLockType::DailyChallenge, UIID_DailyChallenge },
    { "CoopeationMode", UnLockType::JointBattle, UIID_CoopeationBoss },
    { "BT_RescueMode", UnLockType::RescueMode, UIID_RescueMode },
    { "relaxMode", UnLockType::Melee, UIID_ArcadeMode },
    { "BT_Adventure", UnLockType::PVEBattle, UIID_StageNew },
    { "rankMode", UnLockType::Rank, UIID_RankFight },
    { "matchMode", UnLockType::Matching, UIID_Begin },
    { "trialMode", UnLockType::TrialTower, UIID_TrialTower },
    { "NewPvPMode", UnLockType::Arena, UIID_ArenaEntry },
    { "BT_WorldBoss", UnLockType::WorldBoss, UUID_WorldPvBoss },
};

}

void UI_NewMode::Initialize()
{
    Click("AN_TOP_LEFT/BT_Exit", [this] { Close(); });
    // The names in the table are relative to this node. The empty path after the loop puts later
    // lookups back to the full paths used elsewhere.
    From("AN_CENTER/ScrollView/Builds");
    for (const Building& building : kBuildings) {
        // Holding the entry by reference is fine because the table lives as long as the program.
        Click(building.name, [&building] {
            // Asked at the click rather than while the handlers are set up, so a building unlocked
            // since then opens.
            if (!Util::IsUnlockFunctionAndTips(building.unlockType, false)) {
                return;
            }
            if (building.screen == UIID_Begin) {
                StartRelaxMatch();
            } else {
                OpenScreen(building.screen);
            }
        });
    }
    From("");
}

void UI_NewMode::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    GameConfige::TIME_SCALE_ALWAYS_1 = true;
    // Read and cleared in one step, so one wish for another round starts at most one match. It is
    // used up even if the last match was of another type.
    const bool again = std::exchange(GameConfige::_playerClickedAutoMatch, false);
    if (again && PlayerData::Instance().Cur_Matching_GameType == GameType::Relex) {
        StartRelaxMatch();
    }
    // The view starts halfway along, except while the player is being guided, when it is left
    // where it is.
    if (!Util::IsGuiding()) {
        Get<ScrollView>("AN_CENTER/ScrollView").SetDragAmount(0.5f, 0);
    }
}

void UI_NewMode::OnShow() { ShowBuildings(); }

void UI_NewMode::ShowBuildings()
{
    constexpr int kOpensAt = 530182;
    for (const Building& building : kBuildings) {
        Node& node = Child(std::string("AN_CENTER/ScrollView/Builds/") + building.name);
        const bool open = Util::IsUnlockFunction(building.unlockType);
        UIHelp::SetActive(node, "SP_Build", open);
        UIHelp::SetActive(node, "FR_BuildLocked", !open);
        const auto row = TableUnlockLevel::Instance().GetData(static_cast<uint32_t>(building.unlockType));
        // Without a table row there is no level to name, and the label keeps its words.
        if (!open && row) {
            UIHelp::UpdateLabelText(
                node, "FR_BuildLocked/LB_LockedNew", Format(Util::GetLanguageStr(kOpensAt), row->unlockParam));
        }
    }
    ShowStageReached();
}

void UI_NewMode::ShowStageReached()
{
    Node& adventure = Child("AN_CENTER/ScrollView/Builds/BT_Adventure");
    // A result below 1 counts as stage 1, so a player who has passed nothing still gets a label.
    const int passed = std::max(1, PlayerData::Instance().GetCurrentMaxPass(StageRows::kNormal));
    if (const Maybe<const DataStage> stage = StageRows::Row(passed)) {
        // Chapter 2 with display number 5 reads "2-5".
        UIHelp::UpdateLabelText(adventure, "FR_Flag/LB_Stage", Format("{0}-{1}", stage->chapter, stage->display_stage));
    }
    // A locked building shows no red point, whatever the normal and elite chapters report.
    UIHelp::SetActive(adventure, "RedPoint",
        Util::IsUnlockFunction(UnLockType::PVEBattle)
            && (Util::BHaveNoGetChapterIdList(StageRows::kNormal) || Util::BHaveNoGetChapterIdList(StageRows::kElite)));
}

void UI_NewMode::StartRelaxMatch()
{
    // Set before the check and kept even if that stops the match; OnPanelOpen reads it to decide
    // whether to start again.
    PlayerData::Instance().Cur_Matching_GameType = GameType::Relex;
    if (!Util::CheckAnimalEnoughAndJumpIfNot(true)) {
        return;
    }
    // Noted before joining, so that it describes the chest slots as they were before the match.
    GameConfige::enterChestEmptyIndex = Util::GetChestEmptyIndex();
    // The match display and its button change in the callback, not at the click, so nothing shows
    // before the request is answered.
    NetManager::Instance().JoinMatching(static_cast<int>(GameType::Relex), [](Ptr<ActionResult>) {
        UI_Tips::Instance()->StartPlayBattleMatch();
        UI_Tips::Instance()->SetBattleMatchButton(false);
    });
}
