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

bool MayBuyCityTickets() { return Season().todayBuyCount < std::ssize(GameDefines::GVGBattlePriceList); }

/// If not, he is offered more.
bool HasCityTickets(int needed)
{
    if (Season().battleCoins >= needed) {
        return true;
    }
    if (MayBuyCityTickets()) {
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
    const auto canPay = [](int tickets) { return Season().battleCoins >= tickets || MayBuyCityTickets(); };
    Ui("FR_Enemy/BT_OneKey")
        .Show(!Holder() && IsSweepUnlocked())
        .Picture(canPay(CityWarCodes::kSweepTickets) ? "ui-btn-teal" : "ui-btn-grey");
    const bool may = IsOpen() && Season().UsableTeam(_selectToggleId) && canPay(1);
    Ui("BT_Battle").Picture(may ? "ui-btn" : "ui-btn-grey");
    Ui("BT_QuickBattle").Picture(may ? "ui-btn-teal" : "ui-btn-grey");
    for (const View& cost : { Ui("BT_Battle/FR_Cost"), Ui("BT_QuickBattle/FR_Cost") }) {
        cost["LB_Cost"].Show(Season().battleCoins > 0).Text("x1");
        cost["LB_CostEmpty"].Show(Season().battleCoins < 1).Text("x1");
    }
}

bool CityTerritoryPage::IsOpen() const
{
    const GVGState state = Season().GetGVGState();
    return state == GVGState::fire
        || (state != GVGState::prepare && !(state == GVGState::protect && Holder())
            && Season().IsCanChallengeMine(_cityId, _selectMineId));
}

/// If not, the player is told why.
bool CityTerritoryPage::MayAttack() const
{
    const GVGState state = Season().GetGVGState();
    if (state == GVGState::protect && Holder()) {
        Kit::Say(Kit::Words("保护期内只能挑战守卫"));
        return false;
    }
    if (CityLook::IsShut()) {
        return false;
    }
    if (state != GVGState::fire && !Season().IsCanChallengeMine(_cityId, _selectMineId)) {
        if (const auto limit = TableGVGMine::Instance().GetMineLimitArr(_cityId, _selectMineId);
            limit && limit->size() >= 2) {
            Kit::Say(Kit::Words("需要占领{0}级城市前{1}号领地后才能挑战", (*limit)[0], (*limit)[1]));
        }
        return false;
    }
    return HasCityTickets(1);
}

void CityTerritoryPage::ShowBattleDeal(bool quick)
{
    GVGManager& war = Season();
    const Ptr<GVGMineInfo> holder = Holder(), team = war.UsableTeam(_selectToggleId);
    if (!MayAttack()) {
        return;
    }
    if (!team) {
        Kit::Say(Kit::Words("请先在地图上组建队伍"));
        return;
    }
    GVGMineInfo enemy
        = holder ? GVGManager::CopyMineInfo(*holder) : GVGManager::CopyNPCInfo(_cityId, _selectMineId, kGuardStage);
    if (!holder) {
        enemy.power = CityWarCodes::kGuardPower; // he fights as strong as he is shown
    }
    if (!quick && !enemy.formation) {
        ShowDefenders(); // asks for it again
        return;
    }
    Send([&] {
        war.newCityId = _cityId;
        war.newMineId = _selectMineId;
        war.copyMyOldInfo = GVGManager::CopyMineInfo(*team);
        war.copyEnemyInfo = enemy;
        if (quick) {
            NetManager::RequestGVGBattleResult(_cityId, _selectMineId, _selectToggleId, enemy.userId);
        } else {
            Util::LoadGVGBattle(_cityId, _selectMineId, _selectToggleId, enemy.userId,
                MakePtr<GVGMineInfo>(war.copyMyOldInfo), MakePtr<GVGMineInfo>(enemy));
        }
    });
}

void CityTerritoryPage::OnOneKeyClick()
{
    if (HasCityTickets(CityWarCodes::kSweepTickets)) {
        Send([this] { NetManager::RequestGVGOnekeySweep(_cityId, _selectMineId); });
    }
}
