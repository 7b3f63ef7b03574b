/*
 * Runs the book of stage hints: which page it opens at, how far the reader may leaf, and when the
 * battle stops for it. InitStageTips reads the pages' stages from their node names and wires the
 * clicks. Opening goes through OnClickHelp, whether by the button or by the event, and leafing
 * through ChangeTipsTo, which refuses pages that aren't readable. On other modes and in practice
 * Init returns early, so the book stays unset and nothing listens.
 */
#include "screens/battle/displays/StageTipsBook.h"

#include "battle/Shorthand.h"
#include "core/events/Battle.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "engine/widget/Tween.h"
#include "engine/widget/Widget.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/stages/StageRows.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/stages/StageTables.h"
#include "ui/framework/UIHelp.h"
#include "util/text/Colors.h"

#include <numeric>

namespace {

std::vector<int> StarsOfStage(int id)
{
    const Ptr<PlayerStages::StageData> stage = PlayerStages::Instance().GetStage(id);
    std::vector<int> stars = stage ? stage->stars : std::vector<int>();
    // An unplayed stage gives 0, 0, 0, so callers may read the first star without a check.
    stars.resize(3);
    return stars;
}

/// A lesson goes on behind the book.
bool BookPauses() { return !Battle().teachMode || GameConfige::IsNewbeePVPStage(); }

}

void StageTipsBook::InitStageTips()
{
    constexpr std::string_view kPage = "stage_";
    const int stage = GameConfige::stageID;
    Node& help = Child("an_b/Help");
    help.SetActive(false);
    const bool onMap
        = GameConfige::_gameType == GameType::Stage_tree || GameConfige::_gameType == GameType::Stage_balloon;
    if (!onMap || stage == GameDefines::PracticeStageID || !GameManager::Instance()) {
        return;
    }
    _book = Child("an_center/StageTips");
    _tNextTips = *_book->Find("BT_next");
    _tLastTips = *_book->Find("BT_last");
    const auto understood = [this] {
        QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickKnow");
        CloseTips();
    };
    const Node& pages = *_book->Find("stagetip");
    for (size_t i = 0; i < pages.ChildCount(); ++i) {
        // The stage number follows the prefix: "stage_12" gives 12. A name shorter than the prefix
        // would make substr throw.
        tipsDic.push_back(NumberOr(std::string_view(pages.Child(i)->Name()).substr(kPage.size())));
        Click(*pages.Child(i)->Find("BT_OK/Sprite"), { this, understood });
    }
    Click(*_book->Find("Sprite"), { this, understood });
    Click(help, { this, [this] { OnClickHelp(); } });
    Click(*_tNextTips, { this, [this] { OnClickNextTip(); } });
    Click(*_tLastTips, { this, [this] { OnClickLastTip(); } });
    constexpr int kFirstWithoutHelp = 29; // stage
    // A stage without a page of its own gets neither button nor event. From stage 29 on the button
    // is gone, but the event can still open the book.
    if (std::ranges::count(tipsDic, stage) > 0) {
        help.SetActive(stage < kFirstWithoutHelp);
        Listen<&StageTipsBook::EventShowStageTips>(EID_ShowStageTips);
    }
}

void StageTipsBook::EventShowStageTips()
{
    const std::vector<int> stars = StarsOfStage(GameConfige::stageID);
    const bool perfect = std::accumulate(stars.begin(), stars.end(), 0) == 3;
    // OnClickHelp toggles, so calling it with the book open would close it.
    if (!perfect && !GameConfige::IsNewbeePVPStage() && !isOpenTips) {
        OnClickHelp();
    }
}

void StageTipsBook::OnClickHelp()
{
    if (isOpenTips) {
        CloseTips();
        return;
    }
    if (BookPauses()) {
        Battle().PauseGame();
    } else {
        Child("an_center/Stage_1_Tutorial").SetActive(false);
    }
    // Counts the pages up to this stage, which works as an index because they rise: with pages 1,
    // 4, 9 and stage 4 the count is 2, and index 1 is the page of stage 4.
    const auto upToHere = std::ranges::count_if(tipsDic, [](int stage) { return stage <= GameConfige::stageID; });
    Unfold(true);
    ChangeTipsTo(std::max(0, static_cast<int>(upToHere) - 1));
}

void StageTipsBook::OnClickNextTip()
{
    QoDataAnalyticsManager::Instance().OnEvent("Newbee_ClickNext");
    ChangeTipsTo(currentTipsIndex + 1);
}

bool StageTipsBook::IsReadable(int index) const
{
    const auto page = static_cast<size_t>(index); // below 0: beyond the last
    // The size is tested first, so an index of -1, huge once unsigned, never reaches the array. A
    // page can be read if it is this stage's or its stage has its first star.
    return page < tipsDic.size() && (tipsDic[page] == GameConfige::stageID || StarsOfStage(tipsDic[page])[0] > 0);
}

void StageTipsBook::ChangeTipsTo(int index)
{
    constexpr float kBeside = 40, kRaised = 16;
    if (!IsReadable(index)) {
        return;
    }
    currentTipsIndex = index;
    Node& pages = *_book->Find("stagetip");
    Node& currentTips = *pages.Child(static_cast<size_t>(index));
    UIHelp::SetAllChildActive(pages, false);
    currentTips.SetActive(true);
    const auto stage = StageRows::Row(tipsDic[static_cast<size_t>(index)]);
    UIHelp::UpdateLabelText(currentTips, "bg/LB_Stage", stage ? stage->Number() : "");
    const bool readsOn = IsReadable(index + 1) && !GameConfige::IsNewbeeStage();
    _tLastTips->SetActive(index > 0);
    // The button stays visible while another page exists, but is grey if that page can't be read
    // yet.
    _tNextTips->SetActive(static_cast<size_t>(index) + 1 < tipsDic.size());
    _tNextTips->Get<Widget>()->SetColor(readsOn ? Color(1, 1, 1) : Util::ColorGray);
    // Places both buttons just outside the paper: a width of 501 gives 250 + 40 = 290 to each
    // side.
    const float out = std::floor(currentTips.Find("bg/bg_paper")->Get<Widget>()->Width() / 2) + kBeside;
    _tLastTips->SetPosition({ -out, kRaised });
    _tNextTips->SetPosition({ out, kRaised });
}

void StageTipsBook::CloseTips()
{
    // Must be tested before Unfold clears the flag. With the book already closed, the battle isn't
    // resumed a second time.
    if (isOpenTips && BookPauses()) {
        Battle().ResumeGame();
    }
    Unfold(false);
}

void StageTipsBook::Unfold(bool open)
{
    isOpenTips = open;
    // The book stays active even when closing, so its folding tweens can play; only the backdrop
    // goes at once.
    _book->SetActive(true);
    _book->Find("Sprite")->SetActive(open);
    _book->Get<TweenPosition>()->Play(open);
    _book->Get<TweenScale>()->Play(open);
}
