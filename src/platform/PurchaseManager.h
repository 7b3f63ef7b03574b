#pragma once

#include "base/Maybe.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"
#include "net/RequestGuard.h"

#include <string>
#include <string_view>

class DataRecharge;

/// Buys the products of the recharge table; the last order counts. It pays with vouchers, through the phone's store or
/// through the publisher. What was bought arrives by the server's pushes, the last of which ends the purchase.
class PurchaseManager : public SystemBasis<PurchaseManager> {
public:
    /// They buy vouchers, and so aren't paid with those.
    static constexpr int kVoucherProducts[] = { 600001, 600006, 600018, 600030, 600098, 600198, 600328, 600648 };

    /// `attach_data` reaches the server with the payment, except through the store.
    void Purchase(int productID, std::string_view attach_data = {});
    void PurchaseOver();
    /// "￥6": what the product is charged at. Empty without a row.
    static std::string PriceText(int productID);

    // the store
    void InitPurchaseOrders();
    void InitPurchaseKey(std::string_view key);
    void PurchaseAndroid(std::string_view buykey, std::string_view preload);
    /// The player has paid. The receipt stays on the device until the server has answered it.
    void KeepReceipt(const std::string& receipt);
    /// At each login: those that an earlier one has left.
    void SendKeptReceipts();
    void GooglePlayPurchaseSuccess(std::string_view info);
    void PurchaseIos(int id, Callback<const std::string&> result);
    void PurchaseIosQuillet(int id, Callback<const std::string&> result);

    Maybe<const DataRecharge> recharge() const; // of the last purchase with money

private:
    struct Wish {
        int productID = 0;
        std::string attach_data;
    };

    void DaiJinQuanRecharge(const Wish& wish);
    void OfferVoucher(int voucher, const Wish& wish, Callback<> otherwise);
    void PayWithVoucher(int voucher, const Wish& wish);
    void RechargeAction(const Wish& wish);
    void Fail();
    void StopWaiting();
    Routine AwaitPayment();
    void SendReceipts();
    Routine RepeatReceipts();

    int _lastProduct = 0;
    RequestGuard _order, _confirmation;
    RoutineHandle _patience, _repeating;
    std::string _sentReceipt;
};
