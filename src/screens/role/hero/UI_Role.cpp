#include "screens/role/hero/UI_Role.h"

#include "core/player/PlayerData.h"
#include "features/UnLockType.h"
#include "features/role/LeadManager.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/hero/DisplayRoleClothes.h"
#include "screens/role/hero/DisplayRoleInfo.h"
#include "screens/role/hero/DisplayRoleTalent.h"
#include "screens/role/hero/DisplayRoleTitle.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/ShowTheway.h"
#include "util/RedPoints.h"
#include "util/goods/Items.h"

namespace {

constexpr struct {
    std::string_view button;
    bool (*hasNews)();
} kRoleTabs[] = {
    { "BT_Info", [] { return LeadManager::Instance().IsShowInfoRedpoint(); } },
    { "BT_Talent", [] { return LeadManager::Instance().IsShowTalentRedpoint(); } },
    { "BT_Treasure", DisplayRoleTreasure::bNotice },
    { "BT_Dress", [] { return LeadManager::Instance().IsShowClothesRedpoint(); } },
    { "BT_Title", [] { return LeadManager::Instance().IsShowTitleRedpoint(); } },
};

}

template <class P> void UI_Role::AddTab(Tab tab, std::string_view layout)
{
    Tabs::On(Ui("FR_Pages"))
        .Add(
            Ui("FR_Buttons")[kRoleTabs[tab - 1].button],
            [this, tab, layout] { ChangeSelect(tab, Kit::PageOf<P>(Ui("FR_Pages"), layout)); },
            [tab] { return tab != kTreasure || Util::IsUnlockFunctionAndTips(UnLockType::Treasure, false); });
}

void UI_Role::Initialize()
{
    AddTab<DisplayRoleInfo>(kInfo, "DisplayRoleInfo");
    AddTab<DisplayRoleTalent>(kTalent, "DisplayRoleTalent");
    AddTab<DisplayRoleTreasure>(kTreasure, "DisplayRoleTreasure");
    AddTab<DisplayRoleClothes>(kClothes, "DisplayRoleClothes");
    AddTab<DisplayRoleTitle>(kTitle, "DisplayRoleTitle");
    Ui("BT_Back").Click([this] { GoBack(); });
    Ui("BT_Help").Click([this] {
        UI_Tips::Instance()->ShowIntroPanel(_curSelect == kTitle ? EIntroDes::RoleTitle : EIntroDes::Treasure);
    });
}

void UI_Role::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_PlayerBaseDataChanged, EID_RoleActiveSkillUpdate, EID_RoleTalentUpdate, EID_RoleClothesUpdate,
        EID_RoleTitleNewUpdate, EID_RoleTitleListUpdate, EID_TreasureChanged, EID_TreasureSkillChanged,
        EID_UpdateGoodData });
    UIHelp::SetAllChildActive(Ui("FR_Popups").GetNode(), false);
    const auto asked = param.As<OpenParamEventPanel>();
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    if (!tabs.Select((asked ? asked->target_frame : FirstTab()) - 1)) {
        tabs.Select(kInfo - 1);
    }
    Screen::OnPanelOpen(param);
}

int UI_Role::FirstTab() const
{
    constexpr int kTalentGuide = 6900, kTreasureGuide = 7000;
    if (Util::BGuidingType(kTalentGuide)) {
        return kInfo;
    }
    if (Util::BGuidingType(kTreasureGuide)) {
        return kTreasure;
    }
    const auto news = std::ranges::find_if(kRoleTabs, [](const auto& tab) { return tab.hasNews(); });
    return news == std::end(kRoleTabs) ? kInfo : static_cast<int>(news - kRoleTabs) + 1;
}

void UI_Role::Refresh()
{
    for (const auto& tab : kRoleTabs) {
        Ui("FR_Buttons")[tab.button].Dot(tab.hasNews());
    }
    Ui("BT_Treasure/Lock").Show(!Util::IsUnlockFunction(UnLockType::Treasure));
}

void UI_Role::ChangeSelect(Tab tab, RolePage& page)
{
    if (_page) {
        _page->Hide();
    }
    _curSelect = tab;
    _page = page;
    Ui("wealthbar")
        .Get<PlayerWealthBarWidget>()
        ->SetShowState(static_cast<int>(tab == kTreasure ? ShowTheway::TreasureStone : ShowTheway::Show_default));
    page.Open();
}

void UI_Role::GoBack()
{
    if (const auto treasures = _page->GetNode().Get<DisplayRoleTreasure>(); treasures && treasures->LeaveRefining()) {
        return;
    }
    Close();
    PlayerData::Instance().SendFormationToServer(true);
}
