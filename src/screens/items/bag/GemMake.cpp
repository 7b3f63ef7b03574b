/*
 * Lists the gems a player can merge, one row per kind, and previews turning two of the chosen kind
 * into one of the next grade. Init sets the choice and the slot before the page is shown. Refresh
 * then rebuilds gemList and redraws the rows and the preview, in that order, because the preview
 * indexes the list with the position that GetGemList has just settled. OnMakeClick only sends the
 * request. The outcome arrives as EID_GemMake, and its handler moves the choice along and
 * refreshes again.
 */
#include "screens/items/bag/GemMake.h"

#include "core/events/Room.h"
#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "protocol/MessageEvents.h"
#include "screens/items/bag/GemWishPanel.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Items.h"
#include "util/room/Gems.h"

namespace {

void ShowMakingGem(View place, int itemId)
{
    PackItem::Refresh(place["Equip"], itemId != 0 ? PackItem::Sample(itemId) : nullptr);
    place["LB_Name"].Text(Kit::ItemName(itemId));
}

/// 0 when there is none.
int NextGemItem(const DataGemProperty& gem)
{
    // Two lookups: the property row of the same type one grade up, then the gem item that carries
    // that row's id. Either may find nothing.
    const auto next = Util::GetGemDataByTypeAndGrand(gem.property_type, gem.grade + 1);
    const auto item
        = next ? Util::GetIdByGemTypeAndGemId(GameDefines::GemItemType, static_cast<int>(next->id)) : nullptr;
    return item ? static_cast<int>(item->id) : 0;
}

}

float GemMake::GetSuccessRateByGrade(int grade)
{
    // Each entry holds a grade and its odds as a fraction, so 0.35 becomes 35. A grade that isn't
    // listed gives 100 if it lies below all the listed ones, else 0: with 4, 5 and 6 listed, grade
    // 3 gives 100 and grade 7 gives 0.
    bool belowAll = true;
    for (const Floats& odds : GameDefines::GemMakeList) {
        if (ToInt(odds.at(0)) == grade) {
            return EquipLook::Tenths(odds.at(1) * 100);
        }
        belowAll = belowAll && grade < ToInt(odds[0]);
    }
    return belowAll ? 100 : 0;
}

bool GemMake::IsCompoundNextGem(int tempItemId, int nextItemId, int grade)
{
    const auto gem = PackItem::Sample(tempItemId)->GemPropertyData();
    const auto next = PackItem::Sample(nextItemId)->GemPropertyData();
    // With `grade` 0 the second gem must be exactly one grade higher; with 1 it must be of the
    // same grade.
    return gem && next && gem->property_type == next->property_type && next->grade - gem->grade == 1 - grade;
}

void GemMake::Initialize()
{
    const View page = Ui("FR_GemMake");
    page["SP_Close"].Click([this] { Hide(); });
    page["SP_BgMask"].Click([this] { Hide(); });
    Ui("BT_Make").Click([this] { OnMakeClick(); });
    Ui("BT_Wish").Click([this] { Kit::PageOf<GemWishPanel>(Ui(), "FR_GemWish").Show(); });
    Ui("BT_Toggle").Click([this] {
        // Neither the list nor the choice depends on this switch, so redrawing the preview is
        // enough.
        isCompositionOfAll = !isCompositionOfAll;
        RefreshGemMake();
    });
}

void GemMake::Init(const GoodData& gem, int openType)
{
    Hide();
    Ui("FR_GemWish").Hide();
    chooseGemUId = gem.itemId;
    // Both slot fields go back to 0 when opened from elsewhere, or the gem of an earlier opening
    // would still be counted.
    _slotPiece = openType == FromSlot ? gem.uid : 0;
    _slotItem = openType == FromSlot ? gem.itemId : 0;
    isCompositionOfAll = false;
    Show();
    // The index is only right once GetGemList has run for the new choice, so scrolling comes last.
    Kit::ScrollTo(Ui("Left"), static_cast<int>(lastChooseGoodIndex));
}

void GemMake::OnShow()
{
    RefreshOn({ EID_GemWishInfoUpdate });
    Listen(EID_GemMake, EventCallBack::Of<&GemMake::EventRefreshGemMake>(this));
}

void GemMake::Refresh()
{
    GetGemList();
    RefreshLeftGemItem();
    RefreshGemMake();
}

/// When the chosen kind is used up, the one that has moved into its place is chosen.
void GemMake::GetGemList()
{
    gemList.clear();
    GoodList gems = Util::GetGoodListByType(GameDefines::GemItemType);
    // The gem in the slot is added to those from the bag, so one loose gem of the same kind is
    // enough to make a pair.
    if (_slotItem != 0) {
        gems.push_back(PackItem::Sample(_slotItem));
    }
    for (const Ptr<GoodData>& gem : gems) {
        const auto row = gem->GemPropertyData();
        // Several stacks of one kind become one row with their counts added up: stacks of 3 and 2
        // give 5. Kinds of the top grade are left out, as nothing can be made from them.
        if (const size_t known = GetScrollViewIndexByItemId(gem->itemId); known < gemList.size()) {
            gemList[known].count += gem->count;
        } else if (row && row->grade < GoodRules::kTopGemGrade) {
            gemList.push_back({ gem->itemId, gem->count, row.Get() });
        }
    }
    std::ranges::stable_sort(
        gemList, [](const Entry& a, const Entry& b) { return Util::GemPropertySort(*a.row, *b.row); });
    // Positions are looked up after sorting, since sorting moves the rows. If the last row, index
    // 4 of five, is used up, four rows remain and min(4, 3) chooses index 3. An empty list leaves
    // the old choice as it is.
    if (const size_t chosen = GetScrollViewIndexByItemId(chooseGemUId); chosen < gemList.size()) {
        lastChooseGoodIndex = chosen;
    } else if (!gemList.empty()) {
        lastChooseGoodIndex = std::min(lastChooseGoodIndex, gemList.size() - 1);
        chooseGemUId = gemList[lastChooseGoodIndex].itemId;
    }
}

size_t GemMake::GetScrollViewIndexByItemId(int itemId) const
{
    return static_cast<size_t>(std::ranges::find(gemList, itemId, &Entry::itemId) - gemList.begin());
}

Maybe<const GemMake::Entry> GemMake::GetMinLevelGemData() const
{
    Maybe<const Entry> lowest;
    for (const Entry& gem : gemList) {
        // The strict comparison keeps the first gem among those of equal grade.
        if (gem.count > 1 && (!lowest || gem.row->grade < lowest->row->grade)) {
            lowest = &gem;
        }
    }
    return lowest;
}

void GemMake::RefreshLeftGemItem()
{
    Kit::FillLong(Ui("Left"), gemList, [this](View row, const Entry& gem) {
        PackItem::Refresh(row["Equip"], PackItem::Sample(gem.itemId, gem.count));
        row["LB_Name"].Text(Kit::ItemName(gem.itemId));
        row["LB_Attribute"].Text(EquipLook::GemEffect(*gem.row));
        row["SP_CanMakeFlag"].Show(gem.count > 1);
        row["LB_Make"].Show(gem.count > 1);
        row["Sp_Select"].Show(gem.itemId == chooseGemUId);
        // The handler keeps the item id and not the entry, because Refresh rebuilds gemList and
        // the entry would be gone.
        row.Click([this, itemId = gem.itemId] {
            chooseGemUId = itemId;
            Refresh();
        });
    });
}

void GemMake::RefreshGemMake()
{
    // An empty list gives a blank entry with count 0 and no row. The row is therefore only
    // followed for a count above 1 or after a null check.
    const Entry gem = gemList.empty() ? Entry() : gemList[lastChooseGoodIndex];
    const int made = gem.count > 1 ? NextGemItem(*gem.row) : 0;
    // This is the grade to be made, not that of the chosen gem: for a gem of grade 3, both the
    // odds and the blessing are looked up with 4.
    const int grade = gem.row ? gem.row->grade + 1 : 0, wish = GemWishPanel::GetOpenWishType();
    ShowMakingGem(Ui("SelectLeft"), gem.itemId);
    ShowMakingGem(Ui("SelectRight"), gem.count > 1 ? gem.itemId : 0);
    ShowMakingGem(Ui("SelectCenter"), made);
    const float rate = made != 0 ? GetSuccessRateByGrade(grade) : 0;
    const float luck = made != 0 ? GemWishPanel::GetRatioAddByGemGrade(wish, grade) : 0;
    Ui("LB_RatioBase").Text(Kit::Words("成功率{0}%", rate));
    Ui("LB_RatioAdd").Show(made != 0).Text(Format("+{0}%", luck));
    Ui("BT_Make").Enable(made != 0);
    Ui("BT_Toggle/SP_On").Show(isCompositionOfAll);
    Ui("LB_OpenState").Text(GemWishPanel::GetIsOpenWish() ? Kit::Words("开启") : Kit::Words("未开启"));
}

void GemMake::OnMakeClick()
{
    constexpr int kAll = 1, kOne = 2;
    // The piece is named only when the chosen kind is the one in its slot; for other kinds 0 is
    // sent.
    const int piece = chooseGemUId == _slotItem ? _slotPiece : 0;
    Send([&] { NetManager::RequestMakeGem(chooseGemUId, isCompositionOfAll ? kAll : kOne, piece); });
}

void GemMake::EventRefreshGemMake(Maybe<EventParam> param)
{
    const auto result = param.As<Event_GemMake>();
    if (!result) {
        return;
    }
    // When making all at once, a run without failures passes without a message.
    if (!isCompositionOfAll || result->failNum > 0) {
        Kit::Say(Kit::Words("本次合成成功{0}次，失败{1}次", result->succeedNum, result->failNum));
    }
    const int chosenBefore = chooseGemUId;
    // After a success from a slot, the choice follows the gem just made. The slot's own gem moves
    // up only if the result is its next grade. Both must be set before Refresh, which counts the
    // slot's gem in.
    if (_slotItem != 0 && result->succeedNum > 0) {
        if (IsCompoundNextGem(_slotItem, result->itemId, 0)) {
            _slotItem = result->itemId;
        }
        chooseGemUId = result->itemId;
    }
    Refresh();
    // Refresh may also have moved the choice, when the old kind was used up, so the comparison
    // comes after it.
    if (chooseGemUId != chosenBefore) {
        Kit::ScrollTo(Ui("Left"), static_cast<int>(lastChooseGoodIndex));
    }
}
