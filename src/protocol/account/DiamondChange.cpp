/*
 * Sorts a change of diamonds by its sign: a gain is reported as a reward, a loss as one purchase
 * at a positive price (-30 becomes 30), and 0 finishes the payment.
 */
#include "protocol/account/DiamondChange.h"

#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameDefines.h"
#include "util/LogServer.h"

namespace {

void FinishPayment()
{
    if (!GameDefines::USE_GM && !GameDefines::CHARGE_ORDER_ID.empty()) {
        QoDataAnalyticsManager::Instance().OnEvent(Format("ZBUY_{0}", GameDefines::CHARGE_ITEM_ID));
    }
    PurchaseManager::Instance().PurchaseOver();
    // The record must go to the log before the cache is cleared.
    LogServer::Put(GameDefines::CHARGE_Info_cache_kv, LogServer::DataType::PayLog);
    GameDefines::CHARGE_Info_cache_kv.Clear();
}

}

void ReportDiamondChange(int change, std::string_view reason)
{
    if (change > 0) {
        QoDataAnalyticsManager::Instance().OnReward(change, reason);
    } else if (change < 0) {
        QoDataAnalyticsManager::Instance().OnPurchase(reason, 1, -change);
    } else {
        FinishPayment();
    }
}
