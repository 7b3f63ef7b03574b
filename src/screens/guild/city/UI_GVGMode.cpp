/*
 * Runs the main panel of the city war: it wires the button bar, fetches the war's data and keeps
 * the clock and red dots current. Opening the panel starts the banners, seeds the countdown to the
 * next city fetch and sends the first requests. From then on EventTicking drives everything once a
 * second, and data events call Refresh in between to redraw the dots. The state itself lives in
 * GVGManager, which the panel reads through Season().
 */
#include "screens/guild/city/UI_GVGMode.h"

#include "app/MainScene.h"
#include "core/events/Guild.h"
#include "features/guild/GVGManager.h"
#include "features/shops/stores/StoreTable.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/guild/city/CityLogPage.h"
#include "screens/guild/city/CityMissionPage.h"
#include "screens/guild/city/CityRankPages.h"
#include "screens/guild/city/CityTeamPage.h"
#include "screens/guild/city/CityWarMap.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

using CityLook::Season;

void UI_GVGMode::Initialize()
{
    static constexpr int kCombatPage = 5;
    tButtonParent = Ui("an_br/FR_Buttons");
    tTimeParent = Ui("an_top/FR_Time");
    Kit::PageOf<CityWarMap>(Ui(), "FR_World");
    Ui("an_tl/BT_Back").Click([] { MakePtr<MainScene>(UIID_Guild, kCombatPage)->Load(); });
    Ui("an_tl/BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::GVGBattle); });
    tButtonParent["BT_Room"].Click([this] { Kit::PageOf<CityTeamPage>(Ui(), "FR_DefenceTeam").OnTeamDetailClick(); });
    tButtonParent["BT_Reward"].Click([this] { Kit::PageOf<CityMissionPage>(Ui(), "FR_Mission").Open(); });
    tButtonParent["BT_Rank"].Click([this] { Kit::PageOf<CitySeasonRanking>(Ui(), "an_center/FR_Rank").Open(); });
    tButtonParent["BT_Log"].Click([this] { Kit::PageOf<CityLogPage>(Ui(), "FR_Log").Open(); });
    tButtonParent["BT_Shop"].Click([] {
        const auto param = MakePtr<AllShopsParam>();
        param->ViewID = static_cast<int>(AllShopView::GVGShop);
        OpenScreen(UIID_AllShops, param);
        CityLook::TrackSection("blackmarket");
    });
}

void UI_GVGMode::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Season().bMyTeamBeDefeat = false;
    Kit::PageOf<CityWarMap>(Ui(), "FR_World").CheckMapPosition();
    CheckAndShowAnimation(1);
    // Seeded before the first tick below. At 0 that tick could fetch the cities itself, on top of
    // the request that follows it.
    _curCityStaySecond = GVGManager::cityStaySecond;
    EventTicking();
    NetManager::RequestGVGCityUpdate();
    NetManager::RequestEnemyUpdate(0, CityWarCodes::kFetchEnemies);
    if (Season().myTeamInfoDic.Empty()) {
        CityTeamPage::SetTeamUnlock(1, false);
    }
    Listen<&UI_GVGMode::EventTicking>(EID_SecondTicking);
    Listen(EID_GuildInfoChanged, EventCallBack(this, [](Maybe<EventParam>) { CityLook::EventCheckGuild(); }));
    RefreshOn({ EID_GVGMyTeamUpdate, EID_GVGMissionUpdate, EID_GVGRankLike, EID_GVGRankUpdate, EID_GVGLogUpdate,
        EID_GVGForceDefendUpdate });
}

void UI_GVGMode::OnShow()
{
    // The dots are drawn at once from the data at hand, and again when EID_GVGMissionUpdate
    // arrives.
    NetManager::RequestGVGMissionUpdate(0);
    Refresh();
}

void UI_GVGMode::Refresh()
{
    const GVGManager& war = Season();
    // One dot stands for three separate reasons, so it stays lit until none of them holds.
    tButtonParent["BT_Room/Red_Point"].Show(
        war.CanShowTeamRedPoint() || war.BHaveFullTeam() || war.BMyTeamOnSafeOrBegin());
    tButtonParent["BT_Reward/Red_Point"].Show(war.CanShowMissionRedPoint(CityWarCodes::kAnyMission));
    tButtonParent["BT_Log/Red_Point"].Show(war.bForceRefreshDefendLog);
    tButtonParent["BT_Rank/Red_Point"].Show(
        war.CanShowRankLikeRedPoint(CityWarCodes::kPlayers) || war.CanShowRankLikeRedPoint(CityWarCodes::kGuilds));
}

/// The cities are fetched each minute, and when the decisive hour ends.
void UI_GVGMode::EventTicking()
{
    // The exchange stores this tick and yields the one before, so that crossing the closing hour
    // is seen once. With kCloses at 22, a tick at 21:59:59 followed by one at 22:00:00 makes
    // decided true. On the first tick the former time is the default DateTime, which rules out a
    // crossing.
    const DateTime now = Util::GetCurrentDateTime(), before = std::exchange(lastCheck0300Time, now);
    const bool decided
        = before != DateTime() && before.Hour() < CityWarClock::kCloses && now.Hour() >= CityWarClock::kCloses;
    // While the panel is hidden the counter runs down to 0 and waits there, so the first tick
    // after it is active again fetches at once. A decided tick also restarts the count.
    if (GetNode().ActiveInTree() && (decided || _curCityStaySecond == 0)) {
        _curCityStaySecond = GVGManager::cityStaySecond;
        NetManager::RequestGVGCityUpdate();
        // The end of the decisive hour also asks for the mine of the city that is selected on the
        // map.
        if (decided) {
            NetManager::RequestGVGMineUpdate(Kit::PageOf<CityWarMap>(Ui(), "FR_World").SelectedCity());
        }
    } else if (_curCityStaySecond > 0) {
        --_curCityStaySecond;
    }
    RefreshGVGTime();
    Refresh();
}

void UI_GVGMode::RefreshGVGTime()
{
    const GVGState state = Season().GetGVGState();
    // The hour is the next turning point of the current state: closing during fire, opening during
    // prepare, and the decisive hour otherwise.
    const auto [title, hour] = state == GVGState::fire ? std::pair("决战时刻还有", CityWarClock::kCloses)
        : state == GVGState::prepare                   ? std::pair("距离开战还有", CityWarClock::kOpens)
                                                       : std::pair("距离决战时刻还有", CityWarClock::kDecisive);
    const DateTime now = Util::GetCurrentDateTime();
    // Once the hour has passed today, the end falls on tomorrow. With an opening hour of 10, 23:00
    // counts down to 10:00 the next day, 11 hours off, while 08:00 counts to 10:00 the same day.
    const DateTime end = now.Date().AddDays(now.Hour() >= hour ? 1 : 0).AddHours(hour);
    tTimeParent["LB_TimeTitle"].Text(Kit::Words(title));
    tTimeParent["LB_Time"].Text(Util::GetTime07Simple01(ToInt((end - now).TotalSeconds())));
}
