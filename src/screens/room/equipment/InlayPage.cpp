/*
 * Draws the gem slots of the selected piece and turns taps on them into requests to the server.
 * ShowEvolvementInlay fills one row for each threshold in equipInlayUnlock and then the line about
 * the combination. Taps on a slot lead to the gem list, to compounding or straight to removal, and
 * both a choice from the list and a removal end in SendGemChange. Nothing here writes to gemList,
 * so a change can be seen only when the page is drawn again from an updated piece.
 */
#include "screens/room/equipment/InlayPage.h"

#include "features/items/GoodRules.h"
#include "features/room/EquipNotices.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/bag/GemMake.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Items.h"
#include "util/room/Gems.h"
#include "util/text/FixedText.h"

namespace {

// Parts numbered up to and including kPartsPerUnit give 2, higher ones give 1. The same number
// picks both the gems that fit and the list of combinations, so the two stay in step.
int GemKindOf(const GoodData& piece)
{
    constexpr int kForBoards = 1, kForAnimals = 2;
    return piece.part() <= GoodRules::kPartsPerUnit ? kForAnimals : kForBoards;
}

GoodList GemsFitting(const GoodData& piece)
{
    return Util::GetGemListByType(GameDefines::GemItemType, GemKindOf(piece));
}

// gemList may be shorter than the number of slots. With two entries, slot 2 reads as 0, which the
// callers treat as an empty slot.
int GemIn(const GoodData& piece, size_t slot) { return slot < piece.gemList.size() ? piece.gemList[slot] : 0; }

/// As a good with the uid of the piece that it sits in.
Ptr<GoodData> InlaidGem(const GoodData& piece, size_t slot)
{
    // The slot must hold a gem that the lookup knows, as the result is used without a check.
    // ShowSlot makes the same lookup before it calls ShowInlaid.
    const auto item = Util::GetIdByGemTypeAndGemId(GameDefines::GemItemType, GemIn(piece, slot));
    const Ptr<GoodData> gem = PackItem::Sample(static_cast<int>(item->id));
    gem->uid = piece.uid;
    return gem;
}

std::string CombinationEffect(const DataGemCombination& combination, int level)
{
    const auto attribute = TableAttribute::Instance().GetData(combination.property_type);
    // Levels count from 1 and the values from 0. Level 0 turns into a huge size_t and fails the
    // bound, as does level 3 with two values, and both give an empty text.
    const auto place = static_cast<size_t>(level - 1);
    if (!attribute || place >= combination.property.size()) {
        return {};
    }
    const std::string name = EquipLook::AttributeName(combination.property_type);
    // A relevanceId above 0 marks an attribute whose value is worded as a percentage; the others
    // are worded as a flat addition.
    return attribute->relevanceId > 0
        ? Kit::Words("携带装备时增加上阵队伍{0}属性{1}%", name, combination.property[place])
        : Kit::Words("携带装备时上阵队伍{0}属性+{1}", name, combination.property[place]);
}

}

// The bound comes first, so that a slot beyond the thresholds counts as closed. With thresholds of
// 5 and 10, a piece strengthened to 7 has slot 0 open and slot 1 closed.
bool InlayPage::IsSlotOpen(const GoodData& piece, size_t slot)
{
    return slot < GameDefines::equipInlayUnlock.size() && piece.strongLevel >= GameDefines::equipInlayUnlock[slot];
}

// The fitting gems are fetched once for all slots. A closed slot never raises the dot, even if a
// gem still sits in it.
bool InlayPage::CheckGemInlayRedPoint(const GoodData& piece)
{
    const GoodList gems = GemsFitting(piece);
    return std::ranges::any_of(std::views::iota(size_t { 0 }, GameDefines::equipInlayUnlock.size()),
        [&](size_t slot) { return IsSlotOpen(piece, slot) && Util::GetShowGemRed(GemIn(piece, slot), gems); });
}

void InlayPage::Initialize()
{
    Ui("gemCombinationBtn").Click([this] { OpenGemCombinationExplain(); });
}

// Both AddGem buttons open the same list; whether the choice fills or replaces is decided only
// when a gem is picked. The removal reads the gem at the moment of the tap, not when the row was
// drawn.
void InlayPage::GetGemEventListener(View view, size_t slot)
{
    view["FR_Empty/AddGem"].Click([this, slot] { OpenGemList(slot); });
    view["FR_Filled/AddGem"].Click([this, slot] { OpenGemList(slot); });
    view["Compound"].Click([this, slot] { CompoundGem(slot); });
    view["Disboard"].Click([this, slot] { SendGemChange(Disboard, GemIn(*Piece(), slot), 0, slot); });
}

void InlayPage::ShowEvolvementInlay()
{
    const GoodList gems = GemsFitting(*Piece());
    Kit::FillRows(Ui("Sp_Bg"), static_cast<int>(GameDefines::equipInlayUnlock.size()),
        [&](View view, int slot) { ShowSlot(view, static_cast<size_t>(slot), gems); });
    CheckGemCombination();
}

/// A gem stays within reach when its piece has handed its strengthening on.
void InlayPage::ShowSlot(View view, size_t slot, const GoodList& gems)
{
    const bool open = IsSlotOpen(*Piece(), slot);
    const bool filled = Util::GetIdByGemTypeAndGemId(GameDefines::GemItemType, GemIn(*Piece(), slot)) != nullptr;
    // Exactly one of the three panels shows: locked, empty or filled. A gem wins over the lock, so
    // a piece back at level 0 with a gem in the slot shows FR_Filled and not FR_Locked.
    view["FR_Locked"].Show(!open && !filled)["Unlockdes"].Text(
        Kit::Words("强化等级{0}级解锁", GameDefines::equipInlayUnlock[slot]));
    view["FR_Empty"].Show(open && !filled)["AddGem"].Dot(!gems.empty());
    GetGemEventListener(view, slot);
    if (const View inlaid = view["FR_Filled"].Show(filled); filled) {
        ShowInlaid(inlaid, slot, gems);
    }
}

void InlayPage::ShowInlaid(View view, size_t slot, const GoodList& gems)
{
    const Ptr<GoodData> gem = InlaidGem(*Piece(), slot);
    const DataGemProperty& row = *gem->GemPropertyData();
    // A gem of the top grade has nothing to grow into, so its button is switched off and gets no
    // dot.
    const bool canGrow = row.grade < GoodRules::kTopGemGrade;
    PackItem::Refresh(view["AddGem"], gem);
    view["AddGem"]["RedPoint"].Show(Util::GetShowGemRed(GemIn(*Piece(), slot), gems));
    view["Grade"].Text(Kit::Words(row.nameId));
    view["Property"].Text(
        Format("{0}:{1}+{2}", Kit::Words("属性"), EquipLook::AttributeName(row.property_type), row.property));
    // The button works without a second gem of the kind at hand; only the dot asks for at least
    // one more with the same itemId.
    view["Compound"].Enable(canGrow).Dot(canGrow && Util::GetGoodCountByItemId(gem->itemId) > 0);
}

void InlayPage::CompoundGem(size_t slot)
{
    Kit::PageOf<GemMake>(Over("FR_Over"), "Tips_GemMake").Init(*InlaidGem(*Piece(), slot), GemMake::FromSlot);
}

void InlayPage::OpenGemList(size_t slot)
{
    GoodList gems = GemsFitting(*Piece());
    std::ranges::stable_sort(gems, [](const auto& a, const auto& b) {
        return Util::GemPropertySortGrade(*a->GemPropertyData(), *b->GemPropertyData());
    });
    // The grade of the first gem is taken as the best one, so the sort must put the highest grade
    // in front. An empty list gives 0.
    const int best = gems.empty() ? 0 : gems.front()->GemPropertyData()->grade;
    const View list = Over("Gem_Choose");
    Kit::Pop(list);
    // The row callback holds copies of the slot and the best grade, so it does not lean on the
    // locals of this call.
    Kit::FillLong(list["ScrollView"], gems,
        [=, this](View row, const Ptr<GoodData>& gem) { GemItemUpdateCallBack(row, gem, slot, best); });
    Kit::ScrollTo(list["ScrollView"]);
}

/// The bag's best gems are marked when they beat the one in the slot.
void InlayPage::GemItemUpdateCallBack(View row, const Ptr<GoodData>& gem, size_t slot, int bestGrade)
{
    const auto inlaid = TableGemProperty::Instance().GetData(GemIn(*Piece(), slot));
    const DataGemProperty& offered = *gem->GemPropertyData();
    PackItem::Refresh(row["Equip"], gem);
    row["LB_Name"].Text(Kit::ItemName(gem->itemId));
    row["LB_Attribute_01"].Text(EquipLook::GemEffect(offered));
    // An empty slot has no row in the table, and then nothing is marked. With grade 3 in the slot
    // and 5 as the best, rows of grade 5 get the dot and rows of grade 4 do not; with grade 5 in
    // the slot none do.
    row["BT_Choose"].Dot(inlaid && inlaid->grade < bestGrade && offered.grade == bestGrade).Click([=, this] {
        OnGemSelectButtonClick(*gem, slot);
    });
}

void InlayPage::OnGemSelectButtonClick(const GoodData& gem, size_t slot)
{
    Over("Gem_Choose").Hide();
    if (const int old = GemIn(*Piece(), slot); old != 0) {
        SendGemChange(Replace, old, gem.eItemId(), slot);
    } else {
        SendGemChange(Inlay, gem.eItemId(), 0, slot);
    }
}

// What the two ids mean depends on the type: Inlay sends the new gem and 0, Disboard the old gem
// and 0, Replace the old gem first and then the new one. A caller that swaps them names the wrong
// gem.
void InlayPage::SendGemChange(GemSelectType type, int first, int second, size_t slot)
{
    Send([&] { NetManager::RequestUpdateGemWear(Piece()->uid, type, first, second, static_cast<int>(slot)); });
}

void InlayPage::CheckGemCombination()
{
    const GoodData& piece = *Piece();
    const DataGemCombination* combination
        = Util::GemCombination(piece.gemList, Util::GetGemCombinationList(GemKindOf(piece)));
    const View title = Ui("TitleLabel").Show(combination != nullptr);
    // Without a combination the title stays hidden and the level is not asked for, since the name
    // and the effect both come from the combination.
    if (!combination) {
        Ui("DetailLable").Text(Kit::Words("未触发宝石组合效果！"));
        return;
    }
    const int level = Util::GemCombinationLevel(piece.gemList);
    title.Text(Kit::Words("宝石组合：{0}", Util::WordsOf(combination->name)));
    Ui("DetailLable").Text(Format("Lv{0}:{1}", level, CombinationEffect(*combination, level)));
}

void InlayPage::OpenGemCombinationExplain()
{
    const View frame = Over("GemCombinationExplain");
    Kit::Pop(frame);
    Kit::Fill(frame["ScrollView"], Util::GetGemCombinationList(GemKindOf(*Piece())),
        [](View row, const DataGemCombination* combination) {
            row["gemCombinationName"].Text(Util::WordsOf(combination->name));
            // The explanation quotes the effect at level 1 for each combination, whatever level
            // the gems of the piece have reached.
            row["gemCombinationDescribe"].Text(CombinationEffect(*combination, 1));
            Kit::Fill(row["GemSpParents"], combination->Combination, [](View icon, int attribute) {
                const auto item = Util::GetItemByGemPropertyType(attribute);
                icon.Picture(item ? item->icon : "");
            });
        });
}
