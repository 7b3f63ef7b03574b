/*
 * Shows one stage before its fight, with targets, rewards, enemy, power and cost, and starts the
 * fight or a sweep. OpenBattleInfo puts the stage into _stage, from which the drawing and the
 * buttons work. Stepping to a neighbour swaps the stageId and draws the whole page again, while
 * the events of OnShow redraw only the counts and costs. Fights and sweeps both pass MayFight
 * first. Closing has an effect of its own: the team is sent to idle on the stage shown last.
 */
#include "screens/stages/road/StageDetailPage.h"

#include "battle/flow/PVEMissionManager.h"
#include "core/events/Player.h"
#include "core/events/Stages.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerTutorial.h"
#include "engine/layout/Layout.h"
#include "features/home/MainFastShowManager.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/road/StageRewards.h"
#include "settings/GameType.h"
#include "settings/ItemSettings.h"
#include "tables/stages/StageLayoutTables.h"
#include "tutorial/Lessons.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"
#include "util/room/FormationJson.h"

namespace {

std::string SkyOf(int chapter)
{
    constexpr int kSkies = 4;
    // max keeps chapter 0 on the first sky, as the remainder of a negative number would be
    // negative. Chapter 6 gives 5 % 4 + 1 = 2, hence "stage2_bg".
    const int sky = std::max(chapter - 1, 0) % kSkies + 1;
    return sky == 1 ? "stage_bg" : Format("stage{0}_bg", sky);
}

/// One mark for each special rule of the battle.
void ShowRules(View marks, const Ints& rules)
{
    int rule = 1;
    for (const char* mark :
        { "FR_ModeSpace", "FR_ModeProp", "FR_ModeNight", "FR_ModeFire", "FR_ModeIce", "FR_ModeSleep" }) {
        // The place in the list is the number of the rule, from 1 for FR_ModeSpace to 6 for
        // FR_ModeSleep, so the order must stay: rules {2, 4} light FR_ModeProp and FR_ModeFire.
        marks[mark].Show(std::ranges::count(rules, rule++) > 0);
    }
    marks.Get<Layout>()->Reposition();
}

void ShowStaminaCost(View button, int cost)
{
    const bool enough = Kit::Owned(Kit::kStamina) >= cost;
    // Both labels get the cost and one of them shows; stamina equal to the cost is enough.
    button["FR_Cost/LB_Cost"].Show(enough).Text(Format("x{0}", cost));
    button["FR_Cost/LB_CostEmpty"].Show(!enough).Text(Format("x{0}", cost));
}

}

void StageDetailPage::Initialize()
{
    Ui("FR_Bg/SP_BgMask").Click([this] { CloseDetail(); });
    Ui("FR_Bg/SP_Close").Click([this] { CloseDetail(); });
    Ui("BT_Team").Click([] { OpenScreen(UIID_MyRoomNew); });
    Ui("BT_Start").Click([this] { EnterGame(); });
    Ui("BT_QuickBattle").Click([this] { ShowBattleSweep(false); });
    Ui("BT_QuickBattleAll").Click([this] { ShowBattleSweep(true); });
    Ui("FR_Arrow/SP_Arrow_Left").Click([this] { OnClickLeftDetail(); });
    Ui("FR_Arrow/SP_Arrow_Right").Click([this] { OnClickRightDetail(); });
}

void StageDetailPage::OpenBattleInfo(StageFights stage, bool forBattle)
{
    if (StageRows::Row(stage.stageId)) { // else the server hasn't answered yet
        // The stage is stored before Show because Refresh reads it, and Refresh relies on the test
        // above when it dereferences the row.
        _stage = stage;
        _isBattleClick = forBattle;
        Show();
    }
}

void StageDetailPage::OnShow()
{
    for (const EventID id : { EID_UpdateStageFightSweep, EID_EliteSweepBuy, EID_QuickBattleSweep, EID_UpdateVit }) {
        Listen(id, EventCallBack::Of<&StageDetailPage::ShowFRDetailSweepCount>(this));
    }
}

// --- drawing

void StageDetailPage::Refresh()
{
    const DataStage& stage = *StageRows::Row(_stage.stageId);
    // The sweep buttons replace the start and team buttons when the page wasn't opened for a
    // battle and the stage has all its stars.
    const bool sweeps = !_isBattleClick && StageRows::HasAllStars(_stage.stageId);
    Ui("FR_Bg/LB_StageName").Text(StageRows::Name(stage));
    Ui("BT_Start")
        .Show(!sweeps)["Finger"]
        .Show(_stage.stageId == StageRows::NextStage(_stage.stageType) && !StageRows::HasStar(_stage.stageId, 0)
            && !Util::IsGuiding());
    Ui("BT_Team").Show(!sweeps);
    Ui("BT_QuickBattle").Show(sweeps);
    Ui("BT_QuickBattleAll")
        .Show(sweeps)["LB_Button"]
        .Text(_stage.IsElite() ? Kit::Words("扫荡全部") : Kit::Words("扫荡10次"));
    Ui("FR_Banana").Hide();
    ShowTargets(stage);
    ShowRewards(stage);
    ShowEnemy(stage);
    ShowPower(stage);
    ShowFRDetailSweepCount();
    RefreshDetailUI();
}

/// The first target is the victory, which the layout names.
void StageDetailPage::ShowTargets(const DataStage& stage)
{
    for (int star = 0; star < StageRows::kStars; ++star) {
        const View target = Ui(Format("FR_Target_{0}", star + 1));
        const bool won = StageRows::HasStar(_stage.stageId, star);
        for (const View& line : { target["FR_Finished"].Show(won), target["FR_Unfinished"].Show(!won) }) {
            if (star > 0) {
                // Star 0 has no text here, so the others are shifted by one: star 2 takes target
                // 1. The hidden line gets its text too.
                line["LB_Target"].Text(PVEMissionManager::TargetText(stage, static_cast<size_t>(star - 1)));
            }
        }
    }
}

/// What the first victory brings; afterwards what can drop.
void StageDetailPage::ShowRewards(const DataStage& stage)
{
    const bool passed = StageRows::HasStar(_stage.stageId, 0);
    const int best = StageRewards::BestQuality(stage);
    Ui("FR_Bg/LB_TitleFirst").Show(!passed);
    Ui("FR_Bg/LB_TitlerRate").Show(passed);
    IntLists rewards = passed ? stage.hang_up_stage_award : StageRows::FirstPassAwards(stage);
    if (passed) {
        // This entry has an id but no amount. That works because reward[1] is read below only
        // while the stage hasn't been passed.
        rewards.push_back({ GameDefines::BreakStoneId });
    }
    Kit::Fill(Ui("SP_Area_2"), StageRewards::ByQuality(std::move(rewards), best), [=](View cell, const Ints& reward) {
        StageRewards::ShowDrop(cell, reward[0], passed, best);
        cell["LB_First"].Show(!passed);
        cell["LB_Num"].Text(passed ? "" : "x" + Util::PetMoneyConvert(reward[1]));
    });
}

void StageDetailPage::ShowEnemy(const DataStage& stage)
{
    const bool hangs = stage.type == static_cast<int>(GameType::Stage_tree);
    // Without a tree the field is null: the rules then get an empty list, which hides their marks,
    // and the formation is skipped.
    const auto field
        = hangs ? TableStage_tree::Instance().GetData(static_cast<uint32_t>(stage.analysisStageID)) : nullptr;
    Ui("FR_Tree/BG_1").Picture(SkyOf(stage.chapter));
    Ui("FR_Tree/FR_Balloon").Show(!hangs);
    ShowRules(Ui("FR_Tree/ModeParent/FR_Mode"), field ? field->mode : Ints());
    if (Ui("FR_TreeNew").Show(field != nullptr).Shown()) {
        Kit::ShowFormation(Ui("FR_TreeNew"), *Util::GetJosnToFormationData(field->right_formation));
    }
}

void StageDetailPage::ShowPower(const DataStage& stage)
{
    const int power = PlayerPower::Instance().GetPlayerPower();
    // With a red_power of 800 and a green_power of 1200, a power of 800 shows red, 801 to 1199
    // plain and 1200 green. EnterGame asks its question under the same condition as red.
    const bool weak = stage.red_power >= power, strong = power >= stage.green_power;
    Ui("FR_Tree/LB_Power").Show(!weak && !strong).Number(stage.need_power);
    Ui("FR_Tree/LB_PowerRed").Show(weak).Number(stage.need_power);
    Ui("FR_Tree/LB_PowerGreen").Show(strong).Number(stage.need_power);
}

/// The fights that are left today, and what they cost.
void StageDetailPage::ShowFRDetailSweepCount()
{
    constexpr int kLeftToday = 530336;
    Ui("FR_Bg/LB_TitlerCount")
        .Text(Kit::Words(kLeftToday, _stage.Left(), Util::GetSweepMaxCount(_stage.stageId, _stage.stageType)));
    ShowStaminaCost(Ui("BT_Start"), _stage.Cost(false));
    for (const bool batch : { false, true }) {
        const View button = Ui(batch ? "BT_QuickBattleAll" : "BT_QuickBattle");
        ShowStaminaCost(button, _stage.Cost(batch));
        _stage.ShowFace(button, batch);
    }
}

// --- stepping

void StageDetailPage::RefreshDetailUI()
{
    Ui("FR_Arrow/SP_Arrow_Left").Show(Neighbour(-1) > 0);
    Ui("FR_Arrow/SP_Arrow_Right").Show(Neighbour(1) > 0);
}

int StageDetailPage::Neighbour(int step) const
{
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(
        PlayerLevel::Instance().Level, StageRows::NextStage(_stage.stageType), _stage.stageType);
    const auto own = std::ranges::find(stages, static_cast<uint32_t>(_stage.stageId), &DataStage::id);
    // A stage that isn't in the list counts as place -1, so a step to the right leads to the first
    // stage and one to the left to none. From place 4 of five stages a step to the right gives 5,
    // which is outside and returns 0, the sign for no neighbour.
    const ptrdiff_t place = (own == stages.end() ? -1 : own - stages.begin()) + step;
    return place >= 0 && place < std::ssize(stages) ? static_cast<int>(stages[static_cast<size_t>(place)]->id) : 0;
}

void StageDetailPage::StepTo(int stageId)
{
    if (stageId > 0) {
        _stage.stageId = stageId;
        Refresh();
    }
}

void StageDetailPage::CloseDetail()
{
    Hide();
    // The request goes out only when the place changes: opened on 12 and stepped to 14, the page
    // sends the team to 14 on closing.
    if (_stage.stageId != StageRows::HangUpStage()) {
        NetManager::RequestChangeHangUp(_stage.stageId);
    }
}

// --- fighting

bool StageDetailPage::MayFight(bool batch) const
{
    // The count is tested first and stops the check, so stamina isn't looked at when the count
    // already refuses.
    return _stage.CheckFightSweepCount(batch) && Kit::CanPay({ Kit::kStamina, _stage.Cost(batch) });
}

void StageDetailPage::EnterGame()
{
    constexpr int kTooStrong = 450409;
    if (!MayFight(false)) {
        return;
    }
    if (StageRows::Row(_stage.stageId)->red_power >= PlayerPower::Instance().GetPlayerPower()) {
        // The answer to the question starts the battle, so the method has to end here; going on
        // would load it at once.
        Kit::Ask(Kit::Words(kTooStrong), { this, [this] { LoadBattle(); } });
        return;
    }
    LoadBattle();
    // Star 0 of stage 1 is its victory, so this is reported only while that stage hasn't been won.
    if (!StageRows::HasStar(1, 0)) {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickPVEBattle");
    }
}

void StageDetailPage::LoadBattle()
{
    Util::LoadPVEBattleScene(_stage.stageId);
    MainFastShowManager::Instance().SetCurrentLoginChange(MainFastType::Adventure);
    MainFastShowManager::Instance().SetCurrentDayChange(MainFastType::Adventure);
}

void StageDetailPage::ShowBattleSweep(bool sweepAll)
{
    // MayFight comes first, so a refused sweep sends nothing. The lesson is ended only once Send
    // has reported success, and only if it wasn't finished before.
    const bool sent = MayFight(sweepAll) && Send([&] { NetManager::RequestPVEQuickBattle(_stage.stageId, sweepAll); });
    if (sent && !PlayerTutorial::Instance().isNewbeeFinished(Lessons::kSweep)) {
        NetManager::RequestCancelNeeBee(Lessons::kSweep);
    }
}
