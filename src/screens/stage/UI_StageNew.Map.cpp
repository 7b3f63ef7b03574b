/*
 * Draws the map of chapters and the road of stages within one chapter, and turns clicks on them
 * into a change of stage. Choosing another stage sends a request; the selection moves when the
 * server's answer reaches EventStageUpdate, which calls OpenChapter and then ChangeStageTo. That
 * order matters, because ChangeStageTo finds the stage by the node names that OpenChapter gives.
 * Pages count from 0 and chapters from 1, and _stageType decides whether normal or elite stages
 * are meant.
 */
#include "screens/stage/UI_StageNew.h"
#include "core/PlayerData.h"
#include "core/StageRecords.h"
#include "engine/widget/ScrollView.h"
#include "engine/widget/Sprite.h"
#include "net/NetManager.h"
#include "screens/stage/StageRows.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/Language.h"
#include "util/RedPoints.h"

namespace {

// Pages run from 0 to 4, which at eight chapters each reaches up to chapter 40.
constexpr int kLastPage = 4;

void SetGrey(Node& node, std::string_view path, bool grey)
{
    if (const Maybe<Sprite> sprite = UIHelp::GetComponent<Sprite>(node, path)) {
        sprite->SetGrey(grey);
    }
}

}

// --- the map of the chapters

void UI_StageNew::OpenMap()
{
    ShowView(true);
    if (const Maybe<const DataStage> row = StageRows::Row(PlayerData::Instance().stageInfo->curHangUpStageID)) {
        // Chapters count from 1, so one is taken off before dividing: chapter 8 is on page 0,
        // chapter 9 on page 1. Without a row for the current stage the map appears as it was last
        // drawn.
        curDifficultyID = std::max(0, row->chapter - 1) / StageRows::kChaptersOnPage;
        RefreshMap();
    }
}

void UI_StageNew::OnClickLastMap()
{
    curDifficultyID = std::max(0, curDifficultyID - 1);
    RefreshMap();
}

void UI_StageNew::OnClickNextMap()
{
    curDifficultyID = std::min(kLastPage, curDifficultyID + 1);
    RefreshMap();
}

// The chapter reached is that of the next stage to fight. If that stage is the first of its
// chapter and the player's level is too low for it, the row from GetCurrentMaxPass counts instead,
// so the new chapter stays locked on the map. Without any row, chapter 1 counts as reached.
void UI_StageNew::RefreshMap()
{
    const PlayerData& player = PlayerData::Instance();
    Maybe<const DataStage> next = StageRows::Row(player.GetMaxPassStage(_stageType));
    if (next && next->display_stage == 1 && player.Level < next->unlockLevel) {
        next = StageRows::Row(player.GetCurrentMaxPass(_stageType));
    }
    const int reached = next ? next->chapter : 1;
    const int before = curDifficultyID * StageRows::kChaptersOnPage;
    for (int i = 1; i <= StageRows::kChaptersOnPage; ++i) {
        ShowChapter(Child(Format("an_center/FR_Map/Scollview/grid/FR_Chapter_{0}", i)), before + i, reached);
    }
    Node& pages = Child("an_center/FR_Map/FR_SelectLevel");
    pages.SetActive(reached > StageRows::kChaptersOnPage);
    UIHelp::SetActive(pages, "BT_Left", curDifficultyID > 0);
    // The right arrow needs a reached chapter beyond this page: on page 0, reaching chapter 9
    // shows it and chapter 8 doesn't.
    UIHelp::SetActive(pages, "BT_Right", curDifficultyID < kLastPage && before + StageRows::kChaptersOnPage < reached);
}

void UI_StageNew::ShowChapter(Node& island, int chapter, int reached) const
{
    constexpr int kNames = 3105; // language texts, from chapter 1 on
    const bool elite = _stageType == StageRows::kElite;
    const int stars = PlayerData::Instance().GetChapterSumStar(chapter, _stageType);
    const int total = elite ? TableHardStarAward::Instance().GetTotalStarByChapter(chapter)
                            : TableChapterStarAward::Instance().GetTotalStarByChapter(chapter);
    const std::vector<int> chests = Util::GetNoGetChapterIdList(curDifficultyID, _stageType);
    // Chapter 1 reads text 3106, since the chapter number is added to the base.
    const std::string name = Util::GetLanguageStr(kNames + chapter) + (elite ? "(精英)" : "");
    UIHelp::SetActive(island, "FR_Unlock", chapter <= reached);
    UIHelp::SetActive(island, "FR_Locked", chapter > reached);
    UIHelp::SetActive(island, "FR_Now", chapter == reached);
    UIHelp::UpdateLabelText(island, "FR_Unlock/LB_Title", name);
    UIHelp::UpdateLabelText(island, "FR_Locked/LB_Title", name);
    UIHelp::UpdateLabelText(island, "FR_Unlock/FR_ChapterTips/LB_Stars", Format("{0}/{1}", stars, total));
    UIHelp::SetActive(island, "FR_Unlock/FR_ChapterTips/red_notice_obj",
        std::find(chests.begin(), chests.end(), chapter) != chests.end());
}

// The place counts from 1 within the page, so place 3 on page 1 is chapter 11. The level is tested
// before the progress: a chapter that fails both gets the message about the level.
void UI_StageNew::ClickChapter(int place)
{
    constexpr int kTooFar = 450359;
    const int chapter = place + curDifficultyID * StageRows::kChaptersOnPage;
    const Maybe<const DataStage> next = StageRows::Row(PlayerData::Instance().GetMaxPassStage(_stageType));
    const int reached = next ? next->chapter : 1;
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapter, _stageType);
    if (!stages.empty() && !StageAllowed(static_cast<int>(stages[0]->id))) {
        StageRows::TellLockedLevel(*stages[0]);
        return;
    }
    if (stages.empty() || chapter > reached) {
        FloatWord::text(Format(Util::GetLanguageStr(kTooFar), reached));
        return;
    }
    ShowView(false);
    const int current = PlayerData::Instance().stageInfo->curHangUpStageID;
    // Within the current chapter no request is sent. The list isn't drawn anew either, so
    // ChangeStageTo relies on the nodes that are already there.
    if (const Maybe<const DataStage> row = StageRows::Row(current); row && row->chapter == chapter) {
        ChangeStageTo(current);
        return;
    }
    // The chapter's stages appear at once, while the selection waits for the server's answer.
    OpenChapter(chapter);
    NetManager::Instance().RequestChangeHangUp(GetNewId(chapter));
}

/// The first stage of a chapter that is still to be passed, or its last one.
int UI_StageNew::GetNewId(int chapterId) const
{
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapterId, _stageType);
    // The last stage is the fallback if none in the loop qualifies, and an empty chapter gives 0.
    // Of stages 11, 12 and 13 with records for the first two, 12 is found whether or not it has
    // its first star: either the loop stops there, or 13 has no record and doesn't replace it.
    int found = stages.empty() ? 0 : static_cast<int>(stages.back()->id);
    for (const DataStage* stage : stages) {
        const int id = static_cast<int>(stage->id);
        if (PlayerData::Instance().GetStage(id) && StageAllowed(id)) {
            found = id;
            if (!StageRows::HasStar(id, 0)) {
                break;
            }
        }
    }
    return found;
}

// Looks at the player's level alone, not at the stages passed before; a stage without a row is
// refused. Util::StageAllowed is a different function, whose result is used as a stage number.
bool UI_StageNew::StageAllowed(int stageID)
{
    const Maybe<const DataStage> row = StageRows::Row(stageID);
    return row && PlayerData::Instance().Level >= row->unlockLevel;
}

// --- the stages of a chapter

void UI_StageNew::OpenChapter(int chapterID)
{
    Node& grid = Child("an_center/FR_Stage/FR_Select/Scollview/grid");
    int place = 0;
    for (const DataStage* stage : TableStage::Instance().GetStagesByChapter(chapterID, _stageType)) {
        ShowStage(UIHelp::GridItem(grid, place), *stage, place);
        ++place;
    }
    UIHelp::SetGridElementActive(grid, place);
}

// Nodes are reused from one chapter to the next, so every mark is set either way, on or off. A
// stage is locked if its number is above that of the next one to fight, which relies on the
// numbers rising along the road.
void UI_StageNew::ShowStage(Node& node, const DataStage& stage, int place)
{
    constexpr int kBalloons = 5;
    constexpr float kStep = 160;
    const int id = static_cast<int>(stage.id);
    const int stars = StageRows::Stars(id);
    const bool locked = id > PlayerData::Instance().GetMaxPassStage(_stageType);
    const Maybe<const DataStage> next = StageRows::Row(stage.nextid);
    // The name is the key by which ChangeStageTo and ScrollToStage find this node again.
    node.SetName(ToText(id));
    node.SetPosition({ kStep * static_cast<float>(place) + 1, -2 });
    node.SetActive(true);
    for (int i = 1; i <= 3; ++i) {
        UIHelp::SetActive(node, Format("FR_Stars/SP_Star_{0}", i), stars >= i);
    }
    UIHelp::SetActive(node, "FR_Stars", stars > 0);
    UIHelp::UpdateLabelText(node, "LB_Stage", Format("{0}-{1}", stage.chapter, stage.display_stage));
    UIHelp::SetActive(node, "FR_Lock", locked);
    UIHelp::SetActive(node, "FR_Balloon", !locked && stage.type == kBalloons);
    // The boss stands on the last stage of a chapter: either nextid is negative, or the following
    // stage belongs to another chapter. A positive nextid without a row shows no boss.
    UIHelp::SetActive(node, "FR_Boss", !locked && (stage.nextid < 0 || (next && next->chapter != stage.chapter)));
    SetGrey(node, "SP_Button", locked);
    SetGrey(node, "SP_Tree", locked);
    UIHelp::RegEvent(node, "SP_Button", Callback<Node&>(this, [this, id] { OnClickStage(id); }));
}

// A stage that is too far on names the one to pass first, and this comes before the test of the
// level. A click on the selected stage does nothing. Otherwise just the request goes out, and
// _curSelectStageID changes with the answer.
void UI_StageNew::OnClickStage(int stageID)
{
    constexpr int kPassFirst = 450361;
    const int next = PlayerData::Instance().GetMaxPassStage(_stageType);
    const Maybe<const DataStage> stage = StageRows::Row(stageID);
    if (const Maybe<const DataStage> row = StageRows::Row(next); row && stageID > next) {
        FloatWord::text(Format(Util::GetLanguageStr(kPassFirst), row->chapter, row->display_stage));
    } else if (stage && !StageAllowed(stageID)) {
        StageRows::TellLockedLevel(*stage);
    } else if (stageID != _curSelectStageID) {
        NetManager::Instance().RequestChangeHangUp(stageID);
    }
}

void UI_StageNew::ChangeStageTo(int stageID)
{
    // Stored first, because ScrollToStage reads it at the end.
    _curSelectStageID = stageID;
    Node& grid = Child("an_center/FR_Stage/FR_Select/Scollview/grid");
    for (size_t i = 0; i < grid.ChildCount(); ++i) {
        // Going through all children also takes the mark off the stage selected before.
        UIHelp::SetActive(grid.Child(i), "SP_Selected", grid.Child(i)->Name() == ToText(stageID));
    }
    if (const Maybe<const DataStage> row = StageRows::Row(stageID)) {
        UIHelp::UpdateLabelText(GetNode(), "an_center/FR_Stage/FR_Main/LB_StageName", row->stage_name);
    }
    ScrollToStage();
}

void UI_StageNew::ScrollToStage()
{
    ScrollView& road = Get<ScrollView>("an_center/FR_Stage/FR_Select/Scollview");
    // Nodes may have been placed or switched since the bounds were last measured, so these are
    // dropped before centring.
    road.InvalidateBounds();
    if (const Maybe<Node> stage = road.GetNode().Find("grid/" + ToText(_curSelectStageID))) {
        road.CenterOn(*stage, true);
    }
}
