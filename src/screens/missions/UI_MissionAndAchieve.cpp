/*
 * Hosts four tab pages in one panel and keeps the dots on their buttons in step with what can be
 * claimed. Opening picks a page, either the one that the caller names or the first with an award
 * waiting. Showing the panel and clicking a tab both run Refresh, which asks the managers afresh.
 * The selection itself lives in the Tabs object on FR_Pages.
 */
#include "screens/missions/UI_MissionAndAchieve.h"

#include "core/events/Missions.h"
#include "features/home/MainFastShowManager.h"
#include "features/missions/AchievementManager.h"
#include "features/missions/MissionManager.h"
#include "features/missions/ResourceBackManager.h"
#include "screens/missions/MainMissionsPage.h"
#include "screens/missions/RetrieveView.h"
#include "screens/missions/UI_Achieve.h"
#include "screens/missions/UI_Mission.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"

namespace {

// The values are tab indices, so their order must match the Add calls and the button list in
// Initialize.
enum MissionTab { kDailyTab, kAchievementsTab, kMainTab, kBuyBackTab };

bool DailyAwardWaits()
{
    return MissionManager::Instance().IsCanGetMissoinAward() || MissionManager::Instance().IsCanGetLivenessAward();
}

bool AchievementWaits() { return AchievementManager::Instance().GetCanGetRewardAchievementCount() > 0; }

// Main missions are asked before achievements, unlike the order of the tabs. With nothing waiting,
// the daily tab opens.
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
    for (int tab = kDailyTab; const char* button : { "BT_Mission", "BT_Achieve", "BT_MainTarget", "BT_Retrieve" }) {
        // The init capture gives each handler its own index and moves the counter on: BT_Mission
        // gets 0, BT_Retrieve 3.
        Ui(button).Click([&tabs, this, tab = tab++] {
            if (tab != tabs.Selected()) {
                tabs.Select(tab);
            }
            Refresh(); // also a dot that has gone out is back while something waits
        });
    }
}

void UI_MissionAndAchieve::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_RefreshMissionUI, EID_RefreshLiveness, EID_UpdateAchievements, EID_MainMissionUpdate,
        EID_ResourceBack, EID_MissionRepoint });
    const auto wanted = param.As<MissionOrAndAchievePram>();
    // The caller's type counts from one, so type 2 selects tab 1, the achievements. Without a
    // parameter FirstTabWithAward decides.
    const bool named = wanted && wanted->type > kDailyTab && wanted->type <= kBuyBackTab;
    Tabs::On(Ui("FR_Pages")).Select(named ? wanted->type - 1 : FirstTabWithAward());
    Screen::OnPanelOpen(param);
}

void UI_MissionAndAchieve::OnShow()
{
    Screen::OnShow();
    Refresh();
    // Comes after Refresh, which would otherwise light the dot again while an award still waits.
    if (const Tabs& tabs = Tabs::On(Ui("FR_Pages")); tabs.Current<UI_Mission>()) {
        Ui("BT_Mission").Dot(false); // who comes back to a page has seen its news
    } else if (tabs.Current<UI_Achieve>()) {
        Ui("BT_Achieve").Dot(false);
    }
}

void UI_MissionAndAchieve::Refresh()
{
    RefreshMissionRedPoint();
    RefreshAchieveRedPoint();
    RefreshMainMisionRedPoint();
    RefreshRetrieveRedPoint();
    const bool allBought = ResourceBackManager::Instance().HasAllBuy();
    Ui("BT_Retrieve").Show(!allBought);
    // The button of the selected page has just been hidden, so the player is moved to a page that
    // still has one.
    if (Tabs& tabs = Tabs::On(Ui("FR_Pages")); allBought && tabs.Selected() == kBuyBackTab) {
        tabs.Select(kDailyTab);
    }
}

void UI_MissionAndAchieve::RefreshMissionRedPoint() { Ui("BT_Mission").Dot(DailyAwardWaits()); }
void UI_MissionAndAchieve::RefreshAchieveRedPoint() { Ui("BT_Achieve").Dot(AchievementWaits()); }

void UI_MissionAndAchieve::RefreshMainMisionRedPoint()
{
    Ui("BT_MainTarget").Dot(MissionManager::Instance().IsCanGetMainMissionAward());
}

void UI_MissionAndAchieve::RefreshRetrieveRedPoint()
{
    Ui("BT_Retrieve").Dot(MainFastShowManager::Instance().IsResourceBackHasRed());
}
