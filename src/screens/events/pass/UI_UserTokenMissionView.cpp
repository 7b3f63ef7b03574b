/*
 * Shows the pass's missions, week by week or for the whole season, along with the weekly pack of
 * experience. UI_UserTokenMissionView makes one of the two list pages active, and each list calls
 * its Display to change to the other. The chosen week is kept in the owning UI_UserTokenView, so a
 * redraw of the list returns to it. Packs and season rewards are claimed through Send, and the
 * missions' buttons lead to the screens where they are done.
 */
#include "screens/events/pass/PassPages.h"

#include "engine/effect/Animator.h"
#include "features/guild/club/MyGuild.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"

namespace {

constexpr int kTimesDone = 450505, kWeek = 450506, kUltimateDone = 450507, kPaidPackHasMore = 450600; // texts
constexpr uint32_t kWeeklyPacks = 10163; // a setting: the free pack's experience, and the paid one's
constexpr float kWiggleSpeed = 8; // of a pack that waits

// The member pointer settles both the type of the parameter and the field that takes the first
// value; further values are ignored. An empty list gives null, which goes to OpenScreen in place
// of a parameter.
template <class Param> Ptr<Param> WithFirstValue(int Param::* field, const std::vector<std::string>& values)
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
    if (screen == UIID_MyFriend) {
        auto param = MakePtr<FriendEventParam>();
        param->paramArr = { kFriendList };
        OpenScreen(FriendView, param);
    } else if (screen == UIID_Guild || screen == UIID_GuildList) {
        // Whichever of the two guild screens a mission names, membership decides: a player with a
        // guild goes to its screen, with the first value as the type, and one without goes to the
        // list.
        MyGuild::Exists() ? OpenScreen(UIID_Guild, WithFirstValue(&OpenGuildParam::type, values))
                          : OpenScreen(UIID_GuildList);
    } else if (screen == UIID_ShopNew) {
        OpenScreen(screen, WithFirstValue(&OpenUIShopNewParam::tag, values));
    } else {
        OpenScreen(screen);
    }
}

}

void UI_UserTokenMissionView::OnShow()
{
    PassPage::OnShow();
    // A claim left over from an earlier showing is forgotten, so that it cannot bring up the
    // advertisement now.
    mReadyToShowPanel = false;
}

void UI_UserTokenMissionView::Display(MissionTypes type)
{
    Kit::PageOf<UI_UserTokenMissionWeeklyView>(Ui(), "FR_Weekly").GetNode().SetActive(type == MissionTypes::Weekly);
    Kit::PageOf<UI_UserTokenMissionUltimateView>(Ui(), "FR_Ultimate")
        .GetNode()
        .SetActive(type == MissionTypes::Ultimate);
}

void UI_UserTokenMissionView::RefreshExpBtn()
{
    const bool normal = !Token().IsPaid(), taken = Token().WeeklyPackTaken();
    Ui("FR_ExpPack").Show(normal || !taken); // the free pack stays with its mark; the paid one goes
    const int free = Setting(kWeeklyPacks, 0), paid = Setting(kWeeklyPacks, 1);
    // With packs of, say, 100 and 300, an unpaid pass shows 100. A paid one shows 300, or 200 if
    // the free pack was already taken, as only the difference is still to come.
    Ui("LB_PackExp")
        .Text(Kit::Words("每周经验包 +{0}",
            normal                                ? free
                : Token().NormalWeeklyExpFinished ? paid - free
                                                  : paid));
    Ui("SP_ExpPackIcon").Get<Animator>()->SetSpeed(taken ? 0 : kWiggleSpeed);
    // Just one of the two buttons shows, depending on whether the pass is paid, and each asks for
    // its own pack.
    Kit::ShowClaim(Ui("BT_ExpPack").Show(normal).Dot(!taken), Kit::ClaimOf(true, taken), [this] { GetNormalExp(); });
    Ui("BT_ExpPack_Type_2").Show(!normal).Dot(!taken).Click([this] { GetUpgradeExp(); });
}

void UI_UserTokenMissionView::GetNormalExp()
{
    // Only the free pack sets the flag, from what Send returns; OnNormalWeeklyExpFinishedChange
    // uses it up.
    mReadyToShowPanel = Send([] { UserTokenService::GetWeeklyExp(true); });
}

void UI_UserTokenMissionView::GetUpgradeExp()
{
    Send([] { UserTokenService::GetWeeklyExp(false); });
}

void UI_UserTokenMissionView::OnNormalWeeklyExpFinishedChange()
{
    RefreshExpBtn();
    // The flag is cleared whatever the outcome, so one claim leads to one advertisement at most. A
    // change without a claim before it, or one back to not taken, shows none.
    if (std::exchange(mReadyToShowPanel, false) && Token().NormalWeeklyExpFinished) {
        const int more = Setting(kWeeklyPacks, 1) - Setting(kWeeklyPacks, 0);
        Owner<UI_UserTokenView>().Advertise("FR_ShowTokenExpPack")["LB_Des"].Text(Kit::Words(kPaidPackHasMore, more));
    }
}

void UI_UserTokenMissionWeeklyView::Initialize()
{
    Ui("BT_Last").Click([this] { DisplayListByWeek(mWeek - 1); });
    Ui("BT_Next").Click([this] { DisplayListByWeek(mWeek + 1); });
    Ui("BT_FinalMission").Click([this] {
        Owner<UI_UserTokenMissionView>().Display(UI_UserTokenMissionView::MissionTypes::Ultimate);
    });
}

void UI_UserTokenMissionWeeklyView::Refresh()
{
    OnWeeklyExpChange();
    DisplayListByWeek(Owner<UI_UserTokenView>().Week);
    RefreshToUltimtatebtn();
}

void UI_UserTokenMissionWeeklyView::OnWeeklyExpChange()
{
    Ui("FR_Top/LB_MissionExp").Text(Format("{0}/{1}", Token().WeeklyExp, Token().WeeklyMaxMissionExp));
}

void UI_UserTokenMissionWeeklyView::RefreshToUltimtatebtn()
{
    const std::vector<UserTokenUltimateMission>& ultimate = Token().UltimateMissions;
    const auto done = std::ranges::count_if(ultimate, &UserTokenUltimateMission::IsCompleted);
    Ui("BT_FinalMission")
        .Text(Kit::Words(kUltimateDone, done, ultimate.size()))
        .Dot(std::ranges::any_of(ultimate, &UserTokenUltimateMission::Waits));
}

void UI_UserTokenMissionWeeklyView::DisplayListByWeek(int index)
{
    const auto& weeks = Token().WeeklyMissions;
    const int last = std::max(static_cast<int>(weeks.size()) - 1, 0);
    // The index is stored as it came, so a negative one goes on meaning the latest week even after
    // another is added. mWeek holds the real place: with four weeks, -1 and 7 both give 3.
    Owner<UI_UserTokenView>().Week = index;
    mWeek = index < 0 ? last : std::min(index, last);
    Ui("LB_Week").Text(Kit::Words(kWeek, mWeek + 1));
    // Hidden at the first week, where mWeek - 1 would be -1 and jump to the latest week instead.
    Ui("BT_Last").Show(mWeek > 0);
    Ui("BT_Next").Show(mWeek < last);
    // With no weeks at all, last and mWeek are both 0, and the empty list keeps weeks[0] from
    // being read.
    Kit::Fill(Ui("ScrollView_Normal"), weeks.empty() ? std::vector<UserTokenWeeklyMission>() : weeks[mWeek],
        [this, last](View row, const UserTokenWeeklyMission& mission) {
            row["LB_MissionName"].Text(Kit::Words(mission.MissionName));
            row["LB_MissionDes"].Text(Kit::Words(mission.MissionExplain, mission.TotalCount, mission.CurrentCount));
            row["LB_ExpNum"].Number(mission.Exp);
            row["LB_Count"].Text(Kit::Words(kTimesDone, mission.CompletedCount));
            // UIID_Begin stands for no screen, so such a mission gets no button, and neither do
            // those of past weeks. The target is copied because the handler runs long after this
            // row was filled.
            row["BT_GetExp"]
                .Show(mission.SkipMode.first != UIID_Begin && mWeek == last)
                .Click([skip = mission.SkipMode] { GoToMission(skip.first, skip.second); });
        });
}

void UI_UserTokenMissionUltimateView::Initialize()
{
    Ui("BT_FinalMissionBack").Click([this] {
        Owner<UI_UserTokenMissionView>().Display(UI_UserTokenMissionView::MissionTypes::Weekly);
    });
}

void UI_UserTokenMissionUltimateView::Refresh()
{
    OnEndTimeChange();
    RefreshList();
}

void UI_UserTokenMissionUltimateView::OnEndTimeChange() { Ui("LB_MissionTime").Text(SeasonEnd()); }

void UI_UserTokenMissionUltimateView::RefreshList()
{
    Kit::Fill(
        Ui("ScrollView_Special"), Token().UltimateMissions, [this](View card, const UserTokenUltimateMission& mission) {
            card["LB_MissionName"].Text(Kit::Words(mission.MissionName));
            card["LB_MissionDes"].Text(Kit::Words(mission.MissionExplain, mission.CurrentCount, mission.TotalCount));
            Kit::ShowItems(card["Awards"], mission.Rewards);
            // The target is a bare screen id without values, so it is opened without GoToMission.
            // For UIID_Begin an empty callback is passed instead.
            const Callback<> go = [screen = mission.SkipMode] { OpenScreen(screen); };
            Kit::ShowClaim(
                card["Claim"], Kit::ClaimOf(mission.IsCompleted, mission.HasTaken),
                [this, id = mission.MissionID] { Send([id] { UserTokenService::TakeUltimateReward(id); }); },
                mission.SkipMode != UIID_Begin ? go : Callback<>());
        });
}
