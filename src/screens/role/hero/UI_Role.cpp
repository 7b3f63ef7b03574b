/*
 * Hosts the hero's five tabs and shows one page at a time in a shared frame. Opening the screen
 * picks a tab from the parameter or by `FirstTab`; `Tabs` then calls `ChangeSelect`, which records
 * the tab, sets the wealth bar and runs that tab's function, ending in `ShowPage`. Tab numbers
 * start at 1, while the arrays here and `Tabs` count from 0, hence each `tab - 1`. Apart from
 * that, the screen keeps the news dots on the buttons up to date through events.
 */
#include "screens/role/hero/UI_Role.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/PlayerUnits.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "features/role/LeadManager.h"
#include "screens/role/DisplayRoleTreasure.h"
#include "screens/role/hero/DisplayRoleClothes.h"
#include "screens/role/hero/DisplayRoleInfo.h"
#include "screens/role/hero/DisplayRoleTalent.h"
#include "screens/role/hero/DisplayRoleTitle.h"
#include "screens/tips/UI_Tips.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/ShowTheway.h"
#include "util/goods/Items.h"

namespace {

// The order must follow `UI_Role::Tab`, as entries are found by `tab - 1` and `FirstTab` turns a
// place back into a tab.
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

void UI_Role::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.BeginAnewOnTap();
    // Only the treasure tab has a condition; the others can be chosen at any time.
    for (const Tab tab : { kInfo, kTalent, kTreasure, kClothes, kTitle }) {
        tabs.Add(
            Ui("FR_Buttons")[kRoleTabs[tab - 1].button], [this, tab] { ChangeSelect(tab); },
            [tab] { return tab != kTreasure || Util::IsUnlockFunctionAndTips(UnLockType::Treasure, false); });
    }
    Ui("BT_Back").Click([this] { GoBack(); });
    Ui("BT_Help").Click([this] {
        UI_Tips::Instance()->ShowIntroPanel(_curSelect == kTitle ? EIntroDes::RoleTitle : EIntroDes::Treasure);
    });
}

void UI_Role::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn(
        { EID_PlayerBaseDataChanged, EID_TreasureSkillChanged, EID_UpdateGoodData }); // each concerns several tabs
    // These events touch one dot each, whereas those given to `RefreshOn` redo all five.
    Listen(EID_RoleActiveSkillUpdate, EventCallBack::Of<&UI_Role::EventInfoRedPoint>(this));
    Listen(EID_RoleTalentUpdate, EventCallBack::Of<&UI_Role::EventTalentRedPoint>(this));
    Listen(EID_TreasureChanged, EventCallBack::Of<&UI_Role::EventTreasureRedPoint>(this));
    Listen(EID_RoleClothesUpdate, EventCallBack::Of<&UI_Role::EventClothesRedPoint>(this));
    Listen(EID_RoleTitleNewUpdate, EventCallBack::Of<&UI_Role::EventTitleNewUpdate>(this));
    Listen(EID_RoleTitleListUpdate, EventCallBack::Of<&UI_Role::EventTitleNewUpdate>(this));
    UIHelp::SetAllChildActive(Ui("FR_Popups").GetNode(), false);
    // A missing parameter, or one of another type, leaves the choice to `FirstTab`.
    const auto asked = param.As<OpenParamEventPanel>();
    const int tab = asked ? asked->target_frame : FirstTab();
    // If `Select` finds no tab, this stays 0, and `GoBack` then does not ask for a treasure page.
    _curSelect = 0;
    Ui("FR_Buttons").Show(); // it may have been left while a treasure was refined
    ShowWealth(ShowTheway::Show_default);
    Ui("FR_Pages").Show(Tabs::On(Ui("FR_Pages")).Select(tab - 1)); // there may be no such tab
    Screen::OnPanelOpen(param);
}

// A running guide outranks news, and without news the info tab opens. Otherwise the first button
// with news wins: with news at places 1 and 4, place 1 gives tab 2, `kTalent`.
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

// Only the dots are redone here; the open page takes care of its own content.
void UI_Role::Refresh()
{
    EventInfoRedPoint();
    EventTreasureRedPoint();
    EventTalentRedPoint();
    EventClothesRedPoint();
    EventTitleNewUpdate();
}

void UI_Role::ShowRedPoint(Tab tab) { Ui("FR_Buttons")[kRoleTabs[tab - 1].button].Dot(kRoleTabs[tab - 1].hasNews()); }

void UI_Role::EventTreasureRedPoint()
{
    ShowRedPoint(kTreasure);
    Ui("BT_Treasure/Lock").Show(!Util::IsUnlockFunction(UnLockType::Treasure));
}

void UI_Role::ShowWealth(ShowTheway kind)
{
    Ui("wealthbar").Get<PlayerWealthBarWidget>()->SetShowState(static_cast<int>(kind));
}

// `kPages` follows the order of `Tab` too, so a new tab needs an entry here, in `kRoleTabs` and in
// `Initialize`.
void UI_Role::ChangeSelect(Tab tab)
{
    constexpr void (UI_Role::* kPages[])() = { &UI_Role::RefreshInfo, &UI_Role::RefreshTalent,
        &UI_Role::RefreshTreasure, &UI_Role::RefreshClothes, &UI_Role::RefreshTitle };
    _curSelect = tab;
    Ui("FR_Pages").Show();
    ShowWealth(tab == kTreasure ? ShowTheway::TreasureStone : ShowTheway::Show_default);
    (this->*kPages[tab - 1])();
}

// Hides the previous page before opening the next, which also holds when the same tab is tapped
// again. An empty `list` means that nothing is scrolled. The template can be defined here because
// it is private and its uses follow below.
template <class P> void UI_Role::ShowPage(std::string_view layout, std::string_view list)
{
    if (_page) {
        _page->Hide();
    }
    RolePage& page = Kit::PageOf<P>(Ui("FR_Pages"), layout);
    _page = page;
    page.Open();
    if (!list.empty()) {
        Kit::ScrollTo(View(page.GetNode())[list]);
    }
}

void UI_Role::RefreshInfo() { ShowPage<DisplayRoleInfo>("DisplayRoleInfo", "FR_Attributes"); }
void UI_Role::RefreshTalent() { ShowPage<DisplayRoleTalent>("DisplayRoleTalent"); }
void UI_Role::RefreshTreasure() { ShowPage<DisplayRoleTreasure>("DisplayRoleTreasure"); }
void UI_Role::RefreshClothes() { ShowPage<DisplayRoleClothes>("DisplayRoleClothes", "Outfits"); }
void UI_Role::RefreshTitle() { ShowPage<DisplayRoleTitle>("DisplayRoleTitle", "Titles"); }

void UI_Role::GoBack()
{
    // While `LeaveRefining` returns true, going back has only left the refining and the screen
    // stays open. `_page` can be relied on here, since `ShowPage` sets it whenever the treasure
    // tab is selected.
    if (_curSelect == kTreasure && _page->GetNode().Get<DisplayRoleTreasure>()->LeaveRefining()) {
        return;
    }
    Close();
    PlayerUnits::Instance().SendFormationToServer(true);
}
