/*
 * Shows the outfits for the player's sex and lets one be tried on, worn or unlocked. _curSelectId
 * links the parts: a click in the list changes it, and Refresh() then redraws the figure, the list
 * and the buttons from it and from LeadManager. Choosing is local to the page; wearing and
 * unlocking are requests to the server, and the page redraws when the events it listens to arrive.
 */
#include "screens/role/hero/DisplayRoleClothes.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/RolePowerChangeManager.h"
#include "features/HowType.h"
#include "features/role/LeadManager.h"
#include "net/requests/ProfileRequests.h"
#include "screens/role/RoleLook.h"
#include "tables/role/RoleTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/kit/Kit.h"
#include "util/text/TextTools.h"

namespace {

enum ClothesRequest { kWearClothes = 1, kUnlockClothes = 2 };

int UnlockItems(const DataRoleClothes& clothes)
{
    return TableRoleClothes::Instance().GetItemCountByGroup(clothes.group);
}

/// The worn one, the owned ones, then those that can be unlocked.
bool SortByLock(const DataRoleClothes* a, const DataRoleClothes* b)
{
    // The tuples are compared from left to right and the greater goes first, so true comes before
    // false. Among outfits not owned, one with 3 unlock items precedes one with 1, and those with
    // 0 come last.
    const auto rank = [&hero = LeadManager::Instance()](const DataRoleClothes* row) {
        const auto id = static_cast<int>(row->id);
        return std::tuple(id == hero.currentClothesId, hero.HasClothes(id), UnlockItems(*row));
    };
    return rank(a) > rank(b);
}

}

// Open() runs this before showing, so a fresh visit begins with the worn outfit chosen.
void DisplayRoleClothes::Init() { _curSelectId = LeadManager::Instance().currentClothesId; }

void DisplayRoleClothes::OnShow()
{
    // Goods matter as well as clothes, because the items in the bag decide which outfits can be
    // unlocked.
    RefreshOn({ EID_RoleClothesUpdate, EID_UpdateGoodData });
    Ui("SP_Enable").Click([this] { Wear(); });
    Ui("SP_CanUnlock").Click([this] { Unlock(); });
    Ui("SP_Disable").Click([] { OpenHow(HowType::RoleClothes); });
}

void DisplayRoleClothes::Refresh()
{
    ShowCurrentWear();
    ShowRightList();
    // With an id that the table lacks, the bonuses and buttons stay as they were.
    if (const auto clothes = TableRoleClothes::Instance()[_curSelectId]) {
        ShowSelectState(*clothes);
    }
}

void DisplayRoleClothes::ShowCurrentWear()
{
    const LeadManager& hero = LeadManager::Instance();
    // The figure wears the chosen outfit, not the worn one; the title and the power remain the
    // hero's present ones.
    RoleLook::ShowFigure(Ui("FR_RoleInfo")["SP_RoleIcon"], _curSelectId);
    RoleLook::ShowTitle(Ui("SP_Title"), hero.currentTitleId);
    Ui("FR_Power/LB_Num").Number(hero.GetRolePower());
    Ui("FR_Player/LB_PlayerName").Literal(PlayerProfile::Instance().Name);
}

void DisplayRoleClothes::ShowRightList()
{
    const LeadManager& hero = LeadManager::Instance();
    auto outfits = TableRoleClothes::Instance().GetListBySex(PlayerProfile::Instance().Sex);
    // Outfits of equal rank keep the order in which the table gave them.
    std::ranges::stable_sort(outfits, SortByLock);
    Kit::Fill(Ui("Outfits"), outfits, [&](View cell, const DataRoleClothes* row) {
        const auto id = static_cast<int>(row->id);
        RoleLook::ShowOutfit(cell, *row, hero.HasClothes(id), id == hero.currentClothesId);
        cell["SP_Chosen"].Show(id == _curSelectId);
        // The click captures the id by value, as the row and the loop's locals are gone by then.
        // Refresh() is needed to move the mark and to dress the figure.
        cell.Dot(!hero.HasClothes(id) && UnlockItems(*row) > 0).Click([this, id] {
            _curSelectId = id;
            Refresh();
        });
    });
}

void DisplayRoleClothes::ShowSelectState(const DataRoleClothes& clothes)
{
    const LeadManager& hero = LeadManager::Instance();
    const AttributeDic bonuses = RoleLook::Bonuses(clothes.attribute);
    Ui("FR_Player/LB_Level").Text(Util::GetReplaceStr(Kit::ItemName(clothes.itemId)));
    std::vector<int> attributes;
    for (const auto& [id, value] : bonuses) {
        attributes.push_back(id);
    }
    Kit::Fill(Ui("FR_Addition"), attributes, [&](View card, int id) {
        card["LB_Name"].Text(Kit::Words("{0}：", RoleLook::BonusName(id)));
        // The empty pattern writes the number in full instead of rounding it to one decimal.
        card["LB_Addition"].Text(RoleLook::Amount(id, bonuses.Get(id), {}));
    });
    Ui("FR_Nonetion").Show(bonuses.Empty());

    // The worn outfit counts as owned. The four conditions below exclude one another and cover
    // every case, so exactly one of these views shows.
    const bool worn = _curSelectId == hero.currentClothesId, owned = worn || hero.HasClothes(_curSelectId);
    Ui("SP_HaveEnable").Show(worn);
    Ui("SP_Enable").Show(owned && !worn);
    Ui("SP_CanUnlock").Show(!owned && UnlockItems(clothes) > 0);
    Ui("SP_Disable").Show(!owned && UnlockItems(clothes) <= 0);
}

void DisplayRoleClothes::Wear()
{
    Send([this] {
        // Wearing moves the outfit to the front of the sorted list, so the list is scrolled back
        // to its start.
        NetManager::RequestRoleClothes(kWearClothes, _curSelectId, { this, [this] { Kit::ScrollTo(Ui("Outfits")); } });
    });
}

void DisplayRoleClothes::Unlock()
{
    // The power is captured by value before the request goes out; read in the callback, it could
    // already include the new outfit's bonuses.
    const auto showGain = [oldPower = PlayerPower::Instance().GetPlayerPower()] {
        RolePowerChangeManager::Instance().ChangePower(PowerChangeType::RoleClothes, oldPower, false);
    };
    Send([&] { NetManager::RequestRoleClothes(kUnlockClothes, _curSelectId, { this, showGain }); });
}
