/*
 * Draws the price of a growth step in pieces, and leads to sources of more through one jump that
 * both functions share.
 */
#include "screens/room/unit/PieceCost.h"

#include "screens/room/RoomLook.h"
#include "screens/tips/UI_Tips.h"
#include "ui/kit/Kit.h"

namespace {

Callback<> JumpToPieces(const RoomUnit& unit)
{
    // Captures the item instead of `unit`, a reference that may no longer be valid when the tap
    // comes.
    return [item = unit.PieceItem()] { UI_Tips::Instance()->UnitPieceQuickJump(item); };
}

}

void PieceCost::Show(View cost, const RoomUnit& unit, int needed)
{
    RoomLook::ShowPicture(cost["SP_Animal_Icon"], unit.Base());
    RoomLook::ShowQuality(cost["SP_NeedBg"], unit.Row().quality);
    RoomLook::ShowCost(cost, Kit::ItemName(unit.PieceItem()), unit.Pieces(), needed);
    cost["FR_Animal_IconPlus"].Show(unit.Pieces() < needed).Click(JumpToPieces(unit));
}

void PieceCost::OfferSources(const RoomUnit& unit)
{
    constexpr int kTooFew = 530169, kYes = 84, kNo = 1516;
    Kit::Ask(Kit::Words(kTooFew), JumpToPieces(unit), Kit::Words(kYes), Kit::Words(kNo));
}
