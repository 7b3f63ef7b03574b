/*
 * Decides whether the selected stage may be swept, sends the request and keeps the buttons and
 * counters in step. ShowBattleSweep tests the stars, then the fights left, then the stamina, and
 * sends only when all three hold. New counts arrive through the event handlers at the end, which
 * redraw for _curSelectStageID. The stage type sets what a batch is: ten sweeps of a normal stage,
 * or the fights left of an elite one. Much of this reads the stage's record, so stages without one
 * are turned away early.
 */
#include "screens/stages/UI_StageNew.h"
#include "core/player/PlayerData.h"
#include "core/player/StageRecords.h"
#include "net/NetManager.h"
#include "protocol/MessageEvents.h"
#include "screens/OpenScreen.h"
#include "screens/stages/StageRows.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/shops/VipTables.h"
#include "tutorial/Lessons.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/Messages.h"
#include "util/goods/Costs.h"
#include "util/goods/Vip.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

using StageRows::FightsLeft;

namespace {

constexpr int kBatch = 10; // sweeps of a normal stage at once

// language texts
constexpr int kSweepNeedsThreeStars = 530300, kNotNow = 530333, kShowVip = 530334, kLeftToday = 530336;
constexpr int kVipAllowsMore = 530337, kUsedUp = 530338;

bool HasAllStars(int stageId) { return StageRows::Stars(stageId) == StageRows::kStars; }

/// The highest stage of a kind up to `last` that has all its stars and that `test` accepts; else 0.
template <class Test> int LastSweepable(int last, int stageType, Test test)
{
    int found = 0;
    for (const DataStage& stage : TableStage::Instance().Values()) {
        const int id = static_cast<int>(stage.id);
        // Comparing with `found` keeps the highest id in whatever order the table comes. The test
        // runs last, only for stages that meet the other conditions.
        if (id <= last && id > found && stage.stageType == stageType && HasAllStars(id) && test(id)) {
            found = id;
        }
    }
    return found;
}

void ShowCost(Maybe<Node> button, int cost)
{
    // Having exactly the cost is enough: for a cost of 6, 6 stamina show LB_Cost and 5 show
    // LB_CostEmpty. Both labels get the number, as either may be the visible one.
    const bool enough = PlayerData::Instance().vitCount >= cost;
    for (const auto& [label, shown] :
        { std::pair { "FR_Cost/LB_Cost", enough }, { "FR_Cost/LB_CostEmpty", !enough } }) {
        UIHelp::UpdateLabelText(button, label, Format("x{0}", cost));
        UIHelp::SetActive(button, label, shown);
    }
}

void ShowFace(Maybe<Node> button, bool exhausted)
{
    UIHelp::SetActive(button, "SP_Button", !exhausted);
    UIHelp::SetActive(button, "SP_ButtonNull", exhausted);
}

}

// --- what is left today

bool UI_StageNew::CheckFightSweepCount(bool sweepAll)
{
    // OfferEliteFights uses the stage's record without asking, so a stage without one must stop
    // here.
    if (!PlayerData::Instance().GetStage(_curSelectStageID)) {
        return false;
    }
    const int left = FightsLeft(_curSelectStageID, _stageType);
    // With 7 fights left on a normal stage one sweep passes, but a batch is refused with the word
    // that too few are left. An elite batch needs just one fight.
    if (left >= (sweepAll && !IsElite() ? kBatch : 1)) {
        return true;
    }
    if (IsElite()) {
        OfferEliteFights();
    } else {
        FloatWord::text(left > 0 ? Util::FixedText("该关卡今日奖励剩余次数不足") : Util::GetLanguageStr(kUsedUp));
    }
    return false;
}

/// One more for diamonds while the VIP level allows it; after that the level that would.
void UI_StageNew::OfferEliteFights()
{
    constexpr size_t kPrice = 2; // its place among the settings
    const PlayerData& player = PlayerData::Instance();
    const int allowed = Util::GetVipPowerValueInt(Util::Power4_StageAward);
    // With 2 purchases allowed and 1 made, another is offered; after the second the VIP levels
    // come into play.
    if (player.GetStage(_curSelectStageID)->eliteBuyCount < allowed) {
        const int price = GameDefines::EliteStageSweepParam.at(kPrice);
        // Price and stage are copied into the callback, so the purchase is for the stage asked
        // about even if the selection changes while the box is open.
        Util::ShowMessageYesNo(TipType::OkayAndCancel,
            Format(Util::FixedText("是否花费{0}钻石额外购买1次精英本扫荡次数"), price), {},
            [price, stage = _curSelectStageID] {
                if (Util::RMBDiamondEnough(price)) {
                    NetManager::Instance().RequestEliteSweepBuy(stage);
                }
            });
        return;
    }
    const int level = TableVIPNew::Instance().GetMoreStageCountVipLevel(allowed);
    // A player who already has that level gains nothing from the offer, so the fights count as
    // used up.
    if (player.VIPLevelNew >= level) {
        FloatWord::text(Util::GetLanguageStr(kUsedUp));
    } else if (!GameDefines::APPLE_AUDIT) {
        Util::ShowMessageYesNo(TipType::OkayAndCancel, Format(Util::GetLanguageStr(kVipAllowsMore), level),
            Util::GetLanguageStr(kShowVip), Util::GetLanguageStr(kNotNow), [] { OpenScreen(UIID_VipNew); });
    }
}

/// An elite stage isn't exhausted while some VIP level could still buy a fight.
bool UI_StageNew::IsExhausted(int stageId, bool batch) const
{
    const int left = FightsLeft(stageId, _stageType);
    if (!IsElite()) {
        return left < (batch ? kBatch : 1);
    }
    // With a limit of 3 and up to 5 more through VIP, a stage swept 3 times has no fight left, yet
    // 3 is below 8. The button keeps its normal face, and a click can still lead to
    // OfferEliteFights.
    const int most = Util::GetSweepMaxCount(stageId, _stageType) + TableVIPNew::Instance().GetMaxStageCountVipLevel();
    // Needs a stage that is on record, which UpdateQuickBattle makes sure of before it asks.
    return left < 1 && PlayerData::Instance().GetStage(stageId)->fightSweepCount >= most;
}

int UI_StageNew::BatchCost(int stageId) const
{
    // At 12 stamina each, 3 elite fights left cost 36. With none left the price of one is shown
    // instead of 0. A normal batch is priced at the full ten, whatever is left.
    return StageRows::StaminaCost(_stageType) * (IsElite() ? std::max(FightsLeft(stageId, _stageType), 1) : kBatch);
}

// --- sweeping

void UI_StageNew::ShowBattleSweep(bool sweepAll)
{
    if (!HasAllStars(_curSelectStageID)) {
        FloatWord::text(Util::GetLanguageStr(kSweepNeedsThreeStars));
        return;
    }
    if (!CheckFightSweepCount(sweepAll)) {
        return;
    }
    const PlayerData& player = PlayerData::Instance();
    // Tested last, so nobody is offered stamina for a sweep that the stars or the fights left
    // would refuse anyway.
    if (player.vitCount < (sweepAll ? BatchCost(_curSelectStageID) : StageRows::StaminaCost(_stageType))) {
        Util::CheckAndBuyVit();
        return;
    }
    NetManager::Instance().RequestPVEQuickBattle(_curSelectStageID, sweepAll);
    // Reached only once a sweep has been requested, so a refused one leaves the lesson as it was.
    if (!player.isNewbeeFinished(Lessons::kSweep)) {
        NetManager::Instance().RequestCancelNeeBee(Lessons::kSweep);
    }
}

// If no stage qualifies, defaultId chooses the answer: 0 when true, stage 1 when false.
int UI_StageNew::RecentlyThreeStarStage(int stageMaxId, int type, bool defaultId)
{
    return std::max(LastSweepable(stageMaxId, type, [](int) { return true; }), defaultId ? 0 : 1);
}

// Gives 1 when nothing can be swept, so a result of 1 doesn't prove that stage 1 has a fight left.
int UI_StageNew::RecentlyCanSweepStage(int stageMaxId, int type)
{
    return std::max(LastSweepable(stageMaxId, type, [=](int id) { return FightsLeft(id, type) > 0; }), 1);
}

// --- buttons and counters

void UI_StageNew::UpdateQuickBattle(int stageId)
{
    const PlayerData& player = PlayerData::Instance();
    if (!player.GetStage(stageId)) {
        return;
    }
    Node& button = *tBtQuickBattle;
    const bool sweepable = HasAllStars(stageId);
    UIHelp::SetActive(button, "FR_Spend", false);
    ShowFace(button, IsExhausted(stageId, false));
    UIHelp::SetActive(button, "FR_3Star", !sweepable);
    UIHelp::UpdateSpriteColor(button, "SP_Button", sweepable ? Color() : Color { 0, 0, 0 });
    UIHelp::SetActive(button, "red_notice_obj",
        sweepable && FightsLeft(stageId, _stageType) > 0 && player.vitCount >= StageRows::StaminaCost(_stageType));
    // The buttons of the detail panel depend on the same counts but are drawn only while the panel
    // is on.
    if (FR_Detail->Active()) {
        ShowDetailButtons(stageId);
    }
}

void UI_StageNew::ShowDetailButtons(int stageId)
{
    const Maybe<Node> once = UIHelp::GetChild(*FR_Detail, "BT_QuickBattle");
    const Maybe<Node> batch = UIHelp::GetChild(*FR_Detail, "BT_QuickBattleAll");
    // A battle and a single sweep cost the same stamina.
    ShowCost(UIHelp::GetChild(*FR_Detail, "BT_Start"), StageRows::StaminaCost(_stageType));
    ShowCost(once, StageRows::StaminaCost(_stageType));
    ShowFace(once, IsExhausted(stageId, false));
    ShowCost(batch, BatchCost(stageId));
    ShowFace(batch, IsExhausted(stageId, true));
    UIHelp::UpdateLabelText(batch, "LB_Button", IsElite() ? Util::FixedText("扫荡全部") : Util::FixedText("扫荡10次"));
}

void UI_StageNew::ShowFRDetailSweepCount(int stageId)
{
    if (FR_Detail->ActiveInTree() && PlayerData::Instance().GetStage(stageId)) {
        UIHelp::UpdateLabelText(*FR_Detail, "FR_Bg/LB_TitlerCount",
            Format(Util::GetLanguageStr(kLeftToday), FightsLeft(stageId, _stageType),
                Util::GetSweepMaxCount(stageId, _stageType)));
    }
}

void UI_StageNew::CheckShowThreeStar(int stageId)
{
    UpdateQuickBattle(stageId);
    // Another chapter may be in the list, and then there is no entry to write to.
    if (const Maybe<Node> stage = StageList().Find(ToText(stageId))) {
        UIHelp::UpdateLabelText(stage, "LB_Count", ToText(FightsLeft(stageId, _stageType)));
    }
}

// isdefault asks for a step to the neighbouring stage, to the left if isleft is set, and opens its
// details. Without it the selection stays and only the arrows are redrawn.
void UI_StageNew::RefreshDetailUI(bool isdefault, bool isleft)
{
    if (!StageRows::Row(HangUpStage())) {
        return;
    }
    const std::vector<const DataStage*> stages
        = TableStage::Instance().GetStagesByChapter(PlayerData::Instance().Level, NextStage(), _stageType);
    const ptrdiff_t last = std::ssize(stages) - 1;
    const auto selected = std::ranges::find(stages, static_cast<uint32_t>(_curSelectStageID), &DataStage::id);
    // -1 stands for a selected stage that isn't among those listed.
    ptrdiff_t place = selected == stages.end() ? -1 : selected - stages.begin();
    if (isdefault && last > 0) {
        // Of ten stages, a step right from place 9 stays at 9. From -1 either direction ends at 0,
        // so the index is valid in both cases.
        place = std::clamp<ptrdiff_t>(isleft ? place - 1 : place + 1, 0, last);
        _curSelectStageID = static_cast<int>(stages[static_cast<size_t>(place)]->id);
    }
    if (isdefault) {
        OpenBattleInfo(_curSelectStageID);
    }
    UIHelp::SetActive(*FR_Detail, "FR_Arrow", last > 0);
    UIHelp::SetActive(*FR_Detail, "FR_Arrow/SP_Arrow_Left", place > 0);
    UIHelp::SetActive(*FR_Detail, "FR_Arrow/SP_Arrow_Right", place < last);
}

// --- events

void UI_StageNew::RefreshStageSkip()
{
    if (const Maybe<const DataStage> stage = StageRows::Row(HangUpStage())) {
        // The chapter has to be in the list before ChangeStageTo can find the entry to mark.
        OpenChapter(stage->chapter);
        ChangeStageTo(HangUpStage());
    }
}

/// The new counts may come after the sweep's own reply, so everything that shows them is drawn again.
void UI_StageNew::RefreshStageFightSweep(Maybe<EventParam> param)
{
    // Passes over parameters of another type and counts for a stage that is no longer selected.
    if (const auto counts = param.As<EventFightSweepParam>(); counts && counts->stageId == _curSelectStageID) {
        RefreshEliteSweepBuy();
    }
}

void UI_StageNew::RefreshEliteSweepBuy()
{
    CheckShowThreeStar(_curSelectStageID);
    ShowFRDetailSweepCount(_curSelectStageID);
}

// Leaves the count in FR_Detail alone; RefreshEliteSweepBuy is what renews that one as well.
void UI_StageNew::RefreshQuickBattleSweep() { CheckShowThreeStar(_curSelectStageID); }
