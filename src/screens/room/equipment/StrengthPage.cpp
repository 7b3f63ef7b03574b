/*
 * Shows the selected piece at its present strengthening, what one more level would add and what
 * that level costs. The page keeps no state of its own and reads Piece() on each call, so it has
 * to be drawn again after a change. Strengthening itself is left to the equipment page, which gets
 * the tap.
 */
#include "screens/room/equipment/StrengthPage.h"

#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "screens/room/equipment/StrongCost.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Kit.h"
#include "util/room/DataUtil.h"

void StrengthPage::ShowEvolvementStrong()
{
    constexpr int kPips = 5; // extra attributes grow with every fifth level
    const Ptr<GoodData> piece = Piece();
    PackItem::Refresh(Ui("Equip"), piece);
    Ui("Equip")["LB_Level"].Text("");
    Ui("Equip")["LB_EX"].Text(Format("+{0}", piece->strongLevel));
    Ui("In_Equipment").Hide();
    // The name is taken from a sample made from the itemId alone, so the piece's own levels play
    // no part in it.
    Ui("LB_Name").Text(EquipLook::Name(*PackItem::Sample(piece->itemId)));
    Ui("Before/LB_Level").Text(EquipLook::BreakLevelText(*piece));
    Ui("Before/LB_Gear").Text(EquipLook::GearLevelText(piece->Level()));
    Ui("LB_Power").Number(piece->score);
    // Levels 1 to 5 light one to five stars, and level 6 starts again at one. Level 0 is set
    // apart, as it lights none.
    Kit::ShowStars(Ui("FR_Bar"), piece->strongLevel < 1 ? 0 : (piece->strongLevel - 1) % kPips + 1);
    // The tap holds the piece that was drawn, so it strengthens that one even if the selection has
    // changed since.
    Ui("BT_Strength")
        .Picture(StrongCost::ButtonPicture(piece->strongLevel, StrongCost::Owned()))
        .Dot(EquipmentPage::CheckEquipStrongRedPoint(piece))
        .Click([this, piece] { Host().OnEvolvementStrongClick(piece); })
        .GetNode()
        .GetOrAdd<CountsTaps>();
    ShowAttributes();
    ShowCost();
}

void StrengthPage::ShowAttributes()
{
    const GoodData& piece = *Piece();
    GoodData next = piece;
    // The comparison adds 1 or 0. A piece with Level() 10 stops at 20, where both sides are equal,
    // the gain is 0 and the green figure is hidden.
    next.strongLevel += piece.strongLevel < 2 * piece.Level(); // the level of player that the piece is made for
    const auto show = [](View line, std::string text, float gain) {
        // Tenths comes before the test, so the figure that is tested is also the one printed.
        gain = EquipLook::Tenths(gain);
        line["LB_Value"].Text(text);
        line["LB_NextLevel"].Show(gain > 0).Text(Format("+{0}", gain));
    };
    show(Ui("AttributeMain"), EquipLook::MainLine(piece),
        EquipLook::MainValue(piece, next.strongLevel) - EquipLook::MainValue(piece, piece.strongLevel));
    Kit::Fill(Ui("AttributeList"), piece.baseProperty, [&](View line, const PropertyData& extra) {
        show(line, EquipLook::ExtraLine(piece, extra),
            DataUtil::GetExtraAttrValue(next, extra) - DataUtil::GetExtraAttrValue(piece, extra));
    });
}

void StrengthPage::ShowCost()
{
    // From is used and not Now, so the price stays in view when the player's level holds the piece
    // back. It goes only when the table has no usable next row.
    const auto cost = StrongCost::From(Piece()->strongLevel);
    if (Ui("Down").Show(cost.has_value()); cost) {
        Ui("Item0/LB_Need").Text(Price(StrongCost::Owned().stones, cost->stones, false));
        Ui("Item1/LB_Need").Text(Price(StrongCost::Owned().money, cost->money, true));
    }
}
