/*
 * Leads a purchase through its ways of paying and sees that receipts reach the server. `Purchase`
 * offers golden coupons, then vouchers, and at last `RechargeAction` asks for money through the
 * store or the publisher. Receipts are queued in the preferences for each player, and
 * `RepeatReceipts` sends them one at a time; `_sentReceipt` holds the one that is under way, and
 * `GooglePlayPurchaseSuccess` empties it. `PurchaseOver` and `Fail` close an order.
 */
#include "platform/PurchaseManager.h"

#include "core/player/PlayerProfile.h"
#include "engine/host/Machine.h"
#include "engine/host/Phone.h"
#include "engine/storage/Preferences.h"
#include "net/ActionParam.h"
#include "net/Net.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ServiceRequests.h"
#include "platform/AppStore.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "tables/shops/RechargeTables.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Boxes.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/goods/Items.h"
#include "util/text/ServerText.h"

#include <random>

namespace {

constexpr int kGoldenCoupon = 900001, kVoucher = 900002; // items; each pays one unit of money

constexpr std::string_view kBuyerKey = "PayingPlayer"; // a receipt may come when nobody is logged in
// Stands between receipts in the stored text, so a receipt must not contain it.
constexpr char kReceiptEnd = '\x1e';

std::string ReceiptsKey(int player) { return Format("{0},Receipts", player); }

std::vector<std::string> KeptReceipts(int player)
{
    std::vector<std::string> receipts = Text::Split(Preferences::GetString(ReceiptsKey(player)), { &kReceiptEnd, 1 });
    // The text may end with the separator, which leaves an empty part after the split.
    std::erase(receipts, "");
    return receipts;
}

/// Takes a receipt out of the player's queue; one that is kept goes to its end.
void FileReceipt(int player, const std::string& receipt, bool keep)
{
    std::string queue;
    for (const std::string& other : KeptReceipts(player)) {
        // Equal receipts are skipped here, so one that is filed again isn't stored twice. With A,
        // B and C in the queue, keeping B gives A, C, B; not keeping it gives A, C.
        queue += other == receipt ? "" : other + kReceiptEnd;
    }
    Preferences::SetString(ReceiptsKey(player), keep ? queue + receipt : queue);
    Preferences::Save();
}

/// The beginning of a random GUID: "1f0c9a7e-53b2-4d".
std::string NewOrderId()
{
    std::random_device chance;
    std::string id = "xxxxxxxx-xxxx-4x";
    for (char& digit : id) {
        // The dashes and the 4 stay; the 13 places marked x become random hex digits.
        digit = digit == 'x' ? "0123456789abcdef"[chance() % 16] : digit;
    }
    return id;
}

// Reads `CHARGE_ORDER_ID`, so the new order must have its number before this is called.
Dict<std::string, std::string> PayRecord(const DataRecharge& row)
{
    // Indexed by the value of `NetworkReach()`: the order must match that enum, and a fourth value
    // would need a fourth text.
    constexpr const char* kReaches[]
        = { "NotReachable", "ReachableViaCarrierDataNetwork", "ReachableViaLocalAreaNetwork" };
    const PlayerProfile& player = PlayerProfile::Instance();
    return { { "id", ToText(row.id) }, { "type_str", row.type_str }, { "type", ToText(row.type) },
        { "cost", ToText(row.cost) }, { "gain", ToText(row.gain) }, { "diamond_worth", ToText(row.diamond_worth) },
        { "seed_worth", ToText(row.seed_worth) }, { "orderid", GameDefines::CHARGE_ORDER_ID },
        { "IS_RELEASE_BUILD", GameDefines::IS_RELEASE_BUILD ? "True" : "False" }, { "UserID", ToText(player.ID) },
        { "Name", player.Name }, { "Platform", Machine::Platform() },
        { "Channel", Format("{0}-{1}", GameDefines::SectionId, GameDefines::BlockId) },
        { "Net", kReaches[static_cast<int>(Machine::NetworkReach())] }, { "DeviceMode", Machine::Model() },
        { "GameID", VersionInfo::GameID }, { "QuDao", VersionInfo::GetChannelName() } };
}

void ShowChargingCover(bool show)
{
    if (const auto tips = StatusCovers::Instance()) {
        tips->ShowCharging(show);
    }
}

}

// `_lastProduct` is set by `RechargeAction` and outlives `PurchaseOver`, so the row can still be
// asked for when the order is closed.
Maybe<const DataRecharge> PurchaseManager::recharge() const { return TableRecharge::Instance().GetData(_lastProduct); }

std::string PurchaseManager::PriceText(int productID)
{
    const auto row = TableRecharge::Instance().GetData(productID);
    return row ? Format("￥{0}", row->cost) : std::string();
}

void PurchaseManager::Purchase(int productID, std::string_view attach_data)
{
    if (_order.Busy()) {
        Kit::Say(Kit::Words("上一笔支付还没有完成"));
        return;
    }
    // Holds a copy of the text, because the answer to a question may come when the caller's view
    // is gone.
    const Wish wish { productID, std::string(attach_data) };
    OfferVoucher(kGoldenCoupon, wish, { this, [this, wish] { DaiJinQuanRecharge(wish); } });
}

void PurchaseManager::DaiJinQuanRecharge(const Wish& wish)
{
    // Golden coupons have already been offered for these products too; just the second question is
    // skipped.
    if (std::ranges::count(kVoucherProducts, wish.productID) > 0) {
        RechargeAction(wish);
    } else {
        OfferVoucher(kVoucher, wish, { this, [this, wish] { RechargeAction(wish); } });
    }
}

/// There is one box, so a later question takes the place of an earlier one.
void PurchaseManager::OfferVoucher(int voucher, const Wish& wish, Callback<> otherwise)
{
    constexpr int kQuestion = 3307036, kYes = 3307037, kNo = 3307038;
    const auto row = TableRecharge::Instance().GetData(wish.productID);
    // Without a row the purchase ends here silently: `otherwise` isn't called either.
    if (!row) {
        return;
    }
    // One item pays one unit, and a price can't be split between vouchers and money. At a price of
    // 6, six items bring the question, while five lead straight to the next way of paying.
    if (static_cast<float>(Util::GetGoodCountByItemId(voucher)) < row->cost) {
        otherwise();
        return;
    }
    Util::ShowMessageYesNo(TipType::OkayAndCancel, Kit::Words(kQuestion), Kit::Words(kYes), Kit::Words(kNo),
        { this, [this, voucher, wish] { PayWithVoucher(voucher, wish); } }, {}, std::move(otherwise));
}

void PurchaseManager::PayWithVoucher(int voucher, const Wish& wish)
{
    // Reacts to a refusal or a missing result. After a yes the order stays open until
    // `PurchaseOver` is called from elsewhere.
    const ActionCallback answered(this, [this](const Ptr<ActionResult>& paid) {
        if (!paid || !paid->GetValue<bool>()) {
            Fail();
        }
    });
    // The first callable captures locals by reference, so it must run before this method returns.
    _order.Send(
        [&] {
            voucher == kGoldenCoupon ? NetManager::RequestGoldenCoupons(wish.productID, wish.attach_data, answered)
                                     : NetManager::RequestDaiJinQuan(wish.productID, wish.attach_data, answered);
        },
        [this] { Net::NoNetWorkWaitingPlayer ? PurchaseOver() : Fail(); }); // on a cut line it may have gone through
}

void PurchaseManager::RechargeAction(const Wish& wish)
{
    const auto row = TableRecharge::Instance().GetData(wish.productID);
    if (!row) {
        return;
    }
    _patience.Stop(); // that of an order before it
    // One wait for both ways of paying, though the publisher's way shows no cover. `PurchaseOver`
    // ends it early.
    _patience = StartOnApp(this, AwaitPayment());
    _lastProduct = GameDefines::CHARGE_ITEM_ID = wish.productID;
    GameDefines::CHARGE_ORDER_ID = NewOrderId();
    // Must follow the new order number, which goes into the record.
    GameDefines::CHARGE_Info_cache_kv = PayRecord(*row);
    if (GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY) {
        // Remembers the buyer for `KeepReceipt`, which files the receipt under this player even if
        // another one is logged in by then.
        Preferences::SetInt(kBuyerKey, PlayerProfile::Instance().ID);
        ShowChargingCover(true);
        // Two ways to fail: `Send` returns false, or the request fails later and the second
        // callable runs.
        if (!_order.Send([&] { NetManager::RequestPayItemGooglePlay(wish.productID); }, [this] { Fail(); })) {
            Fail();
        }
    } else {
        QuilletSDKManager::Instance().QUILLET_SDK_PAY(*row, wish.attach_data);
    }
    // Reported for both ways of paying, and also when the store request has just failed.
    QoDataAnalyticsManager::Instance().OnTAEvent("order_init", { { "pay_id", wish.productID } });
}

/// The phone doesn't tell of a cancelled payment. The order stays on record for a delivery that comes later.
Routine PurchaseManager::AwaitPayment()
{
    constexpr float kLongest = 30; // seconds
    co_await UnscaledSeconds(kLongest);
    // Not `PurchaseOver`, which would clear the order's number. It also stops the handle of this
    // very routine, so steps added below might not run.
    StopWaiting();
}

void PurchaseManager::StopWaiting()
{
    _patience.Stop();
    ShowChargingCover(false);
}

// Closes the order, whether it was paid or not. `_lastProduct` and the pay record stay.
void PurchaseManager::PurchaseOver()
{
    StopWaiting();
    GameDefines::CHARGE_ITEM_ID = 0;
    GameDefines::CHARGE_ORDER_ID.clear();
}

void PurchaseManager::Fail()
{
    PurchaseOver();
    Kit::Say(Kit::Words("支付没有成功"));
}

// --- the store

void PurchaseManager::InitPurchaseOrders()
{
    const auto products = TableRecharge::Instance().Values() | std::views::transform(&DataRecharge::id);
    Phone::Instance().Call("InitOrderList", ServerText::Joined(products));
}

void PurchaseManager::SendKeptReceipts()
{
    // If it were still set, `RepeatReceipts` would take it for a failed one and file it under the
    // player who is logged in now.
    _sentReceipt.clear(); // of an earlier login
    SendReceipts();
}

void PurchaseManager::InitPurchaseKey(std::string_view key)
{
    if (VersionInfo::CurChannel() == static_cast<int>(GameDefines::Channels::GooglePlay)) {
        LogManager::Log("google play init key");
        Phone::Instance().Call("InitPurchaseHelper", key);
    }
}

void PurchaseManager::PurchaseAndroid(std::string_view buykey, std::string_view preload)
{
    Phone::Instance().Call("Pay", buykey, preload);
}

void PurchaseManager::KeepReceipt(const std::string& receipt)
{
    // The current player stands in when no buyer has been stored.
    FileReceipt(Preferences::GetInt(kBuyerKey, PlayerProfile::Instance().ID), receipt, true);
    SendReceipts();
}

void PurchaseManager::SendReceipts()
{
    // A new start also sets the pause back to 2 seconds. A receipt that is under way stays in
    // `_sentReceipt`, and the new routine waits for its answer first.
    _repeating.Stop();
    _repeating = StartOnApp(this, RepeatReceipts());
}

/// After some failures it leaves them to the next login.
Routine PurchaseManager::RepeatReceipts()
{
    const int player = PlayerProfile::Instance().ID;
    co_await NextFrame();
    // Failures double the pause, successes leave it alone: 2, 4, 8 and so on up to 512 seconds.
    // The ninth failure makes it 1024, which is beyond the limit.
    for (float pause = 2; pause < 600;) {
        while (_confirmation.Busy()) {
            co_await NextFrame();
        }
        if (!_sentReceipt.empty()) {
            FileReceipt(player, std::exchange(_sentReceipt, {}), true); // it mustn't hold up the others
            StopWaiting();
            co_await UnscaledSeconds(pause);
            pause *= 2;
        }
        const std::vector<std::string> receipts = KeptReceipts(player);
        // The queue belongs to the player from the start of the routine, so it ends when another
        // one has logged in.
        if (receipts.empty() || PlayerProfile::Instance().ID != player) {
            break;
        }
        // A copy: the receipt stays in the stored queue while it is sent, and so isn't lost if the
        // game ends now.
        _sentReceipt = receipts.front();
        _confirmation.Send([this] { NetManager::PurchaseCallBackGooglePlay(_sentReceipt); });
        co_await NextFrame();
    }
    _sentReceipt.clear();
}

void PurchaseManager::GooglePlayPurchaseSuccess(std::string_view info)
{
    // Emptying `_sentReceipt` tells `RepeatReceipts` of the success. If it is empty already, the
    // queue keeps its receipts, since none of them is an empty text.
    FileReceipt(PlayerProfile::Instance().ID, std::exchange(_sentReceipt, {}), false);
    Phone::Instance().Call("PaySuccess", info);
}

void PurchaseManager::PurchaseIos(int id, Callback<const std::string&> result)
{
    // Without a row or a callback nothing is passed on, and whoever waits at the `AppStore` keeps
    // their place.
    if (const auto row = TableRecharge::Instance().GetData(id); row && result) {
        AppStore::Instance().PurchaseIOS(row->iap_id, std::move(result));
    }
}

void PurchaseManager::PurchaseIosQuillet(int id, Callback<const std::string&> result)
{
    if (TableRecharge::Instance().GetData(id) && result) {
        // Here the product's number itself is the store's id, not `iap_id`.
        AppStore::Instance().PurchaseIOS(ToText(id), std::move(result));
    }
}
