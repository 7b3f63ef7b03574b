/*
 * Shows a ladder of rewards, one step for each grade group, and collects them. Refresh filters the
 * steps held by EventData, counts those reached and picks `_focus`, the step that matters now. The
 * view of that step is kept in `_tMyRank`, from which OnLateFrame decides each frame whether a
 * button should lead back to it. A tap goes to OnAwardClick, which sends the request, and
 * EID_RankStarUpdate redraws the ladder.
 */
#include "screens/ranks/UI_RankReward.h"

#include "core/events/Ranks.h"
#include "core/player/PlayerScores.h"
#include "engine/effect/Animator.h"
#include "features/events/EventData.h"
#include "net/requests/StageRequests.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"

namespace {

constexpr int kHighestGrade = 31; // of the table; cups go on beyond it

// The first number of a reward is the item's id, and chests are those from 1001 to 1999. The
// checked access comes first, so the second one can't run on an empty reward.
bool IsChest(const DataRankStar& row) { return row.reward.at(0) > 1000 && row.reward[0] < 2000; }

std::string LadderName(int group)
{
    // Group 31 has its plain name; beyond it the name stays and a number is added, from 2 for
    // group 32 and 3 for group 33.
    return GradeLook::Name(std::min(group, kHighestGrade))
        + (group > kHighestGrade ? ToText(group - kHighestGrade + 1) : "");
}

}

void UI_RankReward::Initialize()
{
    _leftBack = Ui("FR_Back/BT_LeftBack").Click([this] { ResetMyPos(); });
    _rightBack = Ui("FR_Back/BT_RightBack").Click([this] { ResetMyPos(); });
}

void UI_RankReward::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_RankStarUpdate });
    Screen::OnPanelOpen(param);
    Start(SetCurrentPostion());
}

/// Once the ladder has been laid out.
Routine UI_RankReward::SetCurrentPostion()
{
    co_await NextFrame();
    ResetMyPos();
}

// Scrolls to the step before the focus, so that it stays in view too; the first step has none
// before it.
void UI_RankReward::ResetMyPos() { Kit::ScrollTo(Ui("Ladder"), std::max(_focus - 1, 0)); }

/// A button points to the player's step while that is out of view.
void UI_RankReward::OnLateFrame()
{
    constexpr float kHalfLadder = 470;
    // The position is measured in this screen's own space. With no focused step it is 0, which
    // hides both buttons.
    const float x = _tMyRank ? GetNode().ToLocal(_tMyRank.GetNode().ToWorld({})).x : 0;
    _leftBack.Show(x < -kHalfLadder);
    _rightBack.Show(x > kHalfLadder);
}

void UI_RankReward::Refresh()
{
    constexpr int kTopScore = 14800;
    const EventData& events = EventData::Instance();
    const int grade = events.GetPlayerGradeId(), limit = TableRankStar::Instance().GetLimitGradeId();
    std::vector<RankStarInfo> steps;
    // Steps without a table row are dropped, so the code below may dereference DataRankStar
    // freely. Steps above the limit stay out until the player's grade has reached it.
    std::ranges::copy_if(events.rankStarList, std::back_inserter(steps), [=](const RankStarInfo& each) {
        return each.DataRankStar() && (grade >= limit || each.DataRankStar()->groupId <= limit);
    });
    // The count doubles as the index of the first step not reached, which requires steps in rising
    // order of group. For groups 3, 5 and 8 and a grade of 5 it is 2, the step of group 8.
    const auto reached = static_cast<int>(
        std::ranges::count_if(steps, [=](const RankStarInfo& each) { return each.DataRankStar()->groupId <= grade; }));
    _focus = events.isCanGetRankStarReward() ? events.GetRankStarRewardIndex() : reached;
    // The old view is cleared first, as the focus may no longer match a row.
    _tMyRank = {};
    const auto count = static_cast<int>(steps.size());
    // One more row closes the ladder while the best score is at most 14800. It has the index
    // `count` and shows only the end piece, so no step is read past the end of the list.
    Kit::FillRows(Ui("Ladder"), count + (PlayerScores::Instance().Bestscore <= kTopScore), [&](View step, int i) {
        step["FR_GroupPrefab_End"].Show(i == count);
        if (step["FR_GroupPrefab"].Show(i < count).Shown()) {
            ShowReward(step, steps[static_cast<size_t>(i)], i == reached);
        }
        _tMyRank = i == _focus ? step : _tMyRank;
    });
}

void UI_RankReward::ShowReward(View step, const RankStarInfo& reward, bool isNext)
{
    constexpr int kStarsMissing = 530103, kPointsPerStar = 100; // a language text
    const EventData& events = EventData::Instance();
    const int group = reward.DataRankStar()->groupId;
    step["SP_GroupIcon"].Picture(group > kHighestGrade ? events.GetIconByGrade(group) : GradeLook::Cup(group));
    step["LB_GroupName"].Text(LadderName(group));
    Kit::ShowProgress(step["FR_Slider"], ToInt(events.WayToGrade(group) * 100), 100, "");
    // A hundred points make a star and the division drops the rest: 1250 points count as 12 stars.
    const int missing = events.GetStarCountByGrade(group) - PlayerScores::Instance().Bestscore / kPointsPerStar;
    step["FR_Position"].Show(isNext).Text(Kit::Words(kStarsMissing, missing));
    ShowGift(step, reward);
}

void UI_RankReward::ShowGift(View step, const RankStarInfo& reward)
{
    const EventData& events = EventData::Instance();
    const DataRankStar& row = *reward.DataRankStar();
    // A chest that has no table row is treated as an ordinary item, so the step still shows
    // something.
    const auto chest = IsChest(row) ? TableUnitChest::Instance()[static_cast<uint32_t>(row.reward[0])] : nullptr;
    if (step["FR_Chest"].Show(bool(chest)).Shown()) {
        step["SP_ChestIcon"].Picture(reward.isGet ? chest->icon + "_open" : chest->icon);
        step["FR_Chest"].GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(row.reward[0]);
    }
    Kit::ShowItem(step["FR_Reward"], chest ? 0 : row.reward[0], row.reward.at(1));
    for (const char* gift : { "FR_Reward", "FR_Chest" }) {
        // Only the id is kept for the tap, because the reward belongs to a list that is local to
        // Refresh.
        step[gift].Click([this, id = reward.id] { OnAwardClick(id); }).Dot(events.CanTake(reward));
    }
    Animator& pulse = *step["FR_Gift"].Get<Animator>();
    pulse.Play("beckon");
    // The animation is always started, and a speed of 0 holds it still when there is nothing to
    // take.
    pulse.SetSpeed(events.CanTake(reward) ? 1 : 0);
    step["SP_Finish"].Show(reward.isGet && !chest);
}

void UI_RankReward::OnAwardClick(int id)
{
    constexpr int kTakenAlready = 10131, kReachFirst = 530100; // language texts
    // The reward is looked up anew, so its state at the tap counts and not the one that was drawn.
    const auto reward = EventData::Instance().GetRankStarInfo(id);
    if (!reward) {
        return;
    }
    if (reward->isGet) {
        Kit::Say(Kit::Words(kTakenAlready));
    } else if (EventData::Instance().CanTake(*reward)) {
        Send([&] { NetManager::RequestRankStarAward(id, IsChest(*reward->DataRankStar()) ? 2 : 1); });
    } else {
        Kit::Say(Kit::Words(kReachFirst, LadderName(reward->DataRankStar()->groupId)));
    }
}
