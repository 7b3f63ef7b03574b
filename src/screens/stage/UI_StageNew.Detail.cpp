/*
 * Fills the detail box of a stage and starts the battle from it. OpenBattleInfo reads the stage's
 * row, has each part of the box drawn and shows the box last. EnterGame works with
 * _curSelectStageID and not with the number given to OpenBattleInfo, so the two have to name the
 * same stage; the battle button sees to that by passing the selected one. The price on the button
 * and the check before the battle both come from BattleCost and therefore agree.
 */
#include "screens/stage/UI_StageNew.h"
#include "app/PlayerSettings.h"
#include "core/PlayerData.h"
#include "core/StageRecords.h"
#include "screens/stage/StageRows.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/BattleStart.h"
#include "util/Costs.h"
#include "util/ItemLook.h"
#include "util/Language.h"
#include "util/Messages.h"

void UI_StageNew::OpenBattleInfo(int stageID)
{
    constexpr int kLeftToday = 530336;
    const Maybe<const DataStage> stage = StageRows::Row(stageID);
    if (!stage) {
        return; // the server hasn't answered yet
    }
    Node& detail = Child("an_center/FR_Detail");
    UIHelp::UpdateLabelText(detail, "FR_Bg/LB_StageName", stage->stage_name);
    UIHelp::UpdateLabelText(detail, "FR_Bg/LB_TitlerCount",
        Format(Util::GetLanguageStr(kLeftToday), StageRows::BattlesLeft(stageID, _stageType),
            Util::GetSweepMaxCount(stageID, _stageType)));
    ShowTargets(*stage);
    ShowRewards(*stage);
    ShowPower(*stage);
    ShowCost();
    detail.SetActive(true);
}

/// The first target is the victory; the others have their texts in the stage's row.
void UI_StageNew::ShowTargets(const DataStage& stage)
{
    const std::vector<std::string_view> texts = Text::SplitViews(stage.stage_target_str, ';');
    for (size_t i = 0; i < 3; ++i) {
        Node& target = Child(Format("an_center/FR_Detail/FR_Target_{0}", i + 1));
        const bool won = StageRows::HasStar(static_cast<int>(stage.id), i);
        UIHelp::SetActive(target, "FR_Finished", won);
        UIHelp::SetActive(target, "FR_Unfinished", !won);
        // Texts and values start with the second target, hence the i - 1; testing for 0 first
        // keeps that index from running below zero. With a single text, the third target (i = 2)
        // is skipped since 2 > 1. A skipped target keeps its label, but its finished mark is
        // already set.
        if (i == 0 || i > texts.size() || i > stage.stage_target.size() || stage.stage_target[i - 1].size() < 2) {
            continue;
        }
        const std::string text = Format(texts[i - 1], stage.stage_target[i - 1][1]);
        UIHelp::UpdateLabelText(target, "FR_Finished/LB_Target", text);
        UIHelp::UpdateLabelText(target, "FR_Unfinished/LB_Target", text);
    }
}

/// What the first victory brings; afterwards what can drop.
void UI_StageNew::ShowRewards(const DataStage& stage)
{
    const bool passed = StageRows::HasStar(static_cast<int>(stage.id), 0);
    Node& ground = Child("an_center/FR_Detail/FR_Bg");
    UIHelp::SetActive(ground, "LB_TitleFirst", !passed);
    UIHelp::SetActive(ground, "LB_TitlerRate", passed);
    // The amounts show only with the awards of the first victory; the list of possible drops hides
    // them.
    Util::ShowItems(Child("an_center/FR_Detail/FR_Bg/SP_Area_2/scrollview/grid"),
        Util::GetRewards(passed ? stage.hang_up_stage_award : stage.pass_stage_award),
        [passed](Node& cell) { UIHelp::SetActive(cell, "LB_Num", !passed); });
}

void UI_StageNew::ShowPower(const DataStage& stage)
{
    const int power = PlayerData::Instance().GetPlayerPower();
    // Both limits belong to the coloured labels. With red_power 100 and green_power 150, a power
    // of 100 is red, 101 to 149 plain, and 150 green. The number shown is need_power in all three
    // cases and has no part in the choice.
    const bool weak = stage.red_power >= power;
    const bool strong = power >= stage.green_power;
    Node& tree = Child("an_center/FR_Detail/FR_Tree");
    for (const auto& [label, shown] : { std::pair { "LB_Power", !weak && !strong }, std::pair { "LB_PowerRed", weak },
             std::pair { "LB_PowerGreen", strong } }) {
        UIHelp::UpdateLabelText(tree, label, ToText(stage.need_power));
        UIHelp::SetActive(tree, label, shown);
    }
}

void UI_StageNew::ShowCost()
{
    Node& cost = Child("an_center/FR_Detail/BT_Start/FR_Cost");
    const bool enough = PlayerData::Instance().vitCount >= BattleCost();
    for (const auto& [label, shown] : { std::pair { "LB_Cost", enough }, std::pair { "LB_CostEmpty", !enough } }) {
        UIHelp::UpdateLabelText(cost, label, Format("x{0}", BattleCost()));
        UIHelp::SetActive(cost, label, shown);
    }
}

// An elite stage costs twice the first entry of VitStageArr: an entry of 6 makes 6 for a normal
// stage and 12 for an elite one. An empty table makes the battle free.
int UI_StageNew::BattleCost() const
{
    const int cost = GameDefines::VitStageArr.empty() ? 0 : GameDefines::VitStageArr[0];
    return _stageType == StageRows::kElite ? 2 * cost : cost;
}

// --- into the battle

bool UI_StageNew::CheckFightSweepCount() const
{
    constexpr int kUsedUp = 530338;
    // Without a record of the stage the answer is no, and no message appears; used-up battles do
    // get one.
    if (!PlayerData::Instance().GetStage(_curSelectStageID)) {
        return false;
    }
    if (StageRows::BattlesLeft(_curSelectStageID, _stageType) > 0) {
        return true;
    }
    FloatWord::text(Util::GetLanguageStr(kUsedUp));
    return false;
}

// The checks run in a fixed order: battles left, vitality, power. Lacking vitality leads to the
// purchase and not on to the battle, so the player has to press start again. The question about a
// strong enemy comes at the same limit as the red label, and agreeing starts the battle without
// repeating the earlier checks.
void UI_StageNew::EnterGame()
{
    constexpr int kTooStrong = 450409;
    const Maybe<const DataStage> stage = StageRows::Row(_curSelectStageID);
    if (!stage || !CheckFightSweepCount()) {
        return;
    }
    if (PlayerData::Instance().vitCount < BattleCost()) {
        Util::CheckAndBuyVit();
    } else if (stage->red_power >= PlayerData::Instance().GetPlayerPower()) {
        Util::ShowMessageYesNo(
            TipType::OkayAndCancel, Util::GetLanguageStr(kTooStrong), {}, Callback<>(this, [this] { LoadBattle(); }));
    } else {
        LoadBattle();
    }
}

void UI_StageNew::LoadBattle() { Util::LoadPVEBattleScene(_curSelectStageID); }
