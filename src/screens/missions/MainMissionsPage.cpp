/*
 * Lists the main missions with their progress, awards and a claim button. Refresh takes a copy of
 * the manager's list, drops what may not be shown, sorts by the state of the claim and hands the
 * rest to FillMission. A tap either requests the award or jumps to the place where the mission is
 * played. The claim only sends a request; the rows are rebuilt on EID_MainMissionUpdate.
 */
#include "screens/missions/MainMissionsPage.h"

#include "features/events/EventData.h"
#include "features/missions/MissionManager.h"
#include "net/requests/MissionRequests.h"
#include "settings/GameDefines.h"
#include "tables/missions/MissionTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/text/FixedText.h"

namespace {

// FillMission reads the mission's row and its awards without a test of its own, so missions
// without a row or without awards have to be dropped here. Of the awards only the first decides
// about hiding.
bool IsMainMissionListed(const MainMissionInfo& mission)
{
    constexpr int kFirstHidden = 90001, kLastHidden = 90004; // awards that the store's review must not see
    const auto row = mission.MissionData();
    return row && !row->missionAward.empty()
        && !(GameDefines::APPLE_AUDIT && row->missionAward[0] >= kFirstHidden && row->missionAward[0] <= kLastHidden);
}

}

void MainMissionsPage::RefreshMainMissionUI()
{
    std::vector<MainMissionInfo> missions = MissionManager::Instance().mainMissionList;
    std::erase_if(missions, std::not_fn(IsMainMissionListed));
    // Missions in the same state keep the order that the manager gave them.
    std::ranges::stable_sort(
        missions, {}, [](const MainMissionInfo& each) { return Kit::ClaimOf(each.Finished(), each.isGetAward); });
    Kit::Fill(Ui("Targets"), missions, [this](View row, const MainMissionInfo& mission) { FillMission(row, mission); });
}

void MainMissionsPage::FillMission(View row, const MainMissionInfo& mission)
{
    constexpr int kLevel = 2, kGrade = 3, kAlreadyTaken = 530259;
    const DataMissionMain& data = *mission.MissionData();
    const int type = data.missionType;
    row["SP_Kind"].Picture(type == kGrade ? "icon-grade" : type == kLevel ? "icon-role" : "icon-island");
    row["LB_MainTargetName"].Text(Util::WordsOf(data.missionName));
    row["LB_Des"].Text(Util::WordsOf(data.missionDes));
    // Other kinds cap the step at the target, so 12 of 10 reads 10 of 10. For a grade both numbers
    // are turned into scores instead, and the step is not capped here.
    const auto shown = [&](int value) {
        return type == kGrade ? EventData::Instance().GetPlayerScore(value) : std::min(value, mission.Target());
    };
    const int step = shown(mission.step), target = shown(mission.Target());
    Kit::ShowProgress(row["FR_Value"].Show(!mission.Finished()), step, target);
    Kit::ShowProgress(row["FR_ValueMax"].Show(mission.Finished()), step, target);
    Kit::ShowItems(row["Awards"], { data.missionAward });
    // The callbacks hold copies of the id, place and parameter, because the locals of this call
    // are gone when the tap comes.
    Kit::ShowClaim(
        row["Claim"], Kit::ClaimOf(mission.Finished(), mission.isGetAward),
        [this, id = mission.missionId] { OnGetClick(id); },
        [this, place = data.skip, param = data.skipParam] { OnMainSkipClick(place, param); });
    row["BT_Finish"].Click([] { Kit::Say(Kit::Words(kAlreadyTaken)); });
}

void MainMissionsPage::OnGetClick(int missionId)
{
    Send([missionId] { NetManager::RequestMainMissionAward(missionId); });
}

void MainMissionsPage::OnMainSkipClick(const std::string& place, int param)
{
    // The panel closes only if the jump reports success; otherwise the player stays on the list.
    if (Util::SkilCommonFunction(place, param, -1)) {
        UIFactory::Instance().PopGamePanel(UIID_MissionAndAchieve);
    }
}
