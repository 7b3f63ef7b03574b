#pragma once

#include "core/Manager.h"

#include <string_view>

/// Payments through the phone's store.
class PurchaseManager : public SystemBasis<PurchaseManager> {
public:
    void Purchase(int rechargeId);
    void InitPurchaseKey(std::string_view key);
    void PurchaseAndroid(std::string_view productId, std::string_view payload);
    void GooglePlayPurchaseSuccess(std::string_view resultCode);
    void InitPurchaseOrders();
    void PurchaseOver();
};
