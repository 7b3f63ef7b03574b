/*
 * Shows the badges of one animal and lets the player wear, swap and manage them. Current and
 * CurrentType steer everything: the animal list sets the first, the tabs set the second, and
 * Refresh() draws the slots, totals, suits and badge list from them. Popups open through Popup(),
 * one at a time, and call back into this screen. All wearing ends in WearBadges(), which may ask a
 * question before it sends the request; after that the badge events trigger the redraw.
 */
#include "screens/collections/badges/UI_Badge.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "engine/widget/Grid.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/BadgePanelParam.h"
#include "features/collections/badges/BadgeMaterials.h"
#include "features/home/MainFastShowManager.h"
#include "features/room/UnitNotices.h"
#include "net/requests/CollectionRequests.h"
#include "screens/collections/badges/BadgeBook.h"
#include "screens/collections/badges/BadgeDevelopPanel.h"
#include "screens/collections/badges/BadgeReturnPanels.h"
#include "screens/collections/badges/BadgeTips.h"
#include "screens/collections/badges/CityShopDoor.h"
#include "screens/tips/UI_Tips.h"
#include "settings/UnitSettings.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"
#include "util/room/AttributeDefines.h"

namespace {

/// Those of the formation first, then the best.
BadgeManager::Animals AnimalsForBadges()
{
    BadgeManager::Animals animals;
    for (const auto& [type, animal] : PlayerUnits::Instance()._newActorDic) {
        // The sort below dereferences each animal's table row, so animals without one are left out
        // here.
        if (TableAnimals::Instance().ContainsKey(type)) {
            animals.push_back(animal);
        }
    }
    std::ranges::sort(animals, std::greater(), [](const Ptr<NewActorData>& each) {
        // The values are compared from left to right, the highest first: an animal in the
        // formation precedes one of better quality outside it. The type comes last and settles
        // ties.
        return std::tuple(Util::IsActorInFormation(each->typeId),
            TableAnimals::Instance().GetData(each->typeId)->quality, each->star, each->level, each->typeId);
    });
    return animals;
}

bool BadgeSort(const Ptr<Badge>& a, const Ptr<Badge>& b)
{
    // The ID comes last, so that two badges with equal quality, stars and level still have a fixed
    // order.
    return std::tuple(a->Data().Quality, a->Stars, a->Level(), a->ID)
        > std::tuple(b->Data().Quality, b->Stars, b->Level(), b->ID);
}

/// What the animal could put into a slot, the best first.
BadgeList BadgesThatFit(const NewActorData& animal, int type)
{
    const int career = BadgeManager::CareerOf(animal);
    // Both slot type and career must match, and badges that are already worn are left out.
    BadgeList badges = BadgeManager::Unworn(
        [&](const Badge& badge) { return badge.Data().Type == type && badge.Data().CareerType == career; });
    std::ranges::sort(badges, BadgeSort);
    return badges;
}

bool HasBadgeNews(const NewActorData& animal)
{
    // Slot types count from 1, so the loop includes kTypes itself.
    for (int type = 1; type <= Badge::kTypes; ++type) {
        if (BadgeManager::Notice(animal, type)) {
            return true;
        }
    }
    return false;
}

bool CanShowRunesDrawRedPoint()
{
    constexpr int kCrystal = 81144;
    // The dot needs at least one crystal, and goes out once the shop's flag has been set as
    // entered.
    return !MainFastShowManager::Instance().IsCristalShopFlagEnter() && Kit::Owned(kCrystal) > 0;
}

void GotoPool() { OpenScreen(UIID_BadgePool); }

void ShowCareerOf(View icon, const NewActorData& animal)
{
    if (const auto career = TableOccupation::Instance().GetData(BadgeManager::CareerOf(animal))) {
        icon.Picture(career->JobIcon);
    }
}

}

template <class P> P& UI_Badge::Popup()
{
    // The open popup is hidden first, and the new one's node is remembered for the next
    // ClosePanels(); without this, windows would pile up over each other.
    ClosePanels();
    P& popup = Kit::PageOf<P>(Ui("an_center"), P::kName);
    _popup = popup.GetNode();
    return popup;
}

void UI_Badge::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::Badge); });
    // The loop runs on past the slot types to the materials tab, and adds the tabs in the order of
    // their types, on which SelectTab() relies.
    for (int type = 1; type <= kMaterialsTab; ++type) {
        Tabs::On(Ui("FR_RunesList")).Add(Ui(Format("BT_Type{0}", type)), [this, type] {
            // The type has to be set before the redraw, because RefreshBadgeList() chooses its
            // badges by it.
            CurrentType = type;
            RefreshBadgeList();
            Kit::ScrollTo(Ui("Badges"));
        });
    }
    Ui("BT_Goto").Click(GotoPool);
    Ui("BT_RunesDraw").Click(GotoPool);
    Ui("BT_RunesBook").Click([this] { ShowBook(); });
    Ui("BT_RunesShop").Click(&CityShopDoor::Enter);
    Ui("BT_RunesResolution").Click([this] { ShowBreakPanel(); });
    Ui("BT_QuickWear").Click([this] { QuickWearBadge(); });
}

void UI_Badge::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const Maybe<BadgePanelParam> asked = param.As<BadgePanelParam>();
    const BadgeManager::Animals animals = AnimalsForBadges();
    // The requested animal wins, then the first of the sorted list. A player without animals gets
    // an empty one, so that the drawing code can dereference Current.
    Current = asked && asked->Actor ? asked->Actor : animals.empty() ? MakePtr<NewActorData>() : animals.front();
    // Without a requested animal the screen shows the player's own, and the flag is true;
    // otherwise the caller decides.
    IsMine = !asked || !asked->Actor || asked->IsMine;
    ClosePanels();
    RefreshOn({ EID_SyncBadges, EID_UpdateGoodData });
    Screen::OnPanelOpen(param);
    // Each opening starts with the first slot type, and the tab's handler fills the badge list.
    SelectTab(1);
    Kit::ScrollTo(Ui("Animals"), static_cast<int>(std::ranges::find(animals, Current) - animals.begin()));
}

void UI_Badge::Refresh()
{
    RefreshActorList();
    RefreshMainPanel();
    RefreshBadgeList();
    RefreshRedPoint();
}

void UI_Badge::ClosePanels() { _popup.Hide(); }

// Types count from 1 and tabs from 0: type 1 is tab 0.
void UI_Badge::SelectTab(int type) { Tabs::On(Ui("FR_RunesList")).Select(type - 1); }

void UI_Badge::ShowTip(const Ptr<Badge>& badge)
{
    // The list behind the tip should show the slot that the badge belongs to; if it already does,
    // it keeps its scroll position.
    if (CurrentType != badge->Data().Type) {
        SelectTab(badge->Data().Type);
    }
    Popup<BadgeTip>().Open(badge);
}

void UI_Badge::Select(const Ptr<NewActorData>& animal)
{
    Current = animal;
    Refresh();
    Kit::ScrollTo(Ui("Badges"));
}

void UI_Badge::ShowSuitDetail(const BadgeSuitInfo& suit) { Popup<BadgeSuitTip>().Open(suit); }
void UI_Badge::ShowBook() { Popup<BadgeBook>().Show(); }
void UI_Badge::ShowBreakPanel() { Popup<BadgeBreakPanel>().Show(); }
void UI_Badge::ShowChangePanel(const Ptr<Badge>& badge) { Popup<BadgeChangePanel>().Open(badge); }
void UI_Badge::ShowUpgradePanel(const Ptr<Badge>& badge) { Popup<BadgeDevelopPanel>().ShowLevelUpPanel(badge); }
void UI_Badge::ShowDowngradePanel(const Ptr<Badge>& badge) { Popup<BadgeRevertPanel>().Open(badge); }

// --- drawing

void UI_Badge::RefreshActorList()
{
    // The list offers the player's own animals, so it is hidden while a foreign one is shown.
    Ui("FR_AnimalList").Show(IsMine);
    Kit::Fill(Ui("Animals"), AnimalsForBadges(),
        [this](View cell, const Ptr<NewActorData>& animal) { SetActorItem(animal, cell); });
}

void UI_Badge::SetActorItem(const Ptr<NewActorData>& animal, View cell)
{
    Kit::ShowUnit(cell["FR_Unit"], Kit::UnitOf(*animal));
    ShowCareerOf(cell["SP_Class"], *animal);
    if (const auto row = TableAnimals::Instance().GetData(animal->typeId)) {
        cell["LB_Name"].Text(Kit::Words(row->name_id));
    }
    // Compared by type rather than by pointer, so the highlight holds even if Current is another
    // object for the same animal.
    cell["SP_LightNewBee"].Show(animal->typeId == Current->typeId);
    // News is marked only for animals in use, so the others do not call for attention.
    cell["SP_Notice"].Show(BadgeManager::IsInUse(*animal) && HasBadgeNews(*animal));
    cell.Click([this, animal] { Select(animal); });
}

void UI_Badge::RefreshMainPanel()
{
    if (const auto row = TableAnimals::Instance().GetData(Current->typeId)) {
        Ui("FR_Info/SP_WeaponIcon").Picture(row->goodsIcon);
        Ui("FR_Info/SP_WeaponIcon/SP_Crown").Show(Current->typeId >= GameDefines::_hero_id_min);
        Ui("FR_Info/LB_Name").Text(Kit::Words(row->name_id));
        ShowCareerOf(Ui("FR_Info/SP_Class"), *Current);
    }
    for (int type = 1; type <= Badge::kTypes; ++type) {
        RefreshSlot(type);
    }
    const BadgeAttributeBundleInfo bundle = BadgeManager::GetAttributeInfo(*Current);
    Ui("FR_Info/LB_Power").Number(bundle.GetPower(*PlayerUnits::Instance().GetCurrentPlayerFormation()));
    ShowTotals(bundle);
    // Grey means that quick wearing would change nothing. The button still takes clicks, and
    // QuickWearBadge() then ignores them.
    Ui("BT_QuickWear").Picture(BetterBadges().empty() ? "ui-btn-grey" : "ui-btn");

    const std::vector<BadgeSuitInfo> suits = bundle.Suits();
    Ui("FR_Suit/LB_None").Show(suits.empty());
    Kit::Fill(Ui("SuitGrid"), suits, [this](View cell, const BadgeSuitInfo& suit) {
        cell["SP_Suit"].Picture(TableBadgeSeries::Instance().GetData(suit.suitId)->icon);
        cell["LB_SuitNum"].Text(BadgeLook::SuitTitle(suit)).Tint(Util::GetQualityColor(suit.quality));
        cell.Click([this, suit] { ShowSuitDetail(suit); });
    });
}

void UI_Badge::ShowTotals(const BadgeAttributeBundleInfo& bundle)
{
    using namespace AttributeDefines;
    constexpr std::pair<int, std::string_view> kLines[] = { { HurtHit, "LB_AnimalAttack" },
        { AnimalDef, "LB_AnimalHP" }, { StickDef, "LB_BranchDefense" }, { RopeDef, "LB_BranchHP" } };
    bool any = false;
    for (const auto& [attribute, name] : kLines) {
        const float value = bundle.Attributes.Get(attribute);
        // A total of 0 hides its line; if all four are hidden, the text for no bonus appears
        // below.
        const View line = Ui(name).Show(value > 0);
        line["LB_Name"].Text(BadgeManager::GetDes(attribute));
        line["LB_Value"].Text(Format("+{0:F1}", value));
        any |= value > 0;
    }
    // The layout runs after the lines are shown or hidden, so the remaining ones close up.
    Ui("ValueGrid").Get<Layout>()->Reposition();
    Ui("FR_Value/LB_None").Show(!any);
}

void UI_Badge::RefreshSlot(int type)
{
    const View slot = Ui(Format("FR_Runes{0}", type));
    const Ptr<Badge> badge = BadgeManager::GetActorBadgeByType(*Current, type);
    // An empty slot leads to the tab with the badges that fit it.
    slot["FR_Empty"].Show(!badge).Click([this, type] { SelectTab(type); });
    if (slot["FR_Badge"].Show(badge != nullptr).Shown()) {
        BadgeLook::SetBadgeItem(slot["FR_Badge"].Click([this, badge] { ShowTip(badge); }), *badge);
    }
    const bool hasNews = BadgeManager::Notice(*Current, type);
    slot["SP_SlotNotice"].Show(hasNews);
    // The same news marks both the slot and its tab.
    Ui(Format("BT_Type{0}", type)).Dot(hasNews);
}

void UI_Badge::RefreshBadgeList()
{
    const BadgeList badges
        = CurrentType == kMaterialsTab ? BadgeMaterials::All() : BadgesThatFit(*Current, CurrentType);
    const Ptr<Badge> worn = BadgeManager::GetActorBadgeByType(*Current, CurrentType);
    Ui("FR_NoBadge").Show(badges.empty());
    Kit::FillLong(Ui("Badges"), badges, [this, worn](View cell, const Ptr<Badge>& badge) {
        BadgeLook::SetBadgeItem(cell, *badge);
        // A dot marks a real badge that would improve the slot: any badge for an empty one,
        // otherwise only one with more power than the worn badge.
        cell.Dot(!badge->IsItem() && (!worn || badge->Power() > worn->Power()));
        cell.Click([this, badge] {
            // Items among the materials have no tip, as they cannot be worn.
            if (!badge->IsItem()) {
                ShowTip(badge);
            }
        });
    });
}

void UI_Badge::RefreshRedPoint()
{
    Ui("BT_RunesDraw").Dot(CanShowRunesDrawRedPoint());
    Ui("BT_RunesShop").Dot(CityShopDoor::CanShowGVGShopRedPoint());
}

// --- wearing

std::vector<int> UI_Badge::BetterBadges() const
{
    std::vector<int> data;
    for (int type = 1; type <= Badge::kTypes; ++type) {
        const Ptr<Badge> worn = BadgeManager::GetActorBadgeByType(*Current, type);
        // The worn badge is the one to beat, and only more power beats it. With 120 worn and 120
        // and 150 to choose from, the 150 wins; with only the 120 to choose from, nothing changes.
        Ptr<Badge> best = worn;
        for (const Ptr<Badge>& badge : BadgesThatFit(*Current, type)) {
            best = !best || badge->Power() > best->Power() ? badge : best;
        }
        if (best != worn) {
            // The list is flat, a badge ID followed by the animal's type for each slot, so two
            // improved slots make four numbers. WearBadges() reads it in the same pairs.
            data.insert(data.end(), { best->ID, Current->typeId });
        }
    }
    return data;
}

void UI_Badge::QuickWearBadge()
{
    if (const std::vector<int> data = BetterBadges(); !data.empty()) {
        WearBadges(data);
    }
}

void UI_Badge::WearBadges(const std::vector<int>& data)
{
    bool replacesLevelled = false;
    // The bound keeps i + 1 inside the list, so a last number without its partner is skipped.
    for (size_t i = 0; i + 1 < data.size(); i += 2) {
        const Ptr<Badge> badge = BadgeManager::Badges.Get(data[i]);
        const Ptr<Badge> worn = badge ? BadgeManager::GetActorBadgeByType(*Current, badge->Data().Type) : nullptr;
        // The question arises only when a badge is put on, not taken off, and a worn badge with
        // experience gives way to one with none. One such pair is enough for the whole list. An
        // unknown ID leaves worn null, which ends the test before badge is read.
        replacesLevelled |= data[i + 1] > 0 && worn && badge->LevelExp() == 0 && worn->LevelExp() > 0;
    }
    // The pairs are copied, because the answer to the question may come after the caller's list is
    // gone.
    const auto wear = [this, data, replacesLevelled] {
        // The old power is read when wear() runs, after any question and before the request, so
        // the change reported later covers just this wearing.
        const auto onWorn = [this, oldPower = PlayerPower::Instance().GetPlayerPower()] {
            ClosePanels();
            RolePowerChangeManager::Instance().ChangePower(PowerChangeType::Badge, oldPower, false);
        };
        Send([&] { NetManager::RequestWearBadge(replacesLevelled, data, { this, onWorn }); });
    };
    // The text asks whether the new badge should inherit the old one's level and experience, and
    // confirming sends the request with the flag set. In all other cases it leaves at once with
    // the flag false.
    if (replacesLevelled) {
        Kit::Ask(Kit::Words("是否将原徽章的等级和经验100%继承给新的徽章？"), { this, wear });
    } else {
        wear();
    }
}
