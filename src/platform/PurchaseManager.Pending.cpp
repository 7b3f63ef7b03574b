/*
 * Gives six of the purchase methods, from `Purchase` to `PurchaseOver`, a body that is just
 * `PENDING()`, with no argument passed on.
 */
#include "platform/PurchaseManager.h"

#include "core/Pending.h"

void PurchaseManager::Purchase(int) { PENDING(); }
void PurchaseManager::InitPurchaseKey(std::string_view) { PENDING(); }
void PurchaseManager::PurchaseAndroid(std::string_view, std::string_view) { PENDING(); }
void PurchaseManager::GooglePlayPurchaseSuccess(std::string_view) { PENDING(); }
void PurchaseManager::InitPurchaseOrders() { PENDING(); }
void PurchaseManager::PurchaseOver() { PENDING(); }
