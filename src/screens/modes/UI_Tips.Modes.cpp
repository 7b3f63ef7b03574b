/*
 * Forwards the offer of another co-op battle to CoopBuyFrame, moving the callback along.
 */
#include "screens/tips/UI_Tips.h"

#include "screens/modes/CoopBuyFrame.h"

void UI_Tips::ShowMessage2veBuy(int fee, int restTimes, Callback<> cb)
{
    TipFrame::Get<CoopBuyFrame>().Open(fee, restTimes, std::move(cb));
}
