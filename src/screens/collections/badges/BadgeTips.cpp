/*
 * Fills three popups over UI_Badge: the tip for one badge, the tip for a suit, and the list of
 * replacements for a badge. Each takes its data in Open() and does not redraw itself afterwards.
 * Their buttons send nothing themselves: they call the owning screen, which does the wearing and
 * opens the next popup. The screen's current animal decides which badge counts as worn.
 */
#include "screens/collections/badges/BadgeTips.h"

#include "engine/widget/Grid.h"
#include "features/collections/BadgeManager.h"
#include "screens/collections/badges/UI_Badge.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"

namespace {

bool FitsSameSlot(const Badge& one, const Badge& other)
{
    // The ID check keeps a badge from being offered as its own replacement.
    return one.ID != other.ID && one.Data().Type == other.Data().Type
        && one.Data().CareerType == other.Data().CareerType;
}

/// 0: nobody.
void ShowBadgeWearer(View mark, int animal)
{
    const auto row = TableAnimals::Instance().GetData(animal);
    if (mark.Show(row != nullptr).Shown()) {
        mark["SP_Animal"].Picture(row->goodsIcon);
    }
}

void ShowBadgeLine(View line, const Badge& badge)
{
    BadgeLook::SetBadgeItem(line["FR_RunesPrefab"], badge);
    BadgeLook::ShowName(line["LB_RunesName"], badge);
    line["LB_RunesPower"].Number(badge.Power());
}

}

void BadgeTip::Open(const Ptr<Badge>& badge)
{
    Show();
    const Ptr<Badge> worn = BadgeManager::GetActorBadgeByType(Owner<UI_Badge>().Animal(), badge->Data().Type);
    // The worn badge gets the first card and the tapped one the second. If the slot is empty, or
    // the tapped badge is the worn one, there is a single card.
    Kit::Fill(Ui("Cards"), worn && worn != badge ? BadgeList { worn, badge } : BadgeList { badge },
        [&](View card, const Ptr<Badge>& shown) { SetBadgeTip(card, *shown, shown == worn); });
    RefreshWearButtons(badge, worn);
}

void BadgeTip::RefreshWearButtons(const Ptr<Badge>& badge, const Ptr<Badge>& worn)
{
    UI_Badge* screen = &Owner<UI_Badge>();
    const int animal = screen->Animal().typeId;
    const bool isWorn = worn == badge;
    // Only a stronger badge for the same slot lights the dot; equal power does not.
    const auto isBetter
        = [&](const Badge& other) { return FitsSameSlot(other, *badge) && other.Power() > badge->Power(); };
    // These handlers outlive the call, so they copy the badge pointer, the screen pointer and the
    // animal's type instead of referring to the arguments.
    Ui("BT_Wear").Show(!worn).Click([=] { screen->WearBadge(*badge, animal); });
    Ui("BT_Change").Show(worn != nullptr).Dot(!BadgeManager::Unworn(isBetter).empty()).Click([=] {
        // From the worn badge this leads to the list of replacements; from another one it puts
        // that badge straight into the occupied slot.
        isWorn ? screen->ShowChangePanel(badge) : screen->WearBadge(*badge, animal);
    });
    // An animal of 0 means that nobody wears the badge, which takes it off.
    Ui("BT_Takeoff").Show(isWorn).Click([=] { screen->WearBadge(*badge, 0); });
    // Reverting is offered only from legendary quality on, and only if something was put into the
    // badge.
    Ui("BT_Reborn").Show(badge->Data().Quality >= Badge::kLegendary && !badge->IsFresh()).Click([=] {
        screen->ShowDowngradePanel(badge);
    });
    Ui("BT_Update")
        .Dot(BadgeManager::HasStarUpMaterials(*badge) || BadgeManager::HasLevelUpMaterials(*badge))
        .Click([=] { screen->ShowUpgradePanel(badge); });
    // Comes last, so that the layout closes the gaps of the buttons hidden above.
    Ui("FR_Button").Get<Layout>()->Reposition();
}

void BadgeTip::SetBadgeTip(View card, const Badge& badge, bool worn)
{
    constexpr int kHalfSuitText = 3312006, kWholeSuitText = 3312007;
    const NewActorData& animal = Owner<UI_Badge>().Animal();
    const int seriesId = badge.Data().SeriesID;
    BadgeLook::SetBadgeItem(card["FR_RunesPrefab"], badge);
    BadgeLook::ShowName(card["LB_RunesName"], badge);
    card["LB_RunesValue"].Text(BadgeLook::Bonus(badge));
    const auto career = TableOccupation::Instance().GetData(badge.Data().CareerType);
    if (card["LB_Class"].Show(career != nullptr).Shown()) {
        card["LB_Class"].Text(Kit::Words(career->Name))["Sprite"].Picture(career->JobIcon);
    }
    ShowBadgeWearer(card["SP_Weared"], worn ? animal.typeId : 0);
    // A badge without a suit ends here, with the whole suit part hidden.
    const bool hasSuit = badge.Attribute().SeriesType > 1;
    if (!card["SuitsValue"].Show(hasSuit).Shown()) {
        return;
    }
    const std::vector<BadgeSuitInfo> suits = BadgeManager::GetAttributeInfo(animal).Suits();
    const auto suit = std::ranges::find(suits, seriesId, &BadgeSuitInfo::suitId);
    // Pieces count only on the card of the worn badge. The other card gets 0, so its suit lines
    // stay grey even if the animal wears pieces of that suit.
    const int pieces = worn && suit != suits.end() ? suit->count : 0;
    card["LB_SuitTitle"].Text(
        Kit::Words(TableBadgeSeries::Instance().GetData(seriesId)->Name) + Kit::Words("套装效果"));
    // One piece shows no success text; from two on it is the half suit's, and the whole suit's
    // once all types are worn.
    card["LB_Success"].Show(pieces > 1).Text(Kit::Words(pieces < Badge::kTypes ? kHalfSuitText : kWholeSuitText));
    BadgeLook::ShowSuitLines(card, seriesId, pieces);
}

void BadgeSuitTip::Open(const BadgeSuitInfo& suit)
{
    Show();
    Ui("SP_Suit").Picture(TableBadgeSeries::Instance().GetData(suit.suitId)->icon);
    Ui("LB_SuitName").Text(BadgeLook::SuitTitle(suit)).Tint(Util::GetQualityColor(suit.quality));
    BadgeLook::ShowSuitLines(Ui(), suit.suitId, suit.count);
}

void BadgeChangePanel::Open(const Ptr<Badge>& badge)
{
    Show();
    ShowBadgeLine(Ui("FR_RunesNow"), *badge);
    const Dict<int, int> wornMapping = BadgeManager::GetWornIDs();
    BadgeList others;
    for (const auto& [id, other] : BadgeManager::Badges) {
        if (FitsSameSlot(*other, *badge)) {
            others.push_back(other);
        }
    }
    std::ranges::stable_sort(others, std::greater(), [&](const Ptr<Badge>& each) {
        // Quality weighs most: quality 5 with 2 stars at level 3 gives 5230, and 5231 if some
        // animal wears it. Being worn therefore only settles ties between otherwise equal badges.
        return each->Data().Quality * 1000 + each->Stars * 100 + each->Level() * 10 + wornMapping.Contains(each->ID);
    });
    // The worn map and the power are copied into the row filler, so it does not depend on the
    // locals of Open().
    Kit::FillLong(
        Ui("Others"), others, [this, wornMapping, cPower = badge->Power()](View row, const Ptr<Badge>& other) {
            ShowBadgeLine(row["FR_RunesChange"], *other);
            ShowBadgeWearer(row["SP_Weared"], wornMapping.Get(other->ID));
            row["SP_ArrowUp"].Show(other->Power() > cPower);
            row["SP_ArrowDown"].Show(other->Power() < cPower);
            row["BT_Change"].Click([this, other] {
                // The animal is read at the click, so the badge goes to the one selected then.
                UI_Badge& screen = Owner<UI_Badge>();
                screen.WearBadge(*other, screen.Animal().typeId);
            });
        });
    Kit::ScrollTo(Ui("Others"));
}
