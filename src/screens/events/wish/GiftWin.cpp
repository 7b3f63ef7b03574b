/*
 * Draws the pack cards and the free box, and passes taps on through callbacks that GiftPanel sets.
 */
#include "screens/events/wish/GiftWin.h"

#include "ui/kit/Boxes.h"

void GiftWin::OnCreate()
{
    for (const char* box : { "FR_FreeBox", "FR_FreeBox/FR_Box/SP_Box" }) {
        Ui(box).Click([this] { OnFreeBoxClickCallback(); });
    }
}

void GiftWin::UpdateData(int row, const Offer& offer)
{
    const View card = Row(row);
    // A limit below 1 shows the price alone; otherwise the purchases follow it, such as 2/3.
    card["BT_Buy/Label"].Text(offer.limit < 1 ? Kit::Words("{0}元", offer.price)
                                              : Kit::Words("{0}元({1}/{2})", offer.price, offer.bought, offer.limit));
    card["BT_Buy"].Show(!offer.soldOut).Click([this, row] { OnBuyClickCallback(row); });
    card["BT_Sellout"].Show(offer.soldOut);
    card["SP_Daily"].Show(offer.daily);
}

void GiftWin::UpdateData(int row, int slot, WishItem item)
{
    const View cell = Slot(row, slot);
    ShowItem(cell["FR_Item"], item);
    // The button stands in while the slot shows no item. Both lead to the chooser, so a choice can
    // still be changed.
    cell["BT_Gird"].Show(!cell["FR_Item"].Shown());
    for (const char* button : { "BT_Gird", "FR_Item" }) {
        cell[button].Click([this, row, slot] { OnRequestCallback(row, slot); });
    }
}

void GiftWin::UpdateDailyAwardState(bool taken)
{
    Ui("FR_FreeBox/SP_BoxOpen").Show(taken);
    Ui("FR_FreeBox/FR_Box").Show(!taken);
}
