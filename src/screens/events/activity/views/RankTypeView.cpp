/*
 * Shows an activity's rewards by rank and its ranking, in short at the side and in full in a
 * pop-up. Choosing a tab sets isRankAward, which later steps consult, and hides the ranking parts.
 * Rewards are then filled from the tables at once, while the ranking is requested and drawn from
 * PlayerEvents when the update event arrives.
 */
#include "screens/events/activity/views/RankTypeView.h"

#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "features/events/activity/ActivityParams.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/TableContainer.h"

namespace {

constexpr int kRankAwardTab = 0, kRankingTab = 1;

template <class T> std::vector<T> FirstOf(std::vector<T> all, size_t most)
{
    // The smaller size is taken because resize would otherwise pad a short list with empty
    // entries: 3 entries with a limit of 8 stay 3.
    all.resize(std::min(all.size(), most));
    return all;
}

}

void RankTypeView::SetSelectType(RankType type)
{
    if (std::exchange(_selectType, type) != type) {
        // Runs the current tab's handler again, since both rewards and ranking depend on SubType,
        // which is derived from the type.
        onLeftSelectIndex(_container->SelectIndex());
    }
}

void RankTypeView::Init()
{
    const View popUps = Centre()["FR_PopUps"];
    Side("FR_Goal/BT_Detail").Click([this] { onClickOpenDetailView(); });
    Ui("BT_Close").Click([popUps] { popUps.Hide(); });
    popUps["SP_MAsk"].Click([popUps] { popUps.Hide(); });
    _container->OnSelectIndexChanged.Add(Callback<int>::Of<&RankTypeView::onLeftSelectIndex>(this));
}

void RankTypeView::OnPanelOpen()
{
    Listen(EID_UpdateRankActivityList, EventCallBack::Of<&RankTypeView::updateRankView>(this));
    const int first = _lead == Lead::Ranking ? kRankingTab : kRankAwardTab;
    if (first == kRankingTab && Side("FR_List/FR_Rank").Shown()) {
        AskForRanking(); // what it shows already stays until then
        return;
    }
    _container->SetIndexNoToEvent(first);
    // Calling the handler directly fills the tab even where the index was already the selected
    // one.
    onLeftSelectIndex(first);
}

std::vector<const DataEvent16Mail*> RankTypeView::GetConfig() const
{
    const auto entry = TableMainActivity::Instance().GetCurRankData(_eventType);
    return entry ? TableEvent16Mail::Instance().GetListByType(_eventType, SubType(), entry->Group)
                 : std::vector<const DataEvent16Mail*>();
}

void RankTypeView::onLeftSelectIndex(int index)
{
    // Any index but the ranking tab's counts as rewards.
    isRankAward = index != kRankingTab;
    Side("FR_Award").Show(isRankAward);
    Side("FR_List/FR_Rank").Hide();
    Side("FR_MyRank").Hide();
    Side("FR_Goal/BT_Detail").Hide();
    if (isRankAward) {
        ShowSampleRankAward();
    }
    // With the ranking in the lead, the player's own rank may stand below the rewards too, so it
    // is requested on both tabs.
    if (!isRankAward || _lead == Lead::Ranking) {
        AskForRanking();
    }
}

void RankTypeView::AskForRanking() { NetManager::GetRankActivity(_eventType, SubType(), false); }

void RankTypeView::updateRankView(Maybe<EventParam> param)
{
    constexpr size_t kRewardsAboveOwnRank = 5; // more of them take its place
    // An answer about the player alone leaves the list as it is. The tab is tested again because
    // he may have changed to the rewards while the answer was on its way.
    if (const auto rank = param.As<RankParam>(); rank && !rank->onlyme && !isRankAward) {
        ShowSampleRank();
    }
    // On the rewards tab his own rank needs room: 5 rewards leave it, 6 do not.
    if (!isRankAward || (_lead == Lead::Ranking && GetConfig().size() <= kRewardsAboveOwnRank)) {
        ShowMyRank();
    }
}

void RankTypeView::ShowSampleRankAward()
{
    constexpr size_t kShown = 8;
    Kit::Fill(Side("FR_Award"), FirstOf(GetConfig(), kShown), ShowRankAwardItem);
}

void RankTypeView::ShowSampleRank()
{
    constexpr size_t kShown = 5;
    const auto& ranking = PlayerEvents::Instance().RankActivityDataList;
    const View list = Side("FR_List/FR_Rank").Show();
    Kit::Fill(list["Grid"], FirstOf(ranking, kShown), showRankItem);
    list["LB_Tips"].Show(ranking.empty());
}

void RankTypeView::ShowRankAwardItem(View row, const DataEvent16Mail* reward)
{
    const int first = reward->Rank.at(0), last = reward->Rank.at(1);
    // A reward for ranks 1 to 1 names a single place, one for 4 to 10 a range.
    row["LB_Rank"].Text(first == last ? Kit::Words("第{0}名", first) : Kit::Words("第{0}-{1}名", first, last));
    row["LB_Award"].Text(Kit::ItemName(reward->award.at(0)));
    row["LB_Num"].Text(Format("x{0}", reward->award.at(1)));
}

void RankTypeView::showRankItem(View row, const Ptr<PlayerEvents::RankActivityData>& record)
{
    const int rank = record->RankId;
    row["First"].Show(rank == 1);
    row["Second"].Show(rank == 2);
    row["Third"].Show(rank == 3);
    // Ranks 1 to 3 have marks of their own; the number stands in for them from 4 on, and also for
    // 0.
    row["LB_Rank"].Show(rank < 1 || rank > 3).Number(rank);
    row["LB_Name"].Literal(record->Name);
    row["LB_Score"].Number(record->Score);
}

void RankTypeView::ShowMyRank()
{
    constexpr int kLastListed = 100;
    const auto& mine = *PlayerEvents::Instance().MyRankActivityData;
    // Ranks 1 to 100 count as listed; 0 or 101 shows the "not on the list" label instead of a
    // number.
    const bool listed = mine.RankId >= 1 && mine.RankId <= kLastListed;
    const View own = Side("FR_MyRank").Show();
    Side("FR_Goal/BT_Detail").Show();
    own["LB_Integral"].Number(mine.Score);
    own["LB_NotOn"].Show(!listed);
    own["LB_Rank"].Show(listed).Number(mine.RankId);
}

void RankTypeView::onClickOpenDetailView()
{
    // Where the ranking leads, the button opens the ranking even from the rewards tab.
    const bool awards = isRankAward && _lead != Lead::Ranking;
    ActivityPages::ShowDetail(Centre(), "FR_Rank&Award");
    Ui("Scroll View_award").Show(awards);
    Ui("Scroll View").Show(!awards);
    Ui("LB_NoPlayer").Show(!awards && PlayerEvents::Instance().RankActivityDataList.empty());
    awards ? ShowRankAwardList() : ShowRankList();
}

void RankTypeView::ShowRankAwardList() { Kit::Fill(Ui("Scroll View_award"), GetConfig(), ShowRankAwardItem); }

void RankTypeView::ShowRankList()
{
    Kit::FillLong(Ui("Scroll View"), PlayerEvents::Instance().RankActivityDataList, showRankItem);
    Kit::ScrollTo(Ui("Scroll View"));
}
