/*
 * Runs the honour rank screen, which switches between the cards of all leaders and the detail of
 * one list with its awards. A click on a card or tab ends in Choose, which sets _kind, draws what
 * is already held and asks the server only when needed; the answers come back as events that
 * redraw the page on show. The pages read the chosen kind from here. Choose must have run before
 * anything uses _kind, so the event handlers first test whether the detail is visible.
 */
#include "screens/ranks/honor/UI_HonorRank.h"

#include "core/events/Guild.h"
#include "core/events/Ranks.h"
#include "core/player/PlayerUnits.h"
#include "engine/controls/ScrollView.h"
#include "engine/layout/Layout.h"
#include "features/ranks/RankAwardManager.h"
#include "net/requests/ChallengeRequests.h"
#include "screens/ranks/RankLook.h"
#include "screens/ranks/honor/HonorPages.h"
#include "ui/kit/Kit.h"

namespace {

// Tabs on the left are numbered 0 to 7, and 0 stands for all powers together.
constexpr int kLeftTabs = 8, kTabsInView = 6;

bool HasRed(const HonorKind& kind) { return RankAwardManager::Instance().IsShowRed(kind.AwardKey()); }

bool IsLed(const HonorKind& kind)
{
    return RankAwardManager::Instance().firstRankPlayerInfoDic.Get(kind.AwardKey()).value >= 1;
}

bool AnyOfTab(int tab, bool (*test)(const HonorKind&))
{
    return std::ranges::any_of(kHonorKinds, [=](const HonorKind& kind) { return kind.tab == tab && test(kind); });
}

}

HonorCards& UI_HonorRank::Cards() const { return Kit::PageOf<HonorCards>(Ui("an_center"), "Fr_AllRankList"); }
HonorList& UI_HonorRank::List() const { return Kit::PageOf<HonorList>(Ui("an_center"), "Fr_ListDetail"); }
HonorAwards& UI_HonorRank::Awards() const { return Kit::PageOf<HonorAwards>(Ui("an_center"), "Fr_ListAward"); }

View UI_HonorRank::TabOf(const HonorKind& kind) const
{
    return Ui(kind.IsPower() ? "FR_HorizontalList" : "FR_VerticalList")[kind.node];
}

void UI_HonorRank::Initialize()
{
    _tabBar = Ui("FR_VerticalList")["FR_Button"];
    _arrowUp = Ui("SP_ArrowUp").Click([this] { SetScollBarValue(0); });
    _arrowDown = Ui("SP_ArrowDown").Click([this] { SetScollBarValue(kTabsInView); });
    Tabs &left = Tabs::On(Ui("FR_VerticalList")), &power = Tabs::On(Ui("FR_HorizontalList"));
    // Add is given no number while Select takes one, so the tabs must be added in the order of
    // their numbers: the powers' tab first, then the kinds as kHonorKinds lists them.
    left.Add(_tabBar["FR_Power"], [this] { OnLeftSelectClick(0); });
    for (const HonorKind& kind : kHonorKinds) {
        if (kind.IsPower()) {
            power.Add(TabOf(kind), [this, &kind] { OnPowerSelectClick(kind.powerTab); });
        } else {
            left.Add(TabOf(kind), [this, &kind] { OnLeftSelectClick(kind.tab); });
        }
    }
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_ToCards").Click([this] { SetDetailUIState(true); });
    Ui("SP_Dog/SP_Bag").Click([this] { OnClickAward(); });
}

void UI_HonorRank::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    PlayerUnits::Instance().SendFormationToServer(true);
    // Forgets when each list was last asked for, so a newly opened panel isn't held back by
    // earlier requests.
    RankAwardManager::Instance().requestRankAwardTime.Clear();
    RankAwardManager::Instance().requestRankTime.Clear();
    Listen<&UI_HonorRank::UpdateOtherRanks>(EID_OtherRankUpdate);
    Listen<&UI_HonorRank::UpdateGuildRanks>(EID_GuildListChanged);
    Listen<&UI_HonorRank::UpdateRankAwardPlayerInfo>(EID_RankAwardPlayerInfo);
    Listen<&UI_HonorRank::HonorRankLikeReset>(EID_HonorRankLikeReset);
    Screen::OnPanelOpen(param);
    ShowTabsOfLedLists();
    SetDetailUIState(true);
}

void UI_HonorRank::SetDetailUIState(bool showFirstUI)
{
    // The awards belong to one list, so they are closed at each change between cards and detail as
    // well as at each new choice.
    Awards().Hide();
    Ui("BT_Back").Show(showFirstUI);
    Ui("BT_ToCards").Show(!showFirstUI);
    showFirstUI ? Cards().Show() : Cards().Hide();
    showFirstUI ? List().Hide() : List().Show();
}

/// Brings the list of the chosen kind forward, with what is held of it.
void UI_HonorRank::HideRankDetail()
{
    SetDetailUIState(false);
    List().Rewind();
    SetToggleRedPoint();
}

void UI_HonorRank::ShowTabsOfLedLists()
{
    for (const HonorKind& kind : kHonorKinds) {
        TabOf(kind).Show(IsLed(kind));
    }
    _tabBar["FR_Power"].Show(AnyOfTab(0, IsLed));
    for (const char* bar : { "FR_VerticalList", "FR_HorizontalList" }) {
        Ui(bar)["grid"].Get<Layout>()->Reposition();
    }
    // The arrows appear only when each of the tabs 0 to 7 has a led list; a single empty tab is
    // enough to hide them.
    const bool scrolls
        = std::ranges::all_of(std::views::iota(0, kLeftTabs), [](int tab) { return AnyOfTab(tab, IsLed); });
    Ui("FR_Arrow").Show(scrolls);
}

void UI_HonorRank::OnClickOtherRank(const HonorKind& kind)
{
    // The power tab has to be selected first. Selecting left tab 0 then finds it in
    // OnLeftSelectClick and keeps it, instead of falling back to the first led power.
    if (kind.IsPower()) {
        Tabs::On(Ui("FR_HorizontalList")).Select(kind.powerTab);
    }
    Tabs::On(Ui("FR_VerticalList")).Select(kind.tab);
}

void UI_HonorRank::OnLeftSelectClick(int index)
{
    if (Tabs& power = Tabs::On(Ui("FR_HorizontalList")); index == 0) {
        const auto led
            = std::ranges::find_if(kHonorKinds, [](const auto& kind) { return kind.IsPower() && IsLed(kind); });
        // Keeps the power chosen before, if there is one. Otherwise it takes the first led one, or
        // passes the negative selection on unchanged when none is led.
        power.Select(power.Selected() >= 0 || led == std::end(kHonorKinds) ? power.Selected() : led->powerTab);
    } else {
        Choose(*std::ranges::find(kHonorKinds, index, &HonorKind::tab));
    }
    SetScollBarValue(index);
}

void UI_HonorRank::OnPowerSelectClick(int index)
{
    Choose(*std::ranges::find(kHonorKinds, index, &HonorKind::powerTab));
}

void UI_HonorRank::Choose(const HonorKind& kind)
{
    RankAwardManager& honors = RankAwardManager::Instance();
    // Set before HideRankDetail, because the list and the red dots drawn there already read it.
    _kind = &kind;
    HideRankDetail();
    if (kind.list == EOtherRankType::guildPower) {
        // Guilds have their own request and their own event, and don't use the waiting times kept
        // by RankAwardManager.
        RankLook::AskForGuilds(RankLook::kGuildsByPower, _guilds);
    } else if (!honors.RankPlayerInfoDic.Contains(kind.ListKey())
        || honors.IsRequestRankCdReady(kind.ListKey(), false)) {
        // Notes the time of the request under the list's key. The second function given to Send
        // takes that time out again, so the list can be asked for anew.
        const auto ask = [&] {
            honors.RefreshCdDic(kind.ListKey(), false);
            NetManager::RequestSendRankPlayerInfo(kind.list, kind.award);
        };
        Send(ask, [list = kind.ListKey()] { RankAwardManager::Instance().requestRankTime.Remove(list); });
    }
}

// While the waiting time runs, the awards open at once with what is held. Otherwise they open when
// the answer raises EID_RankAwardPlayerInfo. The flag true picks the award times, false in Choose
// those of the ranks.
void UI_HonorRank::OnClickAward()
{
    const int list = _kind->ListKey();
    if (!RankAwardManager::Instance().IsRequestRankCdReady(list, true)) {
        return UpdateRankAwardPlayerInfo();
    }
    const auto ask = [&] {
        RankAwardManager::Instance().RefreshCdDic(list, true);
        NetManager::RequsetReachRankAward(_kind->AwardKey());
    };
    Send(ask, [list] { RankAwardManager::Instance().requestRankAwardTime.Remove(list); });
}

void UI_HonorRank::SetScollBarValue(int index)
{
    // Tabs may have been shown or hidden since the last layout, so the bounds are renewed before
    // the drag amount is set against them.
    _tabBar.Get<ScrollView>()->InvalidateBounds();
    // Goes to the bottom for tabs 6 and 7 if the arrows are shown, and to the top for all others.
    _tabBar.Get<ScrollView>()->SetDragAmount(0, index >= kTabsInView && Ui("FR_Arrow").Shown() ? 1 : 0);
}

/// An arrow carries the dot of the tab that is out of view behind it.
void UI_HonorRank::OnLateFrame()
{
    constexpr float kFirstIsGone = 0.6f, kLastIsGone = 0.35f;
    if (!_arrowUp || !_arrowUp.GetNode().ActiveInTree()) {
        return;
    }
    const float scrolled = _tabBar.Get<ScrollView>()->DragAmount().y;
    // At 0.6 or more the first tab counts as out of view, at 0.35 or less the last one. In
    // between, at 0.5 for instance, neither arrow has a dot.
    _arrowUp["red_notice_obj"].Show(scrolled >= kFirstIsGone && AnyOfTab(0, HasRed));
    _arrowDown["red_notice_obj"].Show(scrolled <= kLastIsGone && AnyOfTab(kLeftTabs - 1, HasRed));
}

void UI_HonorRank::SetToggleRedPoint()
{
    for (const HonorKind& kind : kHonorKinds) {
        TabOf(kind).Dot(HasRed(kind));
    }
    _tabBar["FR_Power"].Dot(AnyOfTab(0, HasRed));
    Ui("SP_Dog/SP_Bag/Sp_red").Show(HasRed(*_kind));
}

// An answer that comes while the cards or the guilds are shown draws nothing; the ranks are read
// from the manager when their list is chosen.
void UI_HonorRank::UpdateOtherRanks()
{
    if (Ui("Fr_ListDetail").Shown() && _kind->list != EOtherRankType::guildPower) {
        List().RefreshRankUI();
    }
}

void UI_HonorRank::UpdateGuildRanks()
{
    if (Ui("Fr_ListDetail").Shown() && _kind->list == EOtherRankType::guildPower) {
        List().RefreshGuildRank();
    }
}

void UI_HonorRank::UpdateRankAwardPlayerInfo()
{
    if (Ui("Fr_ListDetail").Shown()) {
        SetToggleRedPoint();
        // An open awards page is only refreshed, which spares it the scrolling back to the start
        // that comes with OnShow.
        Ui("Fr_ListAward").Shown() ? Awards().Refresh() : Awards().Show();
    }
}

void UI_HonorRank::HonorRankLikeReset(Maybe<EventParam> param)
{
    // The like is counted before the redraw below, so the new number is already in the rows. A
    // reset brings only the redraw.
    if (const auto like = param.As<HonorLikeParam>(); like && !like->isReset) {
        List().CountLike(like->addMoney);
    }
    UpdateOtherRanks();
}
