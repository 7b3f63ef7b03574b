/*
 * Shows daily missions, season missions and the awards of the group ranking in three tabs.
 * Choosing a tab stores it in _missionType and paints from what Season() and the tables hold, so
 * the page is filled before a reply arrives. Opening asks for the missions, while the ranking is
 * requested when its tab is chosen and the stored one is too old. Claims use the same mission
 * request, with the mission's id.
 */
#include "screens/guild/city/CityMissionPage.h"

#include "net/requests/GuildWarRequests.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

bool SortMission(const DataGVGMission* a, const DataGVGMission* b)
{
    // False sorts before true, so missions not yet taken come first, and equal ones follow their
    // ids. If 1 is taken and 2 and 3 are not, the order is 2, 3, 1.
    return std::pair(Season().IsMissionTaken(*a), a->missionId) < std::pair(Season().IsMissionTaken(*b), b->missionId);
}

}

void CityMissionPage::Initialize()
{
    CityPopUp::Initialize();
    Tabs& tabs = Tabs::On(Ui());
    tabs.Add(Ui("BT_DailyMission"), [this] { Choose(CityWarCodes::kDaily); });
    tabs.Add(Ui("BT_SeasonMission"), [this] { Choose(CityWarCodes::kSeason); });
    tabs.Add(Ui("BT_RankReward"), [this] { Choose(kGroupAwards); });
}

void CityMissionPage::Open()
{
    Show();
    Tabs::On(Ui()).Select(0);
    // Sent with 0 in place of a mission's id, since nothing is being claimed here.
    NetManager::RequestGVGMissionUpdate(0);
    CityLook::TrackSection("award");
}

void CityMissionPage::Choose(int missionType)
{
    _missionType = missionType;
    RefreshMission();
    if (missionType != kGroupAwards) {
        Kit::ScrollTo(Ui("Scroll View"));
    } else if (CityLook::IsStale(Season().groupRequestTime, GVGManager::rankRetainSecond)) {
        NetManager::RequestGVGRankUpdate(CityWarCodes::kGroups);
    }
}

void CityMissionPage::RefreshMission()
{
    SetMissionButton(_missionType);
    if (_missionType == kGroupAwards) {
        ShowGroupAward();
    } else {
        ShowMission(_missionType);
    }
}

void CityMissionPage::SetMissionButton(int missionType)
{
    // Both dots are set whichever tab is open, so a reward waiting in the other one is still
    // announced.
    Ui("BT_DailyMission/Red_Point").Show(Season().CanShowMissionRedPoint(CityWarCodes::kDaily));
    Ui("BT_SeasonMission/Red_Point").Show(Season().CanShowMissionRedPoint(CityWarCodes::kSeason));
    Ui("Scroll View").Show(missionType != kGroupAwards);
    Ui("FR_RankList").Show(missionType == kGroupAwards);
}

void CityMissionPage::ShowMission(int missionType)
{
    auto missions = TableGVGMission::Instance().GetListByType(missionType);
    std::ranges::sort(missions, SortMission);
    Kit::Fill(Ui("Scroll View"), std::move(missions), [this](View row, const DataGVGMission* mission) {
        const int progress = Season().MissionProgress(*mission);
        row["LB_Mission"].Text(Kit::Words(mission->missionDes, mission->missionParam));
        // The display stops at the goal: 7 of 5 reads as 5 of 5. The claim below compares the full
        // progress.
        Kit::ShowProgress(row["LB_Count"], std::min<int>(progress, mission->missionParam), mission->missionParam);
        Kit::ShowItems(row["FR_Awards"], mission->awardList);
        Kit::ShowClaim(row["FR_Button"],
            Kit::ClaimOf(progress >= mission->missionParam, Season().IsMissionTaken(*mission)),
            [this, id = static_cast<int>(mission->missionId)] { OnMissionGetClick(id); });
    });
}

void CityMissionPage::ShowGroupAward()
{
    Kit::Fill(Ui("FR_RankList"), Season().groupRankList, [](View row, const Ptr<GVGRankInfo>& group) {
        row["LB_Rank"].Text(Kit::Words("第{0}名", group->rank));
        row["FR_Me"].Show(group->id == Season().myGvgGroup);
        row["LB_Score"].Number(group->score);
        row["LB_GroupName"].Text(GVGManager::GetGroupConfig(group->id).name);
        CityLook::ShowGroup(row["FR_GroupIcon"], group->id);
        const auto award = TableGVGGroupAward::Instance().GetDataByRank(group->rank);
        // A rank without an award row gets an empty list, which also avoids reading through a
        // missing row.
        Kit::ShowItems(row["FR_Awards"], award ? award->awardList : IntLists());
    });
}

void CityMissionPage::OnMissionGetClick(int missionId)
{
    // The id is captured by value, so the request doesn't depend on this call's parameter.
    Send([=] { NetManager::RequestGVGMissionUpdate(missionId); });
}
