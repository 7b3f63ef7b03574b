#include "screens/missions/UI_MissionAndAchieve.h"

#include "features/events/EventData.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/MissionManager.h"
#include "features/missions/ResourceBackManager.h"
#include "net/NetManager.h"
#include "screens/missions/RetrieveView.h"
#include "screens/missions/UI_Achieve.h"
#include "screens/missions/UI_Mission.h"
#include "settings/GameDefines.h"
#include "tables/missions/MissionTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/text/FixedText.h"

namespace {

enum MissionTab { kDailyTab, kAchievementsTab, kMainTab, kBuyBackTab };

class MainMissionsPage final : public Page {
    void OnShow() override { RefreshOn({ EID_MainMissionUpdate }); }

    void Refresh() override
    {
        std::vector<MainMissionInfo> missions = MissionManager::Instance().mainMissionList;
        std::erase_if(missions, [](const MainMissionInfo& mission) { return !IsListed(mission); });
        Kit::Fill(Ui("Targets"), missions, [this](View row, const MainMissionInfo& mission) { Fill(row, mission); });
    }

    static bool IsListed(const MainMissionInfo& mission)
    {
        constexpr int kFirstHidden = 90001, kLastHidden = 90004; // awards that the store's review must not see
        const auto row = mission.MissionData();
        return row && !row->missionAward.empty()
            && !(GameDefines::APPLE_AUDIT && row->missionAward[0] >= kFirstHidden
                && row->missionAward[0] <= kLastHidden);
    }

    void Fill(View row, const MainMissionInfo& mission)
    {
        constexpr int kGrade = 3;
        const DataMissionMain& data = *mission.MissionData();
        const auto shown = [&](int value) {
            return data.missionType == kGrade ? EventData::Instance().GetPlayerScore(value) : value;
        };
        row["LB_MainTargetName"].Text(Util::WordsOf(data.missionName));
        row["LB_Des"].Text(Util::WordsOf(data.missionDes));
        Kit::ShowProgress(row["FR_Value"], shown(mission.step), shown(mission.Target()));
        Kit::ShowItems(row["Awards"], { data.missionAward });
        Kit::ShowClaim(
            row["Claim"], Kit::ClaimOf(mission.Finished(), mission.isGetAward),
            [this, id = mission.missionId] { Send([id] { NetManager::Instance().RequestMainMissionAward(id); }); },
            [this, skip = data.skip, param = data.skipParam] {
                if (Util::SkilCommonFunction(skip, param, -1, {})) {
                    Owner<UI_MissionAndAchieve>().Close();
                }
            });
        row["BT_Finish"].Click([] { Kit::Say(Kit::Words(530259)); });
    }
};

bool DailyAwardWaits()
{
    return MissionManager::Instance().IsCanGetMissoinAward() || MissionManager::Instance().IsCanGetLivenessAward();
}

bool AchievementWaits() { return AchievementManager::Instance().GetCanGetRewardAchievementCount() > 0; }

MissionTab FirstTabWithAward()
{
    if (DailyAwardWaits()) {
        return kDailyTab;
    }
    if (MissionManager::Instance().IsCanGetMainMissionAward()) {
        return kMainTab;
    }
    return AchievementWaits() ? kAchievementsTab : kDailyTab;
}

}

void UI_MissionAndAchieve::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<UI_Mission>(Ui("BT_Mission"), "UI_Mission");
    tabs.Add<UI_Achieve>(Ui("BT_Achieve"), "UI_Achieve");
    tabs.Add<MainMissionsPage>(Ui("BT_MainTarget"), "UI_MainTarget");
    tabs.Add<RetrieveView>(Ui("BT_Retrieve"), "UI_Retrieve");
}

void UI_MissionAndAchieve::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_RefreshMissionUI, EID_RefreshLiveness, EID_UpdateAchievements, EID_MainMissionUpdate,
        EID_ResourceBack, EID_MissionRepoint });
    const auto wanted = param.As<MissionOrAndAchievePram>();
    const bool named = wanted && wanted->type > kDailyTab && wanted->type <= kBuyBackTab;
    Tabs::On(Ui("FR_Pages")).Select(named ? wanted->type - 1 : FirstTabWithAward());
    Screen::OnPanelOpen(param);
}

void UI_MissionAndAchieve::OnShow()
{
    Screen::OnShow();
    Refresh();
}

void UI_MissionAndAchieve::Refresh()
{
    const bool allBought = ResourceBackManager::Instance().HasAllBuy();
    Ui("BT_Mission").Dot(DailyAwardWaits());
    Ui("BT_Achieve").Dot(AchievementWaits());
    Ui("BT_MainTarget").Dot(MissionManager::Instance().IsCanGetMainMissionAward());
    Ui("BT_Retrieve").Show(!allBought).Dot(MainFastShowManager::Instance().IsResourceBackHasRed());
    if (Tabs& tabs = Tabs::On(Ui("FR_Pages")); allBought && tabs.Selected() == kBuyBackTab) {
        tabs.Select(kDailyTab);
    }
}
