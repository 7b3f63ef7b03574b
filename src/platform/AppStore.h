#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

#include <string>
#include <string_view>

/// The store of the other family of phones. This build starts no purchase there; it only passes receipts on.
class AppStore : public Singleton<AppStore> {
public:
    /// `callback` gets the next receipt, in place of who waited for it before.
    void PurchaseIOS(std::string_view /* productId */, Callback<const std::string&> callback)
    {
        _mCallBack = std::move(callback);
    }
    /// One that nobody waits for goes straight to the server.
    void VerifyProductReceiptData(const std::string& receipt);
    static void CompletedSKPaymentTransaction(std::string_view /* identifier */) { }

private:
    Callback<const std::string&> _mCallBack;
};
