/*
 * Lists the score awards for today's competition type and lets the player claim those his score
 * has reached. Every refresh reads his score and the awards taken anew, sorts the rows by claim
 * state and fills the list. A click only sends the request; the rows change when the award event
 * brings the next refresh.
 */
#include "screens/ranks/competition/CompetitionTargets.h"

#include "core/events/Ranks.h"
#include "features/ranks/CompetitionBattleType.h"
#include "features/ranks/CompetitionManager.h"
#include "net/requests/ChallengeRequests.h"
#include "tables/ranks/RankRewardTables.h"
#include "ui/kit/Kit.h"

namespace {

// The player's entry in today's ranking comes first; while he has none, the score kept by the
// manager stands in.
int TodaysScore()
{
    const CompetitionManager& competition = CompetitionManager::Instance();
    const auto own = competition.GetMyRankInfo(CompetitionManager::GetScoreType());
    return own ? own->score : competition.myScore;
}

Kit::Claim StateOf(const DataCompetitionAward* award)
{
    return Kit::ClaimOf(
        TodaysScore() >= award->score, CompetitionManager::Instance().HasTaken(static_cast<int>(award->id)));
}

bool SortScoreAward(const DataCompetitionAward* a, const DataCompetitionAward* b)
{
    // Pairs compare by state first, so the order of the groups is that of the enumerators in
    // Kit::Claim; within a group the smaller id leads.
    return std::pair(StateOf(a), a->id) < std::pair(StateOf(b), b->id);
}

}

void CompetitionTargets::Initialize()
{
    for (const char* wayOut : { "BT_Close", "SP_BgMask" }) {
        Ui(wayOut).Click([this] { Hide(); });
    }
}

void CompetitionTargets::OnShow()
{
    RefreshOn({ EID_CompetitionAwardUpdate });
    Kit::ScrollTo(Ui("Targets"));
}

void CompetitionTargets::Refresh()
{
    auto awards = TableCompetitionAward::Instance().GetListByType(CompetitionManager::GetScoreType());
    std::ranges::sort(awards, SortScoreAward);
    Kit::Fill(Ui("Targets"), std::move(awards), [this](View row, const DataCompetitionAward* award) {
        const Kit::Claim state = StateOf(award);
        row["LB_Name"].Text(Kit::Words(award->desId, award->score));
        // The bar's value is capped at the goal: a score of 120 against a goal of 100 is passed on
        // as 100 of 100.
        Kit::ShowProgress(row["SP_Progress"], std::min<int>(TodaysScore(), award->score), award->score);
        Kit::ShowItems(row["Grid"], award->award);
        row["BT_Get"].Show(state == Kit::Claim::Ready);
        row["BT_Get"].Click([this, id = static_cast<int>(award->id)] { OnScoreAwardClick(id); });
        row["BT_Getted"].Show(state == Kit::Claim::Taken);
        row["BT_CantGet"].Show(state == Kit::Claim::NotYet);
    });
}

void CompetitionTargets::OnScoreAwardClick(int id)
{
    Send([=] { NetManager::RequestCompetitionAward(static_cast<int>(CompetitionAward::Score), id); });
}
