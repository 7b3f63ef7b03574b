/*
 * Runs the unit window: its tabs, the arrows for browsing and the one page that is up at a time.
 * CheckTableAndOpenDetail is the common way in: it renews `curDisplayInfo`, shows the window and
 * selects a tab, whereupon OnSelectIndexChanged swaps pages through TurnTo. WhyShut decides
 * whether a tab may open, for taps, tint and browsing alike. After a change to units, Redraw
 * either refreshes the current page or, if the unit has taken another form, opens the window anew.
 */
#include "screens/room/unit/UnitDetail.h"

#include "core/events/Tutorial.h"
#include "core/player/PlayerLevel.h"
#include "core/player/UnitData.h"
#include "engine/widget/Grid.h"
#include "features/items/FirstEquipment.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomRedPoints.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "screens/room/formation/RoomPlan.h"
#include "screens/room/formation/RoomUnitList.h"
#include "screens/room/unit/UnitAbilityPage.h"
#include "screens/room/unit/UnitAttributeList.h"
#include "screens/room/unit/UnitChangePage.h"
#include "screens/room/unit/UnitLevelPage.h"
#include "screens/room/unit/UnitStarPage.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameDefines.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"

namespace {

constexpr int kUsualWealth = 0, kEquipmentWealth = 10; // what the currency bar shows

std::string GrowthCaption(const RoomUnit& unit)
{
    constexpr int kAbilities = 3319112;
    // Has to branch as OpenGrowthPage does, or the caption would name a different page from the
    // one that opens.
    return !unit.IsHero() ? Kit::Words("进 化") : unit.AtTopStar() ? Kit::Words(kAbilities) : Kit::Words("升 星");
}

}

UI_MyroomNew& UnitDetail::Room() const { return Owner<UI_MyroomNew>(); }

void UnitDetail::Initialize()
{
    for (const int tab : { kLevelTab, kEquipmentTab, kGrowthTab }) {
        // An empty reason lets the tab open; any other is told to the player and keeps it shut.
        const auto mayOpen = [this, tab] {
            const std::string why = WhyShut(tab);
            if (!why.empty()) {
                Kit::Say(why);
            }
            return why.empty();
        };
        Tabs::On(Ui()).Add(Ui("TabContainer")[ToText(tab)], [this, tab] { OnSelectIndexChanged(tab); }, mayOpen);
    }
    Ui("SP_BgMask").Click([this] { OnClickClose(); });
    Ui("SP_Close").Click([this] { OnClickClose(); });
    Ui("FR_Arrow/SP_Arrow_Left").Click([this] { RefreshView(true); });
    Ui("FR_Arrow/SP_Arrow_Right").Click([this] { RefreshView(false); });
}

void UnitDetail::Open(const RoomUnit& unit, int tab)
{
    Room().OnClickBg();
    curDisplayInfo = unit;
    CheckTableAndOpenDetail(tab);
}

void UnitDetail::CheckTableAndOpenDetail(int tab)
{
    curDisplayInfo = Unit();
    Show();
    ShowTabs();
    // The level tab is the fallback because WhyShut never has a reason against it.
    if (!Tabs::On(Ui()).Select(tab)) {
        Tabs::On(Ui()).Select(kLevelTab);
    }
}

void UnitDetail::Redraw()
{
    if (!Running()) {
        return;
    }
    if (curDisplayInfo != Unit()) { // the hero has come by itself
        // Refreshing wouldn't be enough here: on the growth tab a new hero needs another page than
        // the one it had as a plain unit.
        CheckTableAndOpenDetail(Tabs::On(Ui()).Selected());
        return;
    }
    ShowTabs();
    if (_page && Tabs::On(Ui()).Selected() != kEquipmentTab) { // that one follows its goods itself
        _page->Refresh();
    }
}

void UnitDetail::OnClickClose()
{
    // If the lesson begins, it takes the tap over: the window stays open and no closing event is
    // sent.
    if (Tabs::On(Ui()).Selected() == kLevelTab && RoomGuide::BeginChangeLesson(Unit())) {
        return;
    }
    if (Util::IsGuiding()) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_RoomInfoClose);
    }
    Close();
}

void UnitDetail::Close()
{
    if (_page) {
        _page->Hide(); // or it would wake with the window, before the next unit's page
    }
    Hide();
    // The equipment tab may have switched the currency bar, so it is set back for the rest of the
    // room.
    Room().Wealth().SetShowState(kUsualWealth);
}

// --- browsing

void UnitDetail::ShowArrows(bool shown) { Ui("FR_Arrow").Show(shown && Unit().Owned() && BrowseList().size() > 1); }

std::vector<RoomUnit> UnitDetail::BrowseList() const
{
    if (Unit().InFormation()) {
        return RoomPlan::Units();
    }
    std::vector<RoomUnit> units = Room().List().Units();
    // Puts animals first and keeps the order within each group: board A, animal B, board C, animal
    // D become B, D, A, C.
    std::ranges::stable_partition(units, &RoomUnit::isAnimal);
    return units;
}

void UnitDetail::RefreshView(bool isLeft)
{
    const std::vector<RoomUnit> units = BrowseList();
    if (units.empty()) {
        return;
    }
    const auto place = std::ranges::find(units, Unit()); // a plain board isn't among them
    // Browsing wraps round at both ends: of three units, left from the first gives the third, and
    // right from the third gives the first. A unit that isn't in the list stands at its end, so
    // left gives the last one and right the first.
    if (isLeft) {
        curDisplayInfo = place == units.begin() ? units.back() : *std::prev(place);
    } else {
        curDisplayInfo = units.end() - place > 1 ? *std::next(place) : units.front();
    }
    const int tab = Tabs::On(Ui()).Selected();
    // The tab is kept while browsing unless it is shut for the new unit. Asking here avoids trying
    // a tab that would be refused.
    CheckTableAndOpenDetail(WhyShut(tab).empty() ? tab : kLevelTab);
}

// --- tabs

void UnitDetail::ShowTabs()
{
    const RoomUnit unit = Unit();
    // A plain board, or a unit that isn't owned, has the level tab alone; equipment also needs a
    // place in the formation. The red points are looked up only where these conditions hold.
    const bool grows = unit.Owned() && !unit.IsPlainBoard(), wears = grows && unit.InFormation();
    const auto show = [this](int tab, bool shown, bool news) {
        const View button = Ui("TabContainer")[ToText(tab)].Show(shown);
        // A shut tab stays visible but turns black, and a tap on it still tells why.
        button.Tint(WhyShut(tab).empty() ? Color() : Color { 0, 0, 0 });
        button["RedPoint"].Show(news);
        return button;
    };
    show(kLevelTab, true, grows && RoomRedPoints::LevelTab(unit));
    show(kEquipmentTab, wears, wears && RoomRedPoints::EquipmentTab(unit));
    const View growth = show(kGrowthTab, grows, grows && RoomRedPoints::GrowthTab(unit));
    growth["Label"].Text(GrowthCaption(unit));
    growth["SP_Selected/Label"].Text(GrowthCaption(unit));
    // Tabs may have appeared or gone, so the rest are laid out again.
    Ui("TabContainer").Get<Grid>()->Reposition();
}

std::string UnitDetail::WhyShut(int tab) const
{
    constexpr int kChangeNeedsLevel = 3303001, kWearingNeedsLevel = 450377;
    const RoomUnit unit = Unit();
    // Growth depends on the player's level and concerns only units that aren't heroes yet.
    // Equipment depends on the board's own level, while animals have a rule of their own in
    // WhyNoEquipment.
    if (tab == kGrowthTab && !unit.IsHero() && PlayerLevel::Instance().Level < GameDefines::unitChangeLevel()) {
        return Kit::Words(kChangeNeedsLevel, GameDefines::unitChangeLevel());
    }
    if (tab == kEquipmentTab && !unit.isAnimal && unit.Level() < GameDefines::equipWearLevel) {
        return Kit::Words(kWearingNeedsLevel, GameDefines::equipWearLevel);
    }
    return tab == kEquipmentTab && unit.isAnimal ? WhyNoEquipment() : std::string();
}

template <class P> P& UnitDetail::TurnTo(std::string_view name)
{
    // The old page goes before the new one comes, so two are never up together. Showing the new
    // page is left to the caller, since the pages are opened by different methods.
    if (_page) {
        _page->Hide();
    }
    P& page = Kit::PageOf<P>(Ui(), name);
    _page = page;
    return page;
}

void UnitDetail::OpenGrowthPage()
{
    if (!Unit().IsHero()) {
        TurnTo<UnitChangePage>("FR_Change").OpenChange(Unit());
    } else if (Unit().AtTopStar()) {
        TurnTo<UnitAbilityPage>("FR_ExtraAbility").OpenAblity(Unit());
    } else {
        TurnTo<UnitStarPage>("FR_UpstarNew").OpenUpstar(Unit());
    }
}

void UnitDetail::OnSelectIndexChanged(int tab)
{
    if (tab == kGrowthTab) {
        OpenGrowthPage();
    } else if (tab == kEquipmentTab) {
        TurnTo<EquipmentPage>("FR_Equip").OnOpenEquip();
    } else {
        TurnTo<UnitLevelPage>("FR_UnitInformation").Show();
    }
    Ui("LB_Page").Text(tab == kGrowthTab ? GrowthCaption(Unit())
            : tab == kEquipmentTab       ? Kit::Words("装备")
                                         : Kit::Words("升级"));
    ShowArrows(true);
    Room().Wealth().SetShowState(tab == kEquipmentTab ? kEquipmentWealth : kUsualWealth);
    Room().Wealth().RefreshWealthLabel();

    if (Util::IsGuiding() && tab == kLevelTab) {
        EventManager::Instance().SendEvent(EID_NewbeeGuidance_RoomInfoOpen);
    } else if (Util::IsGuiding() && tab == kEquipmentTab) {
        // Looks for the slot inside `_page`, so it must come after the branch above has turned to
        // the equipment page.
        NewbeeGuide::Instance().equipCanWearInPosition
            = RoomGuide::NewBeeCanWearEquipPart(View(_page->GetNode()).Optional("Animal_Equip/EquipList")).Get();
    }
    // The order of the conditions matters: the growth tab never begins the lesson, the equipment
    // tab may begin it, and only on the level tab does its beginning also put the reward panel
    // away.
    if (tab != kGrowthTab && RoomGuide::BeginChangeLesson(Unit()) && tab == kLevelTab) {
        UIFactory::Instance().RewardPanel->SetActive(false);
    }
}

// --- pop-ups that several pages share

void UnitDetail::ShowUnitAttrList()
{
    // The list reads the unit's owned record without a check of its own, so it must not open for a
    // unit that the player doesn't have.
    if (Unit().Owned()) {
        Kit::PageOf<UnitAttributeList>(Ui(), "FR_ValueList").Show();
    }
}

void UnitDetail::ShowStarInfo() { Kit::PageOf<UnitStarList>(Ui(), "FR_StarList").Show(); }
