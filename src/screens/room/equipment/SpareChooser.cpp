/*
 * Previews a piece after its next break and lets the player tick the copies to be spent. Open has
 * to run first: it sets needCost, empties selectList and keeps the callback that the button calls
 * later. Taps keep selectList at needCost or below, and the button goes through only when that
 * number is reached.
 */
#include "screens/room/equipment/SpareChooser.h"

#include "features/room/EquipNotices.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "ui/kit/Kit.h"

namespace {

/// From the last level of its quality it goes on to the next quality.
Ptr<GoodData> AfterBreak(const GoodData& piece)
{
    constexpr int kIdsPerQuality = 100;
    const auto last = TableEquipBreak::Instance().GetMaxBreakLevelData(piece.Quality());
    // At the last break level of a quality the itemId goes up by 100 and the level restarts, so
    // item 12305 becomes 12405 at level 0. Below it, level 2 simply becomes 3. All this is done on
    // a copy, and the piece itself stays as it is.
    const bool atTop = last && last->breakLevel == piece.breakLevel && last->costCount > 0;
    const Ptr<GoodData> after = MakePtr<GoodData>(piece);
    after->itemId += atTop ? kIdsPerQuality : 0;
    after->breakLevel = atTop ? 0 : piece.breakLevel + 1;
    after->unitTypeId = 0;
    return after;
}

}

void SpareChooser::Initialize()
{
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("BT_Close").Click([this] { Hide(); });
    Ui("BT_Break").Click([this] { OnBreakClick(); });
}

void SpareChooser::Open(const Ptr<GoodData>& piece, Callback<> onChosen)
{
    needCost = static_cast<size_t>(
        TableEquipBreak::Instance().GetCostByQualityAndBreakLevel(piece->Quality(), piece->breakLevel));
    // Ticks from an earlier opening must not count for this piece; the boxes below are cleared to
    // match.
    selectList.clear();
    _onChosen = std::move(onChosen);
    Show();
    ShowOutcome(*piece);
    Ui("LB_Need").Text(Kit::Words("需要消耗{0}个{1}", needCost, EquipLook::Name(*piece)));
    Kit::Fill(Ui("Spares"), Util::GetBreakEquipList(*piece), [this](View cell, const Ptr<GoodData>& spare) {
        PackItem::Refresh(cell, spare);
        PackItem::SetShowCheckBox(cell, true);
        PackItem::SetChooseCheckBox(cell, false);
        cell.Click([this, cell, uid = spare->uid] { OnSpareClick(cell, uid); });
    });
    Kit::ScrollTo(Ui("Spares"));
}

void SpareChooser::ShowOutcome(const GoodData& piece)
{
    const Ptr<GoodData> after = AfterBreak(piece);
    PackItem::Refresh(Ui("Equip"), after);
    Ui("LB_Name").Text(EquipLook::Name(*after));
    EquipLook::ShowBreakGain(Ui("FR_Info"), piece, *after);
}

void SpareChooser::OnSpareClick(View cell, int uid)
{
    // A ticked spare is looked for first, so it can be unticked even when the number is full. With
    // needCost at 2, a third tick is refused with a message.
    if (selectList.contains(uid)) {
        selectList.erase(uid);
    } else if (selectList.size() < needCost) {
        selectList.insert(uid);
    } else {
        Kit::Say(Kit::Words("选中的装备已足够"));
    }
    // The box is set from selectList and not flipped, so a refused tap leaves it clear.
    PackItem::SetChooseCheckBox(cell, selectList.contains(uid));
}

void SpareChooser::OnBreakClick()
{
    if (selectList.size() < needCost) {
        Kit::Say(Kit::Words("选中的装备不足"));
        return;
    }
    // Hiding comes before the callback, so whatever the callback opens is not closed again by this
    // page.
    Hide();
    _onChosen();
}
