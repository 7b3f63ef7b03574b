/*
 * Fills the purchase dialog and wires its buttons to the caller's callback. Open returns at once,
 * and the outcome comes later through the click handlers, which hide the frame before they do
 * anything else.
 */
#include "screens/modes/CoopBuyFrame.h"

#include "net/requests/CoopRequests.h"
#include "util/goods/Costs.h"
#include "util/text/Language.h"

void CoopBuyFrame::Open(int fee, int restTimes, Callback<> done)
{
    constexpr int kQuestion = 3090032;
    constexpr int kNo = 3090031;
    constexpr int kLeft = 3090030;
    SetText("LB_Content", Util::GetLanguageStr(kQuestion));
    SetText("Grid/BT_Cancel/LB_Button", Util::GetLanguageStr(kNo));
    SetText("Grid/BT_Okay/LB_Price", Util::PetMoneyConvert(fee));
    SetText("Grid/BT_Okay/LB_Times", Format(Util::GetLanguageStr(kLeft), restTimes));
    // done is captured by value, because the click comes after Open has returned.
    Click("Grid/BT_Okay", [this, fee, done] {
        Hide();
        if (Util::MoneyEnough(fee)) {
            NetManager::RequestBuy2VEBattleCount();
            done();
        }
    });
    for (const std::string_view closer : { "Grid/BT_Cancel", "BT_Close" }) {
        Click(closer, [this, done] {
            Hide();
            done();
        });
    }
    Show();
}
