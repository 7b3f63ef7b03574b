/*
 * Decides whether the selected territory can be attacked and starts the attack as a played battle,
 * a quick one or a sweep. Obstacle gives the reason against it as text, empty if there is none.
 * Drawing uses it to grey the buttons, and a click asks it again, so a grey button still answers
 * with its reason. Tickets are checked after that, and for the two kinds of battle a usable team
 * last.
 */
#include "screens/guild/city/CityTerritoryPage.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerVip.h"
#include "features/role/LeadManager.h"
#include "net/requests/GuildWarRequests.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ModeSettings.h"
#include "tables/guild/CityWarTables.h"
#include "ui/kit/Kit.h"
#include "util/battle/BattleStart.h"

using CityLook::Season;

namespace {

// The price list has one entry for each purchase of the day: with five prices, tickets are on sale
// while the count is 0 to 4.
bool AreCityTicketsOnSale() { return Season().todayBuyCount < std::ssize(GameDefines::GVGBattlePriceList); }

/// If not, he is offered more.
bool HasCityTickets(int needed)
{
    // Only compares; no ticket is taken here. False means that the caller must stop, even if the
    // purchase window was opened.
    if (Season().battleCoins >= needed) {
        return true;
    }
    if (AreCityTicketsOnSale()) {
        UI_Tips::Instance()->RefreshBattleBuy();
    } else {
        Kit::Say(Kit::Words("今日购买次数已达上限"));
    }
    return false;
}

}

bool CityTerritoryPage::IsSweepUnlocked()
{
    const Ints& needs = GameDefines::gvgOneKeyBattleUnlockArr; // level, VIP level
    // One of three ways is enough: the flag, the level or the VIP level. With {60, 5} that is
    // level 60 or VIP 5; with {60, 0} the VIP way is closed. A shorter list closes the ways whose
    // entries it lacks.
    return LeadManager::Instance().onekeyUnload || (!needs.empty() && PlayerLevel::Instance().Level >= needs[0])
        || (needs.size() > 1 && needs[1] > 0 && PlayerVip::Instance().VIPLevelNew >= needs[1]);
}

void CityTerritoryPage::BindBattleButtons()
{
    Ui("FR_Enemy/BT_Battle").Click([this] { ShowBattleDeal(false); });
    Ui("FR_Enemy/BT_QuickBattle").Click([this] { ShowBattleDeal(true); });
    Ui("FR_Enemy/BT_OneKey").Click([this] { OnOneKeyClick(); });
}

void CityTerritoryPage::ShowBattleButtons()
{
    // Tickets that can still be bought count as affordable, because a click then leads to the
    // purchase.
    const auto affords = [](int tickets) { return Season().battleCoins >= tickets || AreCityTicketsOnSale(); };
    const bool open = Obstacle().empty(), ready = open && affords(1) && Season().UsableTeam(_selectToggleId);
    Ui("BT_Battle").Picture(ready ? "ui-btn" : "ui-btn-grey");
    Ui("BT_QuickBattle").Picture(ready ? "ui-btn-teal" : "ui-btn-grey");
    // A sweep is offered only where no one holds the territory. Its colour doesn't depend on the
    // selected team, as its request names none.
    Ui("BT_OneKey")
        .Show(!Holder() && IsSweepUnlocked())
        .Picture(open && affords(CityWarCodes::kSweepTickets) ? "ui-btn-teal" : "ui-btn-grey");
    for (const auto& [button, tickets] : { std::pair("BT_Battle", 1), std::pair("BT_QuickBattle", 1),
             std::pair("BT_OneKey", CityWarCodes::kSweepTickets) }) {
        const View cost = Ui(button)["FR_Cost"];
        // Here only the tickets in hand count. With none left but some on sale, the button keeps
        // its colour while the cost is shown as lacking.
        const bool enough = Season().battleCoins >= tickets;
        cost["LB_Cost"].Show(enough).Text(Format("x{0}", tickets));
        cost["LB_CostEmpty"].Show(!enough).Text(Format("x{0}", tickets));
    }
}

std::string CityTerritoryPage::Obstacle() const
{
    // The first reason found is the one shown, so a closed season hides all the others.
    const GVGState state = Season().GetGVGState();
    if (state == GVGState::prepare) {
        return Kit::Words("赛季已结束，城市已关闭");
    }
    if (state == GVGState::protect && Holder()) {
        return Kit::Words("保护期内只能挑战守卫");
    }
    if (const std::string needs = CityLook::WhatCityNeeds(_cityId); !needs.empty()) {
        return needs;
    }
    // In the fire state the rule about territories to be held first doesn't apply, but the city's
    // own needs, tested above, still do.
    if (state == GVGState::fire || Season().IsCanChallengeMine(_cityId, _selectMineId)) {
        return "";
    }
    const auto limit = TableGVGMine::Instance().GetMineLimitArr(_cityId, _selectMineId);
    // The limit is read as a city level followed by a number of territories; without both, a
    // general refusal is given.
    return limit && limit->size() >= 2 ? Kit::Words("需要占领{0}级城市前{1}号领地后才能挑战", (*limit)[0], (*limit)[1])
                                       : Kit::Words("这里打不了");
}

void CityTerritoryPage::ShowBattleDeal(bool quick)
{
    GVGManager& war = Season();
    const Ptr<GVGMineInfo> holder = Holder(), team = war.UsableTeam(_selectToggleId);
    if (const std::string obstacle = Obstacle(); !obstacle.empty()) {
        Kit::Say(obstacle);
        return;
    }
    if (!HasCityTickets(1)) {
        return;
    }
    if (!team) {
        Kit::Say(Kit::Words("请先在地图上组建队伍"));
        return;
    }
    // Without a holder the guard is the enemy. Either way `enemy` is a copy, so setting its power
    // below doesn't touch the season's data.
    GVGMineInfo enemy
        = holder ? GVGManager::CopyMineInfo(*holder) : GVGManager::CopyNPCInfo(_cityId, _selectMineId, kGuardStage);
    if (!holder) {
        enemy.power = CityWarCodes::kGuardPower; // he fights as strong as he is shown
    }
    // A played battle needs the enemy's formation, so it stops here until that is known. A quick
    // one sends only ids and goes on without it.
    if (!quick && !enemy.formation) {
        ShowDefenders(); // asks for it again
        return;
    }
    Send([&] {
        // The target and both sides are noted before the request, while the team is still as it
        // was before the fight.
        war.newCityId = _cityId;
        war.newMineId = _selectMineId;
        war.copyMyOldInfo = GVGManager::CopyMineInfo(*team);
        war.copyEnemyInfo = enemy;
        if (quick) {
            NetManager::RequestGVGBattleResult(_cityId, _selectMineId, _selectToggleId, enemy.userId);
        } else {
            // The battle gets objects of its own, apart from the two records kept in the season.
            Util::LoadGVGBattle(_cityId, _selectMineId, _selectToggleId, enemy.userId,
                MakePtr<GVGMineInfo>(war.copyMyOldInfo), MakePtr<GVGMineInfo>(enemy));
        }
    });
}

void CityTerritoryPage::OnOneKeyClick()
{
    if (const std::string obstacle = Obstacle(); !obstacle.empty()) {
        Kit::Say(obstacle);
    } else if (HasCityTickets(CityWarCodes::kSweepTickets)) {
        Send([this] { NetManager::RequestGVGOnekeySweep(_cityId, _selectMineId); });
    }
}
