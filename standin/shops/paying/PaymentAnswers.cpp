#include "families/PaymentAnswers.h"
#include "standin/Rules.h"
#include "standin/shops/paying/Payments.h"
#include "tables/shops/RechargeTables.h"

#include <cmath>

namespace {

enum ProductType { kDiamondPack = 1, kVoucherPack = 6 };
constexpr int kGoldenCouponItem = 900001, kVoucherItem = 900002;
constexpr int kVipExpPerYuan = 10;

struct Ledger {
    static constexpr auto kSavedAs = "ledger";
    void Keep(Keeper& keep) { keep(today, month, all, first, last, openOrders, closedOrders); }
    int today = 0, month = 0, all = 0;
    DateTime first, last;
    std::map<std::string, int> openOrders; // of the store: the product of each payload
    std::set<std::string> closedOrders;
};

int YuanOf(const DataRecharge& product) { return static_cast<int>(std::ceil(product.cost)); }

Maybe<const ProductKind> SellerOf(Player& player, const Order& order)
{
    for (const ProductKind& kind : player.realm.answers.products) {
        if (kind.offers(player, order)) {
            return &kind;
        }
    }
    return nullptr;
}

void CountPayment(Player& player, const Order& order)
{
    const int yuan = YuanOf(order.product);
    Ledger& ledger = player.State<Ledger>();
    ledger.last = ServerTime::Now();
    ledger.first = ledger.all == 0 ? ledger.last : ledger.first;
    ledger.today += yuan;
    ledger.month += yuan;
    ledger.all += yuan;
    Payments::AddVipExp(player, yuan * kVipExpPerYuan);
    player.Push(2136, Payments::Totals(player));
    player.Did(Deeds::kPaid, yuan, order.id);
}

void EndPurchase(const Player& player) { player.Push(2095, { { "change", 0 }, { "reason", "purchase" } }); }

void Complete(Player& player, const Order& order, const Rewards::Items& goods)
{
    Rewards::Give(player, goods);
    if (order.product.type != kVoucherPack) { // vouchers count when they are spent
        CountPayment(player, order);
    }
    if (goods.begin() != goods.end()) {
        player.Push(2031, Rewards::InPopUp(goods));
    }
    EndPurchase(player);
}

// --- the roads

/// Returns its payload.
std::string OpenOrder(Call& call, int id)
{
    constexpr size_t kPayloadLength = 24;
    const DataRecharge& product = Need(Rules::Find<TableRecharge>(id));
    Require(SellerOf(call.Who(), { id, product, {} }));
    std::string payload = RandomText(kPayloadLength);
    call.Who().State<Ledger>().openOrders[payload] = id;
    return payload;
}

ActionParam OpenStoreOrder(Call& call)
{
    const int id = call.Int("request_buy_key");
    return { { "pay_load_str", OpenOrder(call, id) }, { "product_id", ToText(id) } };
}

/// A receipt of the desktop's store is its order's payload.
void SettleOrder(Player& player, const std::string& payload)
{
    Ledger& ledger = player.State<Ledger>();
    if (const auto open = ledger.openOrders.extract(payload)) {
        ledger.closedOrders.insert(payload);
        const int id = open.mapped();
        if (!Payments::Deliver(player, id)) { // paid for, but on offer no more: he gets its worth
            const DataRecharge& product = Need(Rules::Find<TableRecharge>(id));
            Complete(player, { id, product, {} }, { { Rewards::kPaidDiamonds, product.diamond_worth } });
        }
    } else {
        Require(ledger.closedOrders.contains(payload));
        EndPurchase(player);
    }
}

ActionParam TakeReceipt(Call& call)
{
    SettleOrder(call.Who(), call.Text("purchaseData"));
    return { { "result_code", "SUCCESS" } };
}

/// The phones' other roads have no provider behind them here: their orders and receipts are the desktop store's.
void AddPhoneRoads(Answers& answers)
{
    answers.Add(4001, [](Call& call) -> ActionParam {
        SettleOrder(call.Who(), call.Text("receipt"));
        return { { "Children_1", ActionParam::List { { { "identifier", call.Text("receipt") } } } } };
    });
    answers.Add(4002, [](Call& call) -> ActionParam {
        return { { "result_code", "SUCCESS" }, { "prepay_id", OpenOrder(call, call.Int("purchase_id")) } };
    });
    answers.Add(4003,
        [](Call& call) -> ActionParam { return { { "orderString", OpenOrder(call, call.Int("purchase_id")) } }; });
}

ActionParam SpendVouchers(Call& call, int voucher)
{
    Player& player = call.Who();
    const Order order { call.Value(2), Need(Rules::Find<TableRecharge>(call.Value(2))), call.TextValue(3) };
    const Maybe<const ProductKind> seller = SellerOf(player, order);
    const bool buysItself = voucher == kVoucherItem && order.product.type == kVoucherPack;
    const bool paid = seller && !buysItself && Rewards::TryTake(player, { { voucher, YuanOf(order.product) } });
    if (paid) {
        Complete(player, order, seller->deliver(player, order));
    }
    return { { "success", paid } };
}

// --- diamonds and vouchers

/// The first purchase of each pack counts double.
Rewards::Items DeliverDiamonds(Player& player, const Order& order)
{
    int bit = 1;
    for (const DataRecharge& row : Rules::Rows<TableRecharge>()) {
        bit <<= row.type == kDiamondPack ? 1 : 0;
        if (row.id == order.product.id) {
            break;
        }
    }
    const int bought = player.Int("firstBuyCoinNumber");
    player.Set("firstBuyCoinNumber", bought | bit);
    player.Push(2049, { { "number", bought | bit } });
    constexpr int kGainRate = 20030; // a setting
    return { { Rewards::kPaidDiamonds,
        order.product.gain * Rules::Setting(kGainRate) * ((bought & bit) != 0 ? 1 : 2) } };
}

void TurnLedger(Player& player)
{
    Ledger& ledger = player.State<Ledger>();
    const DateTime lastDay = ServerTime::StartOf(ServerTime::DayOf(ledger.all > 0 ? ledger.last : ServerTime::Now()));
    const DateTime today = ServerTime::StartOf(ServerTime::Today());
    ledger.today = 0;
    if (lastDay.Year() != today.Year() || lastDay.Month() != today.Month()) {
        ledger.month = 0;
    }
}

}

bool Payments::Deliver(Player& player, int product, const std::string& attached)
{
    const auto row = Rules::Find<TableRecharge>(product);
    if (!row) {
        return false;
    }
    const Order order { product, *row, attached };
    const Maybe<const ProductKind> seller = SellerOf(player, order);
    if (seller) {
        Complete(player, order, seller->deliver(player, order));
    }
    return static_cast<bool>(seller);
}

int Payments::PaidToday(const Player& player) { return player.State<Ledger>().today; }
int Payments::PaidInAll(const Player& player) { return player.State<Ledger>().all; }

ActionParam Payments::Totals(const Player& player)
{
    const Ledger& ledger = player.State<Ledger>();
    return { { "today_purchase_RMB", ledger.today }, { "total_month_purchase_RMB", ledger.month },
        { "total_purchase_RMB", ledger.all }, { "total_purchase_str", player.Text("total_purchase_str") },
        { "first_purchase_timeData", ledger.first.Ticks() }, { "last_purchase_timeData", ledger.last } };
}

void AddPaymentAnswers(Answers& answers)
{
    answers.Accept({ 4000 }); // the desktop's store has no key
    answers.Add(2136, [](Call& call) { return Payments::Totals(call.Who()); });
    answers.Add(4005, OpenStoreOrder);
    answers.Add(4004, TakeReceipt);
    AddPhoneRoads(answers);
    answers.Add(3411, 0, [](Call& call) { return SpendVouchers(call, kGoldenCouponItem); });
    answers.Add(3440, 0, [](Call& call) { return SpendVouchers(call, kVoucherItem); });

    answers.products.push_back(
        { [](Player&, const Order& order) { return order.product.type == kDiamondPack; }, DeliverDiamonds });
    answers.products.push_back({ [](Player&, const Order& order) { return order.product.type == kVoucherPack; },
        [](Player&, const Order& order) { return Rewards::Items { { kVoucherItem, YuanOf(order.product) } }; } });
    // Being a kind of their own keeps them out of the veteran's bag, so that he isn't asked at each purchase.
    answers.goodsOfItem[kGoldenCouponItem] = Rewards::Stacked();
    answers.goodsOfItem[kVoucherItem] = Rewards::Stacked();

    answers.onNewPlayer += [](Player& player) { player.Set("total_purchase_str", "0,0,0,0,0,0,0,0,0"); };
    answers.onTell += [](Player& player) {
        player.Push(2049, { { "number", player.Int("firstBuyCoinNumber") } });
        player.Push(2136, Payments::Totals(player));
    };
    answers.onNewDay += TurnLedger;
}
