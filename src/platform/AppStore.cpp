/*
 * Hands a receipt to the callback that waits for it, or else to the server.
 */
#include "platform/AppStore.h"

#include "util/goods/Costs.h"

void AppStore::VerifyProductReceiptData(const std::string& receipt)
{
    // Emptied before the call, so each callback gets one receipt and may itself ask for the next.
    if (const auto waiting = std::exchange(_mCallBack, nullptr)) {
        waiting(receipt);
    } else {
        Util::PurchaseByRMBAppStore(receipt);
    }
}
