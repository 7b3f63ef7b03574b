/*
 * Connects the server's payment answers with the stores and payment kits of the platform. For the
 * store behind PurchaseManager a key is set up, an order starts the purchase, and the answer to
 * the receipt goes back to the manager. The other messages complete App Store transactions or
 * start a WeChat or Alipay payment. Voucher payments differ: they are services that return a
 * result to their caller.
 */
#include "families/PaymentMessages.h"
#include "platform/AppStore.h"
#include "platform/PurchaseManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "protocol/ActionFactory.h"
#include "protocol/Message.h"
#include "protocol/Service.h"
#include "ui/widgets/FloatWord.h"

namespace {

// One store: its key at the start, an order when the player buys, and its receipt afterwards

struct Action4000 final : Message<Action4000, 4000> {
    static constexpr Field Reply[] = { { "str_icon_des", String } };
    void Apply(const ActionResult& reply) override
    {
        // An empty key is skipped, so PurchaseManager is not set up with nothing and keeps any
        // earlier key.
        if (const auto key = reply.Get<std::string>("str_icon_des"); !key.empty()) {
            PurchaseManager::Instance().InitPurchaseKey(key);
        }
    }
};

struct Action4005 final : Message<Action4005, 4005> {
    static constexpr Field Request[] = { { "request_buy_key", String } };
    static constexpr Field Reply[] = { { "pay_load_str", String }, { "product_id", String } };
    void Apply(const ActionResult& reply) override
    {
        // The product comes first and the payload second, the reverse of the order in Reply. Both
        // are strings, so a swap would compile.
        PurchaseManager::Instance().PurchaseAndroid(
            reply.Get<std::string>("product_id"), reply.Get<std::string>("pay_load_str"));
    }
};

struct Action4004 final : Message<Action4004, 4004> {
    static constexpr Field Request[] = { { "purchaseData", String } };
    static constexpr Field Reply[] = { { "result_code", String } };
    void Apply(const ActionResult& reply) override
    {
        PurchaseManager::Instance().GooglePlayPurchaseSuccess(reply.Get<std::string>("result_code"));
    }
};

// The others

struct Action4001 final : Message<Action4001, 4001> {
    static constexpr Field Transaction[] = { { "identifier", String } };
    static constexpr Field Request[] = { { "id", Int32 }, { "receipt", String } };
    static constexpr Field Reply[] = { { "Children_1", List, Transaction } };
    void Apply(const ActionResult& reply) override
    {
        // One answer may confirm several transactions, and each is completed by its own
        // identifier. With an empty list none is completed.
        for (const ActionResult& transaction : reply.GetList()) {
            AppStore::CompletedSKPaymentTransaction(transaction.Get<std::string>("identifier"));
        }
    }
};

struct Action4002 final : Message<Action4002, 4002> {
    static constexpr Field Request[] = { { "purchase_id", Int32 } };
    static constexpr Field Reply[] = { { "appid", String }, { "mch_id", String }, { "nonce_str", String },
        { "sign", String }, { "result_code", String }, { "trade_type", String }, { "prepay_id", String },
        { "timestamp", String }, { "partnerid", String }, { "package", String } };
    void Apply(const ActionResult& reply) override
    {
        // The comparison is exact: any other text, an empty one included, shows the error and
        // starts no payment.
        if (reply.Get<std::string>("result_code") == "SUCCESS") {
            const auto text = [&](std::string_view name) { return reply.Get<std::string>(name); };
            // Seven strings by position, in another order than in Reply; the compiler cannot catch
            // a mix-up, so check each name against the parameters of WXPay_Android.
            ThirdPlatformSDKManager::Instance().WXPay_Android(text("appid"), text("partnerid"), text("prepay_id"),
                text("package"), text("nonce_str"), text("timestamp"), text("sign"));
        } else {
            FloatWord::text("pay error");
        }
    }
};

struct Action4003 final : Message<Action4003, 4003> {
    static constexpr Field Request[] = { { "purchase_id", Int32 } };
    static constexpr Field Reply[] = { { "orderString", String } };
    void Apply(const ActionResult& reply) override
    {
        // The order string is passed on exactly as received.
        ThirdPlatformSDKManager::Instance().Alipay(reply.Get<std::string>("orderString"));
    }
};

/// A payment with vouchers: the caller learns whether it went through.
template <int Id> struct VoucherPayment final : Service<VoucherPayment<Id>, Id> {
    // Wire:: is spelled out because the base class depends on Id, and a template does not look up
    // bare names in such a base.
    static constexpr Wire::Field Paid[] = { { "success", Wire::Bool } };
    static constexpr Wire::Answer Replies[] = { { 0, Paid } };
    Ptr<ActionResult> Response() override
    {
        // For the same reason the member needs this-> and the call needs the word template. The
        // bool is wrapped in a new ActionResult, which is what the caller receives.
        return MakePtr<ActionResult>(ActionResult::Of(this->actionResult->template Get<bool>("success")));
    }
};
using Action3411 = VoucherPayment<3411>;
using Action3440 = VoucherPayment<3440>;

}

void AddPaymentMessages(ActionFactory& factory)
{
    // The two voucher payments are registered under their aliases, one instance of the template
    // for each id.
    factory.Add<Action4000, Action4005, Action4004, Action4001, Action4002, Action4003, Action3411, Action3440>();
}
