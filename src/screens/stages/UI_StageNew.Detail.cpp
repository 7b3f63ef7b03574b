/*
 * Fills the two panels about a stage, the details before a battle and the rewards for idling
 * there, and starts the battle. `OpenSelected` notes why the details were opened, and
 * `OpenBattleInfo` then fills them part by part from the stage's row and picks the buttons. Both
 * panels lay out their rewards through `ShowDrops`, which takes a closure for what differs between
 * them. `EnterGame` checks the selected stage and passes on to `LoadBattle`, directly or after a
 * question.
 */
#include "screens/stages/UI_StageNew.h"
#include "battle/flow/PVEMissionManager.h"
#include "core/player/PlayerData.h"
#include "engine/controls/ScrollView.h"
#include "features/home/MainFastShowManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/stages/StageRows.h"
#include "settings/EquipmentSettings.h"
#include "settings/ItemSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"
#include "util/text/Language.h"

namespace {

/// The best quality that the stage's equipment drops in.
int BestQuality(const DataStage& stage)
{
    // An entry holds a quality and its chance, and a chance below 1 doesn't count: {3, 50} and {5,
    // 0} give 3. With no usable entry the result is 1.
    int best = 1;
    for (const Ints& chance : stage.up_quality_rate) {
        if (chance.size() >= 2 && chance[1] >= 1) {
            best = std::max(best, chance[0]);
        }
    }
    return best;
}

/// A passed stage shows its equipment at the best quality that it can drop in.
void ShowEquipment(Node& cell, const DataItem& item, bool passed, int bestQuality)
{
    // The item's `itemId` is the key into the equipment table, a different number from its own
    // `id`.
    const auto equipment = TableEquipment::Instance().GetData(static_cast<uint32_t>(item.itemId));
    if (!equipment) {
        return;
    }
    const int quality = passed ? bestQuality : equipment->quality;
    const auto best = TableEquipment::Instance().GetMaxQualityEquip(equipment->level, quality, equipment->type);
    // The tip needs an item, so the equipment found is traced back to its item row by type and
    // `equipId`. If no equipment of that level, quality and type exists, the dropped item itself
    // is used. The picture stays that of the dropped item in either case; the quality alone
    // changes.
    const Maybe<const DataItem> told = !best ? Maybe<const DataItem>(item)
                                             : TableItem::Instance().GetDataByItemTypeAndItemId(
                                                 item.itemtype, static_cast<int>((passed ? best : equipment)->equipId));
    if (told) {
        Kit::ShowItem(cell, static_cast<int>(told->id)); // for its tip
    }
    Kit::ShowIcon(cell, item.icon, quality);
}

/// Fills a list of rewards that begins at `left`; `finish` adds what only this list shows in a cell.
template <class F> void ShowDrops(Node& grid, float left, const IntLists& drops, bool passed, int bestQuality, F finish)
{
    constexpr float kStep = 110;
    // Counts the cells filled, not the entries read, so an unknown item leaves no gap. From -180
    // the cells stand at -180, -70, 40 and so on.
    int place = 0;
    for (const Ints& drop : drops) {
        const auto item = TableItem::Instance().GetData(static_cast<uint32_t>(drop.empty() ? 0 : drop[0]));
        if (!item) {
            continue;
        }
        Node& cell = UIHelp::GridItem(grid, place);
        cell.SetPosition({ left + kStep * static_cast<float>(place++), 0 });
        Kit::ShowItem(cell, drop[0]);
        Kit::ShowIcon(cell, item->icon, item->itemColor); // the large one
        if (item->itemtype == GameDefines::DataEquipType) {
            ShowEquipment(cell, *item, passed, bestQuality);
        }
        // Runs last, so that the list's own changes to the cell aren't overwritten by the drawing
        // above.
        finish(cell, drop);
    }
    UIHelp::SetGridElementActive(grid, place);
    ScrollView& list = *grid.GetAbove<ScrollView>();
    list.InvalidateBounds();
    list.ResetPosition();
}

}

// --- the details before a battle

void UI_StageNew::OpenSelected(bool forBattle)
{
    // Has to be set before `OpenBattleInfo`, which reads it to choose between the battle and the
    // quick battle buttons.
    _isBattleClick = forBattle;
    RefreshDetailUI(false, false);
    OpenBattleInfo(_curSelectStageID);
}

/// The player walks to the stage that the arrows have led to.
void UI_StageNew::CloseDetail()
{
    FR_Detail->SetActive(false);
    if (_curSelectStageID != HangUpStage()) {
        NetManager::Instance().RequestChangeHangUp(_curSelectStageID);
    }
}

void UI_StageNew::OpenBattleInfo(int stageID)
{
    const Maybe<const DataStage> stage = StageRows::Row(stageID);
    if (!stage) {
        return; // the server hasn't answered yet
    }
    Node& detail = *FR_Detail;
    detail.SetActive(true);
    UIHelp::SetActive(detail, "BT_Start/Finger", stageID == NextStage() && !Util::IsGuiding());
    UIHelp::UpdateLabelText(detail, "FR_Bg/LB_StageName", StageRows::Name(*stage));
    UIHelp::UpdateLabelText(detail, "FR_Bg/LB_Stage", StageRows::Number(*stage));
    UIHelp::SetActive(detail, "FR_Banana", false);
    ShowTargets(*stage);
    ShowRewards(*stage);
    ShowFRDetailSweepCount(stageID);
    ShowEnemy(*stage);
    ShowPower(*stage);
    // The quick battles take the place of the start and team buttons when the stage has its full
    // stars and the panel wasn't opened for a battle.
    const bool sweeps = !_isBattleClick && StageRows::Stars(stageID) == StageRows::kStars;
    UIHelp::SetActive(detail, "BT_Start", !sweeps);
    UIHelp::SetActive(detail, "BT_Team", !sweeps);
    UIHelp::SetActive(detail, "BT_QuickBattle", sweeps);
    UIHelp::SetActive(detail, "BT_QuickBattleAll", sweeps);
    ShowDetailButtons(stageID);
}

/// The first target is the victory, which the layout names.
void UI_StageNew::ShowTargets(const DataStage& stage)
{
    for (int star = 0; star < StageRows::kStars; ++star) {
        const Maybe<Node> target = UIHelp::GetChild(*FR_Detail, Format("FR_Target_{0}", star + 1));
        const bool won = StageRows::HasStar(static_cast<int>(stage.id), star);
        UIHelp::SetActive(target, "FR_Finished", won);
        UIHelp::SetActive(target, "FR_Unfinished", !won);
        if (star > 0) {
            // The texts leave out the victory and count from 0, so the second star takes text 0.
            // Both labels get it, since either may be the one on show.
            const std::string text = PVEMissionManager::TargetText(stage, static_cast<size_t>(star - 1));
            UIHelp::UpdateLabelText(target, "FR_Finished/LB_Target", text);
            UIHelp::UpdateLabelText(target, "FR_Unfinished/LB_Target", text);
        }
    }
}

/// What the first victory brings; afterwards what can drop.
void UI_StageNew::ShowRewards(const DataStage& stage)
{
    const bool passed = StageRows::HasStar(static_cast<int>(stage.id), 0);
    UIHelp::SetActive(*FR_Detail, "FR_Bg/LB_TitleFirst", !passed);
    UIHelp::SetActive(*FR_Detail, "FR_Bg/LB_TitlerRate", passed);
    // A copy, so the stone added below doesn't end up in the stage's row. Its entry has an id and
    // no count, which is enough because counts are read for first-victory rewards alone.
    IntLists rewards = passed ? stage.hang_up_stage_award : StageRows::FirstPassAwards(stage);
    if (passed) {
        rewards.push_back({ GameDefines::BreakStoneId });
    }
    // Must come before `ByQuality`, which ranks equipment by this value.
    _maxSweepQuality = BestQuality(stage);
    ShowDrops(Child("an_center/FR_Detail/FR_Bg/SP_Area_2/scrollview/grid"), -180, ByQuality(std::move(rewards)), passed,
        _maxSweepQuality, [passed](Node& cell, const Ints& reward) {
            UIHelp::SetActive(cell, "LB_First", !passed);
            UIHelp::SetActive(cell, "LB_Num", !passed);
            if (!passed) {
                UIHelp::UpdateLabelText(cell, "LB_Num", "x" + Util::PetMoneyConvert(reward[1]));
            }
        });
}

void UI_StageNew::ShowPower(const DataStage& stage)
{
    const int power = PlayerData::Instance().GetPlayerPower();
    // Both limits are inclusive. With red at 800 and green at 1200, a power of 800 shows red, 1000
    // the plain label and 1200 green. The number written is the stage's `need_power`, not the
    // player's own.
    const bool weak = stage.red_power >= power;
    const bool strong = power >= stage.green_power;
    for (const auto& [label, shown] : { std::pair { "FR_Tree/LB_Power", !weak && !strong },
             std::pair { "FR_Tree/LB_PowerRed", weak }, std::pair { "FR_Tree/LB_PowerGreen", strong } }) {
        UIHelp::UpdateLabelText(*FR_Detail, label, ToText(stage.need_power));
        UIHelp::SetActive(*FR_Detail, label, shown);
    }
}

// --- what idling on a stage brings

void UI_StageNew::OpenStageInfo(int stageID, bool bOpenHangUpButton)
{
    const Maybe<const DataStage> stage = StageRows::Row(stageID);
    // With the button asked for, the stage where the player already idles is turned away, as there
    // would be nothing to choose.
    if (!stage || RefuseBeyondNext(stageID) || (bOpenHangUpButton && stageID == HangUpStage())) {
        return;
    }
    Node& info = *FR_Confirm;
    info.SetActive(true);
    UIHelp::UpdateLabelText(info, "LB_Name", StageRows::Number(*stage));
    for (int star = 0; star < StageRows::kStars; ++star) {
        UIHelp::SetActive(info, Format("FR_Stars/SP_Star_{0}", star + 1), StageRows::HasStar(stageID, star));
    }
    const IntLists& drops = stage->hang_up_stage_award;
    // The first entry alone decides: if it is missing, empty or has an id below 1, the whole list
    // counts as empty.
    const bool none = drops.empty() || drops[0].empty() || drops[0][0] < 1;
    UIHelp::SetActive(info, "NoneFlag", none);
    ShowDrops(Child("an_center/FR_Confirm/FR_Award/scrollView/grid"), -150, none ? IntLists() : drops,
        stageID < NextStage(), BestQuality(*stage), [](Node& cell, const Ints& drop) {
            constexpr size_t kStarsNeeded = 3; // its place in the entry
            UIHelp::SetActive(cell, "LB_Num", false);
            UIHelp::SetActive(cell, "SP_Star", false);
            UIHelp::UpdateLabelText(
                cell, "SP_Star/LB_StarNeed", ToText(drop.size() > kStarsNeeded ? drop[kStarsNeeded] : 0));
        });
    UIHelp::SetActive(info, "BT_Select", bOpenHangUpButton);
    CheckFingerNotGuiding(0, stageID);
}

// Sends the stage of the info panel, not `_curSelectStageID`, which belongs to the details and the
// battle.
void UI_StageNew::ClickExp_BT_Explore() { NetManager::Instance().RequestChangeHangUp(_curShowInfoStageID); }

// --- into the battle

void UI_StageNew::EnterGame()
{
    constexpr int kTooStrong = 450409;
    const Maybe<const DataStage> stage = StageRows::Row(_curSelectStageID);
    if (!stage || !CheckFightSweepCount(false)) {
        return;
    }
    PlayerData& player = PlayerData::Instance();
    // Stamina comes before strength, so the player isn't asked about a hard battle that can't be
    // paid for. The question uses the same limit that turns the power red in `ShowPower`, and
    // `LoadBattle` then runs from its callback.
    if (player.vitCount < StageRows::StaminaCost(_stageType)) {
        Util::CheckAndBuyVit();
    } else if (stage->red_power >= player.GetPlayerPower()) {
        Kit::Ask(Kit::Words(kTooStrong), Callback<>::Of<&UI_StageNew::LoadBattle>(this));
    } else {
        LoadBattle();
        if (!StageRows::HasStar(1, 0)) {
            QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickPVEBattle");
        }
    }
}

void UI_StageNew::LoadBattle()
{
    // The stage is read here and not handed over, so after the question it is the one selected at
    // that moment.
    Util::LoadPVEBattleScene(_curSelectStageID);
    MainFastShowManager::Instance().SetCurrentLoginChange(MainFastType::Adventure);
    MainFastShowManager::Instance().SetCurrentDayChange(MainFastType::Adventure);
}
