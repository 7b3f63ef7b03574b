/*
 * Draws the chapter map one page at a time and takes the player into the chapter clicked. The
 * methods share curDifficultyID, the page counted from 0: OpenMap derives it from the stage stood
 * on, the arrows step it, RefreshMap draws by it and ClickChapter uses it to turn a place into a
 * chapter. A change to it therefore needs a RefreshMap, or clicks would lead to chapters other
 * than those on show. Which chapters look open depends on the next stage and on the player's
 * level.
 */
#include "screens/stages/UI_StageNew.h"
#include "core/player/PlayerData.h"
#include "engine/controls/ScrollView.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/OpenScreen.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/StageWidgets.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

using StageRows::kChaptersOnPage;

namespace {

// language texts
constexpr int kChapterNames = 3105; // from chapter 1 on
constexpr int kFinishFirst = 450359, kNormalTitle = 3200030;

}

void UI_StageNew::OpenMap()
{
    ShowView(true);
    if (const Maybe<const DataStage> stage = StageRows::Row(HangUpStage())) {
        // With 5 chapters to a page, chapter 5 would lie on page 0 and chapter 6 on page 1. The
        // clamp keeps later chapters on the last page.
        curDifficultyID = std::clamp((stage->chapter - 1) / kChaptersOnPage, 0, maxMapIndex);
        RefreshMap();
    }
}

void UI_StageNew::OnClickLastMap()
{
    curDifficultyID = std::max(curDifficultyID - 1, 0);
    RefreshMap();
}

void UI_StageNew::OnClickNextMap()
{
    curDifficultyID = std::min(curDifficultyID + 1, maxMapIndex);
    RefreshMap();
}

void UI_StageNew::RefreshMap()
{
    // A chapter counts as reached when the player may enter its first stage.
    const Maybe<const DataStage> next = StageRows::Row(NextStage());
    const bool waits = next && next->display_stage == 1 && !StageAllowed(NextStage());
    // If the next stage opens chapter 3 at level 20, a player of level 18 who has passed chapter 2
    // gets 2 here, and 3 from level 20 on.
    const int reached = StageRows::Chapter(waits ? PlayerData::Instance().GetCurrentMaxPass(_stageType) : NextStage());
    const int first = curDifficultyID * kChaptersOnPage + 1;
    for (int place = 0; place < kChaptersOnPage; ++place) {
        ShowChapter(*UIHelp::GetChild(*tMapChapterParent, place), first + place, reached);
    }
    ShowPages(reached);
    for (const char* part : { "SP_BgMap", "SP_BgMapL", "SP_BgMapR" }) {
        UIHelp::UpdateSprite(*FR_Map, part, Format("UI_PVE_Chapter_bg{0}", curDifficultyID + 1));
    }
    ScrollView& islands = *tMapChapterParent->GetAbove<ScrollView>();
    StageWidgets::SpanDisplay(islands);
    islands.InvalidateBounds();
    // The bounds are renewed before centring on them. The clamp keeps to the islands of this page:
    // if the reached chapter lies on an earlier page the first island is centred, and if on a
    // later one the last.
    islands.CenterOn(*UIHelp::GetChild(*tMapChapterParent, std::clamp(reached - first, 0, kChaptersOnPage - 1)), true);
}

void UI_StageNew::ShowChapter(Node& island, int chapter, int reached) const
{
    // The name of chapter 1 is text 3106, one after the constant.
    const std::string name
        = Util::GetLanguageStr(kChapterNames + chapter) + (IsElite() ? Util::FixedText("(精英)") : "");
    UIHelp::SetActive(island, "FR_Unlock", chapter <= reached);
    UIHelp::SetActive(island, "FR_Locked", chapter > reached);
    UIHelp::UpdateLabelText(island, "FR_Unlock/LB_Title", name);
    UIHelp::UpdateLabelText(island, "FR_Locked/LB_Title", name);
    UIHelp::SetActive(island, "FR_Now", chapter == reached && !IsElite());
    UIHelp::SetActive(island, "FR_HardNow", chapter == reached && IsElite());
    UIHelp::SetActive(island, "Finger", false);

    const int stars = PlayerData::Instance().GetChapterSumStar(chapter, _stageType);
    const int total = IsElite() ? TableHardStarAward::Instance().GetTotalStarByChapter(chapter)
                                : TableChapterStarAward::Instance().GetTotalStarByChapter(chapter);
    const Maybe<Node> tips = UIHelp::GetChild(island, "FR_Unlock/LB_Title/FR_ChapterTips");
    UIHelp::SetActive(tips, "red_notice_obj", CanTake(chapter, 1) || CanTake(chapter, 2) || CanTake(chapter, 3));
    UIHelp::SetActive(tips, "FR_Stars", stars < total);
    UIHelp::SetActive(tips, "FR_StarsFinish", stars >= total);
    // Both labels get the numbers, since either may be the visible one: 29/30 shows FR_Stars,
    // 30/30 shows FR_StarsFinish.
    for (const char* label : { "FR_Stars/LB_Stars", "FR_StarsFinish/LB_Stars" }) {
        UIHelp::UpdateLabelText(tips, label, Format("{0}/{1}", stars, total));
    }
}

void UI_StageNew::ShowPages(int reached)
{
    const int page = curDifficultyID;
    Node& pages = *tSelectMap;
    // Paging appears only once a chapter beyond the first page has been reached.
    pages.SetActive(reached > kChaptersOnPage);
    // IsElite() adds 1 when true, so the elite title is the text right after the normal one.
    UIHelp::UpdateLabelText(pages, "LB_Title", Util::GetLanguageStr(kNormalTitle + IsElite()));
    UIHelp::SetActive(pages, "LB_Title", ModesAreOpen());
    UIHelp::SetActive(pages, "BT_Left", page > 0);
    // With 5 chapters to a page, page 0 would offer the arrow from chapter 6 on, not yet at 5.
    UIHelp::SetActive(pages, "BT_Right", page < maxMapIndex && (page + 1) * kChaptersOnPage < reached);
    // Points onward only if the reached chapter lies on a later page and the player still stands
    // in an earlier chapter.
    UIHelp::SetActive(pages, "BT_Right/Finger",
        page < (reached - 1) / kChaptersOnPage && StageRows::Chapter(HangUpStage()) < reached);
    for (int mark = 0; mark <= maxMapIndex; ++mark) {
        // Pages count from 0, but the marks are named from 1.
        UIHelp::SetActive(pages, Format("FR_Level_{0}", mark + 1), mark == page);
    }
}

void UI_StageNew::ClickChapter(int place)
{
    // Here the place counts from 1, unlike in RefreshMap: place 1 on page 0 is chapter 1.
    const int chapter = place + curDifficultyID * kChaptersOnPage;
    const int reached = StageRows::Chapter(NextStage());
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapter, _stageType);
    if (stages.empty()) {
        FloatWord::text(Util::FixedText("敬请期待")); // the tables have no such chapter
        return;
    }
    // Asked before the order of chapters, so a chapter that fails on both counts names the level.
    // The test for an empty list above makes stages[0] valid.
    if (!StageAllowed(static_cast<int>(stages[0]->id))) {
        StageRows::TellLockedLevel(*stages[0]);
        return;
    }
    if (chapter > reached) {
        FloatWord::text(Format(Util::GetLanguageStr(kFinishFirst), reached));
        return;
    }
    ShowView(false);
    const bool newcomer = !StageRows::HasStar(1, 0);
    // For the chapter stood in, the current stage is simply marked again.
    if (chapter == StageRows::Chapter(HangUpStage())) {
        CheckFingerNotGuiding(0, 0);
        if (newcomer) {
            QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickChapter");
        }
        ChangeStageTo(HangUpStage());
    } else {
        OpenChapter(chapter);
        CheckFingerNotGuiding(0.2f, 0);
        // The chapter is already drawn; the move to its stage is only requested here.
        NetManager::Instance().RequestChangeHangUp(GetNewId(chapter));
    }
    if (!newcomer) {
        StartRoutine(DelayCheckStageNewGuide(0.5f));
    }
}

// Finds the stage to continue with: the first one recorded and allowed that has no star yet, else
// the last one recorded and allowed. Failing both it is the chapter's last stage, or 0 when the
// chapter has none. With three stages on record of which only the first has a star, it is the
// second.
int UI_StageNew::GetNewId(int chapterId) const
{
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapterId, _stageType);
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

bool UI_StageNew::StageAllowed(int stageID)
{
    const Maybe<const DataStage> row = StageRows::Row(stageID);
    // An id without a row isn't allowed. A level equal to unlockLevel is enough.
    return row && PlayerData::Instance().Level >= row->unlockLevel;
}
