#include "screens/ranks/UI_RankReward.h"

#include "core/player/PlayerData.h"
#include "features/events/EventData.h"
#include "net/NetManager.h"
#include "screens/versus/ranked/GradeLook.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kHighestGrade = 31; // of the table; cups go on beyond it

bool IsChest(const DataRankStar& row) { return row.reward.at(0) > 1000 && row.reward[0] < 2000; }

std::string LadderName(int group)
{
    return GradeLook::Name(std::min(group, kHighestGrade))
        + (group > kHighestGrade ? ToText(group - kHighestGrade + 1) : "");
}

}

void UI_RankReward::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_RankStarUpdate });
    Screen::OnPanelOpen(param);
    const auto showFocus = [this] { Kit::ScrollTo(Ui("Ladder"), std::max(_focus - 1, 0)); };
    Ui("BT_LeftBack").Click(showFocus);
    showFocus();
}

void UI_RankReward::Refresh()
{
    const EventData& events = EventData::Instance();
    const int grade = events.GetPlayerGradeId(), limit = TableRankStar::Instance().GetLimitGradeId();
    std::vector<RankStarInfo> steps;
    std::ranges::copy_if(events.rankStarList, std::back_inserter(steps), [=](const RankStarInfo& each) {
        return each.DataRankStar() && (grade >= limit || each.DataRankStar()->groupId <= limit);
    });
    const auto reached = static_cast<int>(
        std::ranges::count_if(steps, [=](const RankStarInfo& each) { return each.DataRankStar()->groupId <= grade; }));
    _focus = events.isCanGetRankStarReward() ? events.GetRankStarRewardIndex() : reached;
    Kit::Fill(Ui("Ladder"), std::move(steps),
        [=, this](View step, const RankStarInfo& reward, int i) { ShowReward(step, reward, i == reached); });
}

void UI_RankReward::ShowReward(View step, const RankStarInfo& reward, bool isNext)
{
    constexpr int kStarsMissing = 530103, kPointsPerStar = 100; // a language text
    const EventData& events = EventData::Instance();
    const DataRankStar& row = *reward.DataRankStar();
    const int group = row.groupId;
    step["SP_GroupIcon"].Picture(group > kHighestGrade ? events.GetIconByGrade(group) : GradeLook::Cup(group));
    step["LB_GroupName"].Text(LadderName(group));
    Kit::ShowProgress(step["FR_Slider"], ToInt(events.WayToGrade(group) * 100), 100);
    step["FR_Slider"]["LB_Num"].Hide();
    const int missing = events.GetStarCountByGrade(group) - PlayerData::Instance().Bestscore / kPointsPerStar;
    step["LB_Position"].Show(isNext).Text(Kit::Words(kStarsMissing, missing));
    const auto chest = IsChest(row) ? TableUnitChest::Instance()[static_cast<uint32_t>(row.reward[0])] : nullptr;
    if (step["FR_Chest"].Show(bool(chest)).Shown()) {
        step["FR_Chest"].Picture(chest->icon);
    }
    Kit::ShowItem(step["FR_Reward"], chest ? 0 : row.reward[0], row.reward.at(1));
    const auto take = [this, id = reward.id] { OnAwardClick(id); };
    Kit::ShowClaim(step["Claim"], Kit::ClaimOf(group <= events.GetPlayerGradeId(), reward.isGet), take);
}

void UI_RankReward::OnAwardClick(int id)
{
    const auto reward = EventData::Instance().GetRankStarInfo(id);
    if (reward && EventData::Instance().CanTake(*reward)) {
        Send([&] { NetManager::Instance().RequestRankStarAward(id, IsChest(*reward->DataRankStar()) ? 2 : 1); });
    }
}
