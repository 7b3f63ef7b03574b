/*
 * Draws a page of chapter islands with their stars, chest marks and locks, and answers a click on
 * one by entering the chapter or saying why it is barred. curDifficultyID is the page, counted
 * from 0; it changes in TurnTo, which clamps it and redraws. Stage type and next stage are asked
 * of the owning UI_StageNew at each redraw, so RefreshMap has to run again when they change.
 */
#include "screens/stages/road/ChapterMap.h"

#include "core/player/PlayerStages.h"
#include "engine/controls/ScrollView.h"
#include "screens/stages/StageRows.h"
#include "screens/stages/UI_StageNew.h"
#include "screens/stages/road/StarChest.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"

using StageRows::kChaptersOnPage;

namespace {

constexpr int kChapterNames = 3105, kFinishFirst = 450359, kNormalTitle = 3200030; // language texts

// With eight to a page, chapter 8 lies on page 0 and chapter 9 on page 1.
int MapPageOf(int stageId) { return (StageRows::Chapter(stageId) - 1) / kChaptersOnPage; }

}

void ChapterMap::Initialize()
{
    Ui("FR_SelectLevel/BT_Left").Click([this] { OnClickLastMap(); });
    Ui("FR_SelectLevel/BT_Right").Click([this] { OnClickNextMap(); });
    Ui("FR_SelectLevel/LB_Title").Click([this] { Owner<UI_StageNew>().OnMapSwitchClick(); });
    for (int place = 0; place < kChaptersOnPage; ++place) {
        // The page is read at the click, not when the handler is set, so the same handlers serve
        // all pages: place 3 on page 2 is chapter 20.
        Island(place).Click([this, place] { ClickChapter(curDifficultyID * kChaptersOnPage + place + 1); });
    }
}

View ChapterMap::Island(int place) const { return Ui(Format("Scollview/grid/FR_Chapter_{0}", place + 1)); }

void ChapterMap::OnFrame() { Kit::SpanDisplay(*Ui("Scollview").Get<ScrollView>()); }

void ChapterMap::TurnToStage(int stageId) { TurnTo(MapPageOf(stageId)); }

// The smaller page wins, so this can only turn back: from page 1 a stage of page 3 changes
// nothing, and one of page 0 leads to page 0.
void ChapterMap::LimitToStage(int stageId) { TurnTo(std::min(curDifficultyID, MapPageOf(stageId))); }

void ChapterMap::TurnTo(int page)
{
    curDifficultyID = std::clamp(page, 0, maxMapIndex);
    RefreshMap();
}

/// A chapter counts as reached when the player may enter its first stage.
void ChapterMap::RefreshMap()
{
    const UI_StageNew& screen = Owner<UI_StageNew>();
    const Maybe<const DataStage> next = StageRows::Row(screen.NextStage());
    // When the next stage opens a chapter that the player may not enter yet, the chapter of the
    // highest passed stage counts instead: with chapter 4 still barred, reached is 3.
    const bool waits = next && next->display_stage == 1 && !StageRows::StageAllowed(screen.NextStage());
    const int reached = StageRows::Chapter(
        waits ? PlayerStages::Instance().GetCurrentMaxPass(screen.StageType()) : screen.NextStage());
    const int first = curDifficultyID * kChaptersOnPage + 1;
    for (int place = 0; place < kChaptersOnPage; ++place) {
        ShowChapter(Island(place), first + place, reached);
    }
    ShowPages(reached);
    for (const char* part : { "SP_BgMap", "SP_BgMapL", "SP_BgMapR" }) {
        Ui(part).Picture(Format("UI_PVE_Chapter_bg{0}", curDifficultyID + 1));
    }
    ScrollView& islands = *Ui("Scollview").Get<ScrollView>();
    Kit::SpanDisplay(islands);
    islands.InvalidateBounds();
    // Centres the reached island: chapter 11 on page 1 is place 2. On pages before it the clamp
    // gives the last island, on later pages the first.
    islands.CenterOn(Island(std::clamp(reached - first, 0, kChaptersOnPage - 1)).GetNode(), true);
}

void ChapterMap::ShowChapter(View island, int chapter, int reached) const
{
    const int type = Owner<UI_StageNew>().StageType();
    const bool elite = type == StageRows::kElite;
    const std::string name = Kit::Words(kChapterNames + chapter) + (elite ? Kit::Words("(精英)") : "");
    island["FR_Unlock"].Show(chapter <= reached)["LB_Title"].Text(name);
    island["FR_Locked"].Show(chapter > reached)["LB_Title"].Text(name);
    island["FR_Now"].Show(chapter == reached && !elite);
    island["FR_HardNow"].Show(chapter == reached && elite);

    const int stars = PlayerStages::Instance().GetChapterSumStar(chapter, type);
    const int total = elite ? TableHardStarAward::Instance().GetTotalStarByChapter(chapter)
                            : TableChapterStarAward::Instance().GetTotalStarByChapter(chapter);
    const auto waits = [&](int number) { return StarChest { chapter, type, number }.State() == Kit::Claim::Ready; };
    const View tips = island["FR_ChapterTips"];
    tips["red_notice_obj"].Show(waits(1) || waits(2) || waits(3));
    tips["FR_Stars"].Show(stars < total)["LB_Stars"].Text(Format("{0}/{1}", stars, total));
    tips["FR_StarsFinish"].Show(stars >= total)["LB_Stars"].Text(Format("{0}/{1}", stars, total));
}

void ChapterMap::ShowPages(int reached)
{
    const UI_StageNew& screen = Owner<UI_StageNew>();
    const int page = curDifficultyID;
    const View pages = Ui("FR_SelectLevel").Show(reached > kChaptersOnPage);
    // IsElite counts as 0 or 1 here, so the elite title has to be the text right after the normal
    // one.
    pages["LB_Title"].Show(screen.ModesAreOpen()).Text(Kit::Words(kNormalTitle + screen.IsElite()));
    pages["BT_Left"].Show(page > 0);
    pages["BT_Right"].Show(page < maxMapIndex && (page + 1) * kChaptersOnPage < reached);
    // The finger asks for a later page and for a team that idles in a chapter before the reached
    // one. With chapter 9 reached, page 0 qualifies, as 0 < 8 / 8.
    pages["BT_Right/Finger"].Show(
        page < (reached - 1) / kChaptersOnPage && StageRows::Chapter(StageRows::HangUpStage()) < reached);
    for (int mark = 0; mark <= maxMapIndex; ++mark) {
        pages[Format("FR_Level_{0}", mark + 1)].Show(mark == page);
    }
}

void ChapterMap::ClickChapter(int chapter)
{
    UI_StageNew& screen = Owner<UI_StageNew>();
    const int reached = StageRows::Chapter(screen.NextStage());
    const std::vector<const DataStage*> stages = TableStage::Instance().GetStagesByChapter(chapter, screen.StageType());
    // The order of the tests matters: stages[0] needs a list that isn't empty, and a chapter
    // barred by both level and progress reports the level.
    if (stages.empty()) {
        Kit::Say(Kit::Words("敬请期待")); // the tables have no such chapter
    } else if (!StageRows::StageAllowed(static_cast<int>(stages[0]->id))) {
        StageRows::TellLockedLevel(*stages[0]);
    } else if (chapter > reached) {
        Kit::Say(Kit::Words(kFinishFirst, reached));
    } else {
        screen.EnterChapter(chapter);
    }
}
