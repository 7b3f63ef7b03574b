/*
 * Runs the screen of one city: its districts, the guild that holds it, the battle result and the
 * banner for newly opened cities. Opening it with a parameter sets the city and asks for its
 * territories; after that two countdowns, driven by the tick of each second, ask the server for
 * news. A change in the player's own teams starts both countdowns afresh. The win noted in the
 * season is used up by the first check for a banner.
 */
#include "screens/guild/city/UI_GVGCity.h"

#include "core/events/Guild.h"
#include "core/events/Tutorial.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/guild/city/CityBattleResult.h"
#include "screens/guild/city/CityDistricts.h"
#include "screens/guild/city/CityRankPages.h"
#include "tables/guild/CityWarTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

constexpr int kTopCityLevel = 7;

/// Of the banner that tells of the cities of a level, from 2 on.
int UnlockFlagOf(int cityLevel) { return GVGTimerFlag::UnlockCityNext2 + cityLevel - 2; }

/// Who has won in a city needs no banner of its level or a lower one.
void CheckSendOldUnLock()
{
    for (const auto& [cityId, pass] : Season().myCityPassDic) {
        // A win in a level 4 city marks levels 2, 3 and 4 as told. A city of level 1 or without a
        // win marks nothing.
        for (int level = 2; pass >= 1 && level <= std::min(GVGManager::CityLevel(cityId), kTopCityLevel); ++level) {
            if (!Season().HasTimerFlag(UnlockFlagOf(level))) {
                NetManager::RequestGVGTimerFlagDone(UnlockFlagOf(level));
            }
        }
    }
}

}

void UI_GVGCity::Initialize()
{
    Ui("an_tl/BT_Back").Click([this] {
        Close();
        // The map of cities refreshes on this event, so it is up to date when the player gets back
        // to it.
        EventManager::Instance().SendEvent(EID_GVGCityUpdate);
    });
    Ui("an_top/FR_Belong/BT_Rank").Click([this] { OnCityRankClick(); });
}

void UI_GVGCity::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Both start at the full period, as the opening sends its own request for the territories.
    _curCityStaySecond = GVGManager::cityStaySecond;
    _curMineStaySecond = GVGManager::mineStaySecond;
    Listen<&UI_GVGCity::EventTicking>(EID_SecondTicking);
    Listen<&UI_GVGCity::EventMyTeamUpdate>(EID_GVGMyTeamUpdate);
    Listen<&UI_GVGCity::EventBattleBack>(EID_GVGBattleBack);
    Listen<&UI_GVGCity::RefreshCheckUnLock>(EID_NewbeeGuidance_GetEnd);
    Listen(EID_GuildInfoChanged, EventCallBack(this, [](Maybe<EventParam>) { CityLook::EventCheckGuild(); }));
    RefreshOn({ EID_GVGCityUpdate });
    if (const auto wish = param.As<UIGVGOpenParamter>()) {
        _cityId = wish->cityId;
        Kit::PageOf<CityDistricts>(Ui(), "FR_AreaList").Open(_cityId, wish->mineId);
        NetManager::RequestGVGMineUpdate(_cityId);
    }
    RefreshCheckUnLock();
    Screen::OnPanelOpen(param);
}

void UI_GVGCity::OnPanelClose()
{
    Screen::OnPanelClose();
    // Otherwise a pop-up left open would still be there at the next opening.
    CityPopUp::HideAll(Ui());
}

void UI_GVGCity::EventTicking()
{
    const auto isDue = [this](int& secondsLeft, int period) {
        // A hidden screen sends nothing: its count stops at 0, and the first tick after it is
        // visible again is due at once. With a period of 5, five ticks lead to 0 and the sixth is
        // due.
        const bool due = secondsLeft == 0 && GetNode().ActiveInTree();
        secondsLeft = due ? period : std::max(secondsLeft - 1, 0);
        return due;
    };
    if (isDue(_curCityStaySecond, GVGManager::cityStaySecond)) {
        NetManager::RequestGVGCityUpdate();
    }
    if (isDue(_curMineStaySecond, GVGManager::mineStaySecond)) {
        NetManager::RequestGVGMineUpdate(_cityId);
    }
}

void UI_GVGCity::EventMyTeamUpdate()
{
    _curCityStaySecond = GVGManager::cityStaySecond;
    _curMineStaySecond = GVGManager::mineStaySecond;
    // Asks at once instead of waiting for the countdown, which has just been put back to the full
    // period.
    NetManager::RequestGVGMineUpdate(_cityId);
}

void UI_GVGCity::EventBattleBack(Maybe<EventParam> param)
{
    if (const auto result = param.As<EventGVGBattleParam>()) {
        // Makes way for the result, which takes the place of the territory's details.
        Ui("FR_Detail").Hide();
        Kit::PageOf<CityBattleResult>(Ui(), "FR_AutoAccount").RefreshGVGBattleResult(*result);
    }
}

void UI_GVGCity::RefreshTopGuild()
{
    if (const auto city = GVGManager::CityRow(_cityId)) {
        Ui("an_top/FR_CityName/LB_CityName").Text(CityLook::CityTitle(*city));
    }
    const auto info = Season().GetCityInfo(_cityId);
    const bool held = info && info->guildId > 0;
    const View holder = Ui("an_top/FR_Belong");
    CityLook::WriteGuild(
        holder["LB_GuildName"], held ? info->guildId : 0, held ? info->guildName : Kit::Words("未占领"));
    // Group 0 is passed only when the badge has just been hidden.
    CityLook::ShowGroup(holder["FR_GroupIcon"].Show(held), held ? info->group : 0);
}

void UI_GVGCity::OnCityRankClick()
{
    CityLook::Track("gvg_open_country_detail", { { "country_id", _cityId } });
    Kit::PageOf<CityGuildRanking>(Ui(), "FR_RankReward").Open(_cityId);
}

void UI_GVGCity::RefreshCheckUnLock()
{
    // Reads the win and clears it in one step, so that a second call, such as the one after a
    // lesson, doesn't announce it again.
    if (!std::exchange(Season().gvgBattleWin, false)) {
        CheckSendOldUnLock();
        return;
    }
    // A win at level 3 may open level 4; a win at 7 gives 8, which the check below turns away.
    const int level = GVGManager::CityLevel(Season().newCityId) + 1;
    auto cities = TableGVGCity::Instance().GetCityListByLevel(level);
    // Keeps only cities the player can attack now, so the banner doesn't name one that is still
    // locked.
    std::erase_if(
        cities, [](const DataGVGCity* city) { return !Season().IsCanChallengeCity(static_cast<int>(city->cityId)); });
    if (cities.empty() || level < 2 || level > kTopCityLevel || Season().HasTimerFlag(UnlockFlagOf(level))) {
        return;
    }
    // Reported as the banner is shown, so that HasTimerFlag can hold it back later.
    NetManager::RequestGVGTimerFlagDone(UnlockFlagOf(level));
    const View banner = Ui("FR_GVGCityUnlock");
    CityLook::WriteUnlock(banner, Kit::Words("{0}级", level), GVGManager::CityNames(cities), level);
    StartRoutine(CityLook::DelayShowAnimator(banner, 0));
}
