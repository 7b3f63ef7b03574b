#include "screens/events/pass/PassPages.h"

#include "core/player/GuildRecords.h"
#include "core/player/PlayerData.h"
#include "screens/OpenScreen.h"
#include "screens/events/pass/UI_UserTokenPanel.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"

namespace {

constexpr int kTimesDone = 450505, kWeek = 450506, kUltimateDone = 450507, kPaidPackHasMore = 450600; // texts
constexpr uint32_t kWeeklyPacks = 10163; // a setting: the free pack's experience, and the paid one's

template <class Param> Ptr<Param> WithFirstValue(int Param::*field, const std::vector<std::string>& values)
{
    if (values.empty()) {
        return nullptr;
    }
    auto param = MakePtr<Param>();
    (*param).*field = NumberOr(values.front());
    return param;
}

void GoToMission(EUIResID screen, const std::vector<std::string>& values)
{
    constexpr int kFriendList = 4;
    if (!Util::IsCanSkipToPanel(screen)) {
        return;
    }
    const auto& guild = PlayerData::Instance().myGuildData;
    if (screen == UIID_MyFriend) {
        auto param = MakePtr<FriendEventParam>();
        param->paramArr = { kFriendList };
        OpenScreen(FriendView, param);
    } else if (screen == UIID_Guild || screen == UIID_GuildList) {
        guild && guild->id > 0 ? OpenScreen(UIID_Guild, WithFirstValue(&OpenGuildParam::type, values))
                               : OpenScreen(UIID_GuildList);
    } else if (screen == UIID_ShopNew) {
        OpenScreen(screen, WithFirstValue(&OpenUIShopNewParam::tag, values));
    } else {
        OpenScreen(screen);
    }
}

}

void UI_UserTokenMissionView::Initialize()
{
    for (const auto& [button, step] : { std::pair { "BT_Last", 1 }, { "BT_Next", -1 } }) {
        Ui(button).Click([this, step] {
            _weeksBack += step;
            Refresh();
        });
    }
    for (const char* button : { "BT_FinalMission", "BT_FinalMissionBack" }) {
        Ui(button).Click([this] {
            _ultimate = !_ultimate;
            Refresh();
        });
    }
}

void UI_UserTokenMissionView::OnShow()
{
    PassPage::OnShow();
    _weeksBack = 0;
    _ultimate = mReadyToShowPanel = false;
}

void UI_UserTokenMissionView::Refresh()
{
    const std::vector<UserTokenUltimateMission>& ultimate = Token().UltimateMissions;
    Ui("LB_MissionExp").Text(Format("{0}/{1}", Token().WeeklyExp, Token().WeeklyMaxMissionExp));
    Ui("FR_Weekly").Show(!_ultimate);
    Ui("FR_Ultimate").Show(_ultimate);
    Ui("BT_FinalMission")
        .Text(Kit::Words(
            kUltimateDone, std::ranges::count_if(ultimate, &UserTokenUltimateMission::IsCompleted), ultimate.size()))
        .Dot(std::ranges::any_of(ultimate, &UserTokenUltimateMission::Waits));
    _ultimate ? RefreshList() : DisplayListByWeek();
    RefreshExpBtn();
}

void UI_UserTokenMissionView::DisplayListByWeek()
{
    const auto& weeks = Token().WeeklyMissions;
    const int last = std::max(static_cast<int>(weeks.size()) - 1, 0);
    _weeksBack = std::clamp(_weeksBack, 0, last);
    const int week = last - _weeksBack;
    Ui("LB_Week").Text(Kit::Words(kWeek, week + 1));
    Ui("BT_Last").Show(week > 0);
    Ui("BT_Next").Show(week < last);
    Kit::Fill(Ui("ScrollView_Normal"), weeks.empty() ? std::vector<UserTokenWeeklyMission>() : weeks[week],
        [this](View row, const UserTokenWeeklyMission& mission) {
            row["LB_MissionName"].Text(Kit::Words(mission.MissionName));
            row["LB_MissionDes"].Text(Kit::Words(mission.MissionExplain, mission.TotalCount, mission.CurrentCount));
            row["LB_ExpNum"].Number(mission.Exp);
            row["LB_Count"].Text(Kit::Words(kTimesDone, mission.CompletedCount));
            row["BT_GetExp"]
                .Show(mission.SkipMode.first != UIID_Begin && _weeksBack == 0)
                .Click([skip = mission.SkipMode] { GoToMission(skip.first, skip.second); });
        });
}

void UI_UserTokenMissionView::RefreshExpBtn()
{
    const bool normal = !Token().IsPaid(), taken = Token().WeeklyPackTaken();
    Ui("LB_PackExp").Text(Kit::Words("每周经验包 +{0}", Setting(kWeeklyPacks, normal ? 0 : 1)));
    Kit::ShowClaim(Ui("BT_ExpPack"), Kit::ClaimOf(true, taken),
        [this, normal] { mReadyToShowPanel = Send([normal] { UserTokenService::GetWeeklyExp(normal); }) && normal; });
    if (taken && std::exchange(mReadyToShowPanel, false)) {
        const int more = Setting(kWeeklyPacks, 1) - Setting(kWeeklyPacks, 0);
        Owner<UI_UserTokenPanel>().Advertise("FR_ShowTokenExpPack")["LB_Des"].Text(Kit::Words(kPaidPackHasMore, more));
    }
}

void UI_UserTokenMissionView::RefreshList()
{
    Ui("LB_MissionTime").Text(SeasonEnd());
    Kit::Fill(
        Ui("ScrollView_Special"), Token().UltimateMissions, [this](View card, const UserTokenUltimateMission& mission) {
            card["LB_MissionName"].Text(Kit::Words(mission.MissionName));
            card["LB_MissionDes"].Text(Kit::Words(mission.MissionExplain, mission.CurrentCount, mission.TotalCount));
            Kit::ShowItems(card["Awards"], mission.Rewards);
            const Callback<> go = [screen = mission.SkipMode] { OpenScreen(screen); };
            Kit::ShowClaim(
                card["Claim"], Kit::ClaimOf(mission.IsCompleted, mission.HasTaken),
                [this, id = mission.MissionID] { Send([id] { UserTokenService::TakeUltimateReward(id); }); },
                mission.SkipMode != UIID_Begin ? go : Callback<>());
        });
}
