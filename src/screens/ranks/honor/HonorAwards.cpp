/*
 * Lists the awards of the chosen honour list and lets the player claim them singly or together.
 * Refresh joins each table row with what RankAwardManager holds of it, sorts the result and draws
 * one row per award. A claim only sends a request and alters nothing held here, so the rows change
 * at the next Refresh. A second panel shows who has reached one award.
 */
#include "screens/ranks/honor/HonorPages.h"

#include "features/ranks/RankAwardManager.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/ranks/honor/HonorText.h"
#include "screens/ranks/honor/UI_HonorRank.h"
#include "tables/ranks/RankRewardTables.h"
#include "ui/kit/Kit.h"

/// An award as the panel lists it.
struct RankAwardStateInfo {
    const DataAllRankAward* data;
    int state; // an award that the server hasn't told of counts as taken
    std::optional<RankAwardInfo> firstPlayerInfo;
    bool isReachTask;

    // Without a first player on record an award counts as not reached, whatever its state. For a
    // reached one, state 0 gives ClaimOf(true, false) and any other state ClaimOf(true, true).
    Kit::Claim SortState() const
    {
        const bool reached = isReachTask && firstPlayerInfo;
        return Kit::ClaimOf(reached, reached && state != 0);
    }
};

namespace {

// The id comes last to settle ties, because std::ranges::sort doesn't keep the order of equal
// elements.
bool SortByAwardState(const RankAwardStateInfo& a, const RankAwardStateInfo& b)
{
    return std::tuple(a.SortState(), a.state, a.data->id) < std::tuple(b.SortState(), b.state, b.data->id);
}

}

void HonorAwards::Initialize()
{
    for (const char* wayOut : { "bg/BT_Close", "bg/SP_BgMask" }) {
        Ui(wayOut).Click([this] { Hide(); });
    }
}

void HonorAwards::OnShow()
{
    Ui("Fr_PlayerDetail").Hide();
    Start(DelayRefreshScroll(Ui("Awards")));
}

/// Once its rows have been laid out.
Routine HonorAwards::DelayRefreshScroll(View list)
{
    co_await Seconds(0.1f);
    Kit::ScrollTo(list);
}

void HonorAwards::Refresh()
{
    const RankAwardManager& honors = RankAwardManager::Instance();
    const HonorKind& kind = Owner<UI_HonorRank>().Kind();
    std::vector<RankAwardStateInfo> awards;
    for (const DataAllRankAward* row : TableAllRankAward::Instance().GetListRankAwardByType(kind.AwardKey())) {
        const auto id = static_cast<int>(row->id);
        awards.push_back({ row, honors.getRankAwardState.Get(id, RankAwardManager::kTaken),
            honors.GetReachFirstPlayer(id), honors.IsFirstReachTask(id) });
    }
    std::ranges::sort(awards, SortByAwardState);
    Ui("SP_Wood")["LB_Title"].Text(Kit::Words(kind.title));
    // Looking at the front alone is enough only while Ready sorts ahead of the other claims. It
    // has to happen after the sort and before Fill takes the vector over.
    Ui("BT_Onekey").Enable(!awards.empty() && awards.front().SortState() == Kit::Claim::Ready);
    Ui("BT_Onekey").Click([this, &kind] { OnClickGetAward(kind.AwardKey(), 0); });
    Kit::Fill(Ui("Awards"), std::move(awards), [this](View row, const auto& award) { ShowAward(row, award); });
}

void HonorAwards::ShowAward(View row, const RankAwardStateInfo& award)
{
    const DataAllRankAward& data = *award.data;
    const auto id = static_cast<int>(data.id);
    const Kit::Claim state = award.SortState();
    row["Lb_TitleName"].Text(Kit::Words(data.tipsId));
    row["Lb_Num"].Text(HonorText::Target(static_cast<HonorRankType>(data.type), data.unlock));
    Kit::ShowItem(row["FR_Banana"], data.award.at(0), data.award.at(1));
    row["Sp_Bg3"].Show(state == Kit::Claim::NotYet);
    // firstPlayerInfo is read without a check below, which relies on ClaimOf giving NotYet
    // whenever the award isn't reached.
    if (const View first = row["Sp_Bg2"].Show(state != Kit::Claim::NotYet); first.Shown()) {
        Kit::ShowHead(first["Head"], { award.firstPlayerInfo->userId });
        first["Head"].Click({});
        first["Lb_Playername"].Literal(award.firstPlayerInfo->name);
        first["Sp_Check"].Click([this, id] { OnClickLookPlayerInfo(id); });
    }
    row["Bt_Get"].Show(state == Kit::Claim::Ready).Dot(true).Click([this, id] { OnClickGetAward(0, id); });
    row["Bt_Unfinish"].Show(state == Kit::Claim::NotYet);
    row["Bt_Got"].Show(state == Kit::Claim::Taken);
}

// One of the two is 0: the button for all sends the list's key with id 0, a single row sends kind
// 0 with its own id.
void HonorAwards::OnClickGetAward(int kind, int id)
{
    Send([=] { NetManager::RequsetGetRankAward(kind, id); });
}

void HonorAwards::OnClickLookPlayerInfo(int id)
{
    Kit::Pop(Ui("Fr_PlayerDetail"));
    Kit::Fill(Ui("Reachers"), RankAwardManager::Instance().GetReachPlayer(id),
        [](View row, const RankAwardInfo& reacher, int index) {
            row["Lb_Title1"].Number(index + 1);
            Kit::ShowHead(row["Head"], { reacher.userId });
            row["Head"].Click({});
            row["Lb_Playername"].Literal(reacher.name);
            row["Lb_Time"].Text(DateTime(reacher.reachTime).ToString());
        });
    Start(DelayRefreshScroll(Ui("Reachers")));
}
