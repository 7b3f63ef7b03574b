/*
 * Fills the list with the stages of one chapter and keeps the mark on the selected one.
 * OpenChapter draws each stage into a grid item named after the stage's id, and the marking and
 * counting methods find the item again by that name, so they reach a stage only while its chapter
 * is in the list. The road is scrolled one frame after the fill. The stage type chooses between
 * the winding normal road and the elite list with its prizes. A click on a stage only asks for the
 * change; ChangeStageTo is what moves the mark.
 */
#include "screens/stages/UI_StageNew.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerStages.h"
#include "engine/controls/ScrollView.h"
#include "features/stages/ChapterAwards.h"
#include "net/requests/StageRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/StageWidgets.h"
#include "screens/stages/road/ChapterMap.h"
#include "screens/stages/road/Skirmish.h"
#include "screens/stages/road/StageFights.h"
#include "screens/stages/road/StarChest.h"
#include "settings/GameType.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"
#include "util/goods/ItemLook.h"

using StageRows::HangUpStage;

namespace {

constexpr Color kLocked { 0, 0, 0 }; // drawn as grey
constexpr float kRise = 64; // of every other island above its neighbours

/// The islands of a chapter alternate between two heights.
Vec2 PlaceOf(int chapter, int place)
{
    // In chapter 2, place 2 lies at (241, -2) and place 3 at (361, 62). Chapter 1 spaces its
    // islands wider.
    const float step = chapter == 1 ? 160 : 120;
    return { step * static_cast<float>(place) + 1, (place % 2 ? kRise : 0) - 2 };
}

/// Lets the bones of a bridge sag from an island's middle to the next one's.
void HangBridge(Node& bridge, Vec2 reach)
{
    constexpr float kSag = 26;
    // Needs two bones or more: with a single one t would be 0 / 0, and without any `last` would
    // wrap around.
    const size_t last = bridge.ChildCount() - 1;
    for (size_t i = 0; i <= last; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(last);
        // 4 * t * (1 - t) is 0 at both ends and 1 halfway, so the ends stay on the islands and the
        // middle hangs 26 lower.
        bridge.Child(i)->SetPosition(reach * t - Vec2 { 0, 4 * kSag * t * (1 - t) });
    }
}

bool EndsChapter(const DataStage& stage)
{
    if (const Maybe<const DataStage> next = StageRows::Row(stage.nextid)) {
        return next->chapter != stage.chapter;
    }
    // Reached when nextid has no row. A negative nextid ends the chapter, and so does a boss
    // stage; otherwise a missing row doesn't count as an end.
    return stage.nextid < 0 || stage.type == static_cast<int>(GameType::Stage_Boss);
}

/// The hero whose pieces an elite stage drops.
struct Prize {
    std::string icon;
    int quality = 0;
};

std::optional<Prize> PrizeOf(const DataStage& stage)
{
    constexpr int kAnimalPieces = 50000, kBoardPieces = 51000, kKinds = 1000, kHeroes = 20000;
    // A drop within range whose row is missing still gives a Prize, but one without an icon.
    // ShowEliteStage tells that apart from no prize at all.
    const auto prize = [](const auto& row) { return row ? Prize { row->battle_icon, row->quality } : Prize(); };
    for (const Ints& drop : stage.hang_up_stage_award) {
        const int item = drop.empty() ? 0 : drop[0];
        // Item 50007 leads to row 20007 of the animals and item 51007 to row 20007 of the boards.
        // The round numbers 50000 and 51000 themselves are outside the ranges. The first drop that
        // falls into a range decides.
        const auto hero = static_cast<uint32_t>(item % kKinds + kHeroes);
        if (item > kAnimalPieces && item < kAnimalPieces + kKinds) {
            return prize(TableAnimals::Instance().GetData(hero));
        }
        if (item > kBoardPieces && item < kBoardPieces + kKinds) {
            return prize(TableBoards::Instance().GetData(hero));
        }
    }
    return std::nullopt;
}

}

// --- the list

View UI_StageNew::StageList() const { return IsElite() ? tEliteParent : BottomGrid; }

ScrollView& UI_StageNew::Road() const { return *StageList().GetNode().GetAbove<ScrollView>(); }

void UI_StageNew::OpenChapter(int chapterID)
{
    PlayChapterComic(chapterID);
    Kit::PageOf<StarChestBar>(FR_Stage, "FR_Chest").UpdateChestStarAndGiftBox(chapterID, _stageType);
    FR_Stage["FR_Select/Finger"].Hide();
    FR_Stage["FR_Select/Scollview"].Show(!IsElite());
    FR_Stage["FR_Select/Scrollview_Hard"].Show(IsElite());
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapterID, _stageType);
    const int count = static_cast<int>(stages.size());
    for (int place = 0; place < count; ++place) {
        const DataStage& stage = *stages[static_cast<size_t>(place)];
        const View node
            = UIHelp::GridItem(StageList().GetNode(), place, IsElite() ? nullptr : &BottomStageTemplate.GetNode());
        ShowStage(node, stage);
        if (IsElite()) {
            ShowEliteStage(node, stage);
        } else {
            ShowNormalStage(node, stage, place, place + 1 == count);
        }
    }
    // Chapters differ in length: after one of 12 stages, one of 10 must not leave the items at
    // places 10 and 11 on show.
    UIHelp::SetGridElementActive(StageList().GetNode(), count);
    if (const Maybe<Layout> layout = StageList().Get<Layout>()) {
        layout->Reposition();
    }
    StartRoutine(DelayUpdateStageScrollView(chapterID));
    const std::vector<int> waiting = Util::GetNoGetChapterIdList(Map().PageShown(), _stageType);
    // The open chapter doesn't count, as its awards are on the chest bar drawn above. Awards
    // waiting in chapters 2 and 4 light the dot while 2 is open; those of chapter 2 alone don't.
    BT_Map["red_notice_obj"].Show(std::ranges::any_of(waiting, [=](int chapter) { return chapter != chapterID; }));
}

void UI_StageNew::ShowStage(View node, const DataStage& stage)
{
    const int id = static_cast<int>(stage.id);
    const int stars = StageRows::Stars(id);
    // Only the order of stages matters here. A stage that comes next but needs a higher level
    // looks open, and OnClickStage then tells the level.
    const bool locked = id > NextStage();
    // The fingers, the marks and ShowFightsLeft look the entry up by this name, so a reused item
    // has to be renamed with each fill.
    node.GetNode().SetName(ToText(id));
    node.Show();
    for (int star = 1; star <= StageRows::kStars; ++star) {
        node[Format("FR_Stars/SP_Star_{0}", star)].Show(stars >= star);
    }
    node["FR_Stars"].Show(stars > 0);
    node["LB_Count"].Show(stars > 0).Number(StageRows::FightsLeft(id, _stageType));
    node["LB_Stage"].Text(stage.Number());
    node["SP_Lock"].Show(locked);
    node["SP_Button"].Tint(locked ? kLocked : Color()).Click([this, id] { OnClickStage(id); });
}

void UI_StageNew::ShowNormalStage(View node, const DataStage& stage, int place, bool last) const
{
    constexpr float kStoodOn = 1.1f;
    const int id = static_cast<int>(stage.id);
    // Without any stay on record no island is enlarged, even if HangUpStage() names this one.
    const float scale = id == HangUpStage() && !PlayerHome::Instance().hangUpInfos.empty() ? kStoodOn : 1;
    node.GetNode().SetPosition(PlaceOf(stage.chapter, place));
    node.GetNode().SetScale(scale);
    // Neighbours take successive pictures: chapter 3 begins with number 3, then 4, then 5.
    node["SP_Island"].Picture(StageRows::ChapterPicture(stage.chapter + place));
    node["SP_Island"].Tint(id > NextStage() ? kLocked : Color());
    node["FR_Balloon"].Show(stage.type == static_cast<int>(GameType::Stage_balloon));
    node["FR_Boss"].Show(EndsChapter(stage));
    node["SP_Bridge"].Show(!last);
    // The bridge hangs below the scaled node, so the distance is divided by the scale: 120 at a
    // scale of 1.1 becomes about 109, which the node stretches back to 120. The node's position is
    // read here and so must be set before.
    HangBridge(node["SP_Bridge"].GetNode(), (PlaceOf(stage.chapter, place + 1) - node.GetNode().Position()) / scale);
}

void UI_StageNew::ShowEliteStage(View node, const DataStage& stage) const
{
    const bool locked = static_cast<int>(stage.id) > NextStage();
    const std::optional<Prize> prize = PrizeOf(stage);
    node["SP_Button"].Picture(StageRows::ChapterPicture(stage.chapter));
    // A reused item may still carry the mark of an earlier choice; ChangeStageTo sets it anew on
    // the chosen one.
    node["SP_Selected"].Hide();
    node["SP_Icon"].Show(prize.has_value());
    // The icon shows on a locked stage too, greyed, while the quality waits until the stage is
    // open.
    node["SP_Quality"].Show(prize && !locked);
    node["SP_Icon"].Tint(locked ? kLocked : Color());
    if (prize && !prize->icon.empty()) {
        node["SP_Icon"].Picture(prize->icon);
        node["SP_Quality"].Tint(Util::GetQualityColor(prize->quality));
    }
}

Routine UI_StageNew::DelayUpdateStageScrollView(int chapter)
{
    // Gives the items just switched on and placed a frame to settle before the road is measured.
    co_await NextFrame();
    UpdateStageScrollView(chapter);
}

void UI_StageNew::UpdateStageScrollView(int chapter)
{
    constexpr int kInFirstView = 5;
    constexpr float kStages = 10; // from here on it is scrolled to its end
    const Maybe<const DataStage> stage = StageRows::Row(HangUpStage());
    // Also guards the use of `stage` below, which may have no row.
    const bool further = !IsElite() && stage && stage->chapter == chapter && stage->display_stage > kInFirstView;
    ScrollView& road = Road();
    road.SetContentPivot(Pivot::Center); // where a short road rests
    Kit::SpanDisplay(road);
    // The drag amount is a share of the content's bounds, so the bounds left from the previous
    // fill must go first.
    road.InvalidateBounds();
    // Stage 7 of the chapter scrolls to 0.7 and stage 10 or later to the end; up to stage 5 the
    // road stays at its start.
    road.SetDragAmount(further ? std::min(static_cast<float>(stage->display_stage) / kStages, 1.f) : 0, 0);
}

void UI_StageNew::EnterChapter(int chapter)
{
    ShowView(false);
    const bool newcomer = !StageRows::HasStar(1, 0);
    // In the chapter the player already stands in, the current stage is marked directly. Another
    // chapter is drawn first, and the player is then sent to the stage that GetNewId picks.
    if (chapter == StageRows::Chapter(HangUpStage())) {
        CheckFingerNotGuiding(0, 0);
        if (newcomer) {
            QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickChapter");
        }
        ChangeStageTo(HangUpStage());
    } else {
        OpenChapter(chapter);
        CheckFingerNotGuiding(0.2f, 0);
        WalkTo(GetNewId(chapter));
    }
    // Without a star on stage 1 the delayed guide check is left out.
    if (!newcomer) {
        StartRoutine(DelayCheckStageNewGuide(0.5f));
    }
}

// Picks where to go on in a chapter: the first stage on record, allowed and still without a star;
// if those all have stars, the last of them. With 11 and 12 starred and 13 open it gives 13, but
// 12 if 13 isn't on record yet. If no stage qualifies it gives the chapter's last one, and 0 for a
// chapter without stages.
int UI_StageNew::GetNewId(int chapterId) const
{
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapterId, _stageType);
    int found = stages.empty() ? 0 : static_cast<int>(stages.back()->id);
    for (const DataStage* stage : stages) {
        const int id = static_cast<int>(stage->id);
        if (PlayerStages::Instance().GetStage(id) && StageRows::StageAllowed(id)) {
            found = id;
            if (!StageRows::HasStar(id, 0)) {
                break;
            }
        }
    }
    return found;
}

// --- the selected stage

bool UI_StageNew::RefuseBeyondNext(int stageID) const
{
    constexpr int kPassFirst = 450361;
    const Maybe<const DataStage> next = StageRows::Row(NextStage());
    // Without a row for the next stage there is no chapter and number to put into the words, so
    // nothing is refused. A result of true means that the player has been told already.
    if (!next || stageID <= NextStage()) {
        return false;
    }
    Kit::Say(Kit::Words(kPassFirst, next->chapter, next->display_stage));
    return true;
}

void UI_StageNew::OnClickStage(int stageID)
{
    if (RefuseBeyondNext(stageID)) {
        return;
    }
    if (!StageRows::StageAllowed(stageID)) {
        StageRows::TellLockedLevel(*StageRows::Row(stageID));
    } else if (stageID != _curSelectStageID) {
        // Reached only for a stage other than the selected one. Neither _curSelectStageID nor the
        // mark changes here.
        Send([stageID] { NetManager::RequestChangeHangUp(stageID); });
    }
}

void UI_StageNew::ChangeStageTo(int stageID)
{
    Skirmish::ResetAnimation(FR_Stage["FR_Offset"]);
    UpdateQuickBattle(stageID);
    FR_Confirm.Hide();
    _curSelectStageID = stageID;
    // Must come before the marking, which overwrites the remembered entry; the other way round,
    // the old one would stay marked and the new one be cleared.
    ClearMarks();
    if (!IsElite()) {
        MarkNormalStage(stageID);
    } else {
        chooseEliteBtn = tEliteParent.Optional(ToText(stageID));
        chooseEliteBtn["SP_Selected"].Show();
    }
    // Background and title follow the stage stood on, which needn't be stageID.
    if (const Maybe<const DataStage> stage = StageRows::Row(HangUpStage())) {
        StageWidgets::ShowOnly(FR_Stage["FR_Main/Scollview/grid/FR_Bg"], StageRows::Look(stage->chapter) - 1);
        FR_Stage["FR_Main/LB_StageName"].Text(StageRows::Name(*stage));
    }
}

void UI_StageNew::ClearMarks()
{
    // The exchange empties the member while the old entry is being restored, so a second call has
    // nothing left to undo. Both kinds are cleared, whichever type is shown now.
    std::exchange(chooseLevelBtn, {})["SP_Button"].Picture("UI_NewStyle_Stage_Finished");
    std::exchange(chooseEliteBtn, {})["SP_Selected"].Hide();
}

/// A newcomer who stands nowhere yet gets the arrow higher up.
void UI_StageNew::MarkNormalStage(int stageID)
{
    constexpr float kRaised = 42;
    chooseLevelBtn = BottomGrid.Optional(ToText(stageID));
    const bool stands = stageID == HangUpStage() && !PlayerHome::Instance().hangUpInfos.empty();
    const bool marked = chooseLevelBtn && (stands || !StageRows::HasStar(1, 0));
    // Set before the early return, so that the masks also vanish when the stage isn't in the open
    // chapter.
    hangupMask.Show(marked);
    hangUpMaskNew.Show(marked);
    if (!marked) {
        return;
    }
    chooseLevelBtn["SP_Button"].Picture("UI_NewStyle_Stage_Now");
    // There is one pair of masks for the whole road; it moves from entry to entry by changing its
    // parent.
    hangupMask.GetNode().SetParent(&chooseLevelBtn.GetNode(), false);
    hangUpMaskNew.GetNode().SetParent(&chooseLevelBtn.GetNode(), false);
    hangUpMaskNew.GetNode().SetPosition({ 0, stands ? 0 : kRaised });
}

// --- today's fights

void UI_StageNew::UpdateQuickBattle(int stageId)
{
    const StageFights fights { stageId, _stageType };
    const bool sweepable = StageRows::HasAllStars(stageId);
    fights.ShowFace(tBtQuickBattle, false);
    tBtQuickBattle["FR_Spend"].Hide();
    tBtQuickBattle["FR_3Star"].Show(!sweepable);
    tBtQuickBattle["SP_Button"].Tint(sweepable ? Color() : kLocked);
    // Stars, a fight left and stamina for a single sweep are all needed: 5 stamina against a cost
    // of 6 gives no dot.
    tBtQuickBattle["red_notice_obj"].Show(
        sweepable && fights.Left() > 0 && Kit::Owned(Kit::kStamina) >= fights.Cost(false));
}

void UI_StageNew::CheckShowThreeStar(int stageId)
{
    UpdateQuickBattle(stageId);
    ShowFightsLeft(stageId);
}

void UI_StageNew::ShowFightsLeft(int stageId)
{
    // The entry exists only while the stage's chapter is in the list, hence Optional.
    StageList().Optional(ToText(stageId))["LB_Count"].Number(StageRows::FightsLeft(stageId, _stageType));
}
