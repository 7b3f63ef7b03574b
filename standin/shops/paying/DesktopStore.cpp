#include "standin/shops/paying/DesktopStore.h"

#include "core/player/PlayerProfile.h"
#include "engine/host/Phone.h"
#include "net/RequestGuard.h"
#include "net/requests/PurchaseRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/tips/TipFrame.h"
#include "standin/StandIn.h"
#include "standin/shops/paying/Payments.h"
#include "tables/shops/RechargeTables.h"
#include "ui/kit/Boxes.h"

namespace {

class PaySheet final : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_PaySheet";

    void Open(int product, Callback<> pay)
    {
        const View sheet = GetNode();
        if (const auto row = TableRecharge::Instance().GetData(product)) {
            sheet["SP_Product"].Picture(row->icon);
            sheet["LB_Name"].Text(Kit::Words(row->type_str));
        }
        sheet["LB_Price"].Text(PurchaseManager::PriceText(product));
        sheet["BT_Pay"].Click([this, pay] {
            Hide();
            pay();
        });
        sheet["BT_Cancel"].Click([this] { Hide(); });
        Show();
    }
};

void SayFailed() { Kit::Say(Kit::Words("支付没有成功")); }

/// The publisher tells the game's server itself; the client hears only of a payment that failed.
void TellServerOfPayment(int product, const std::string& attached)
{
    bool delivered = false;
    StandIn::Current()->With([&, id = PlayerProfile::Instance().ID](Realm& realm) {
        const Maybe<Player> player = realm.Find(id);
        delivered = player && Payments::Deliver(*player, product, attached);
    });
    if (!delivered) {
        SayFailed();
    }
}

/// No publisher knows a server outside this program: it gets the receipt from the client, as the phones' stores do it.
void OrderFromServer(RequestGuard& order, int product)
{
    order.Send([=] { NetManager::RequestPayItemGooglePlay(product); }, &SayFailed);
}

}

void StandInForTheStore()
{
    Phone& phone = Phone::Instance();
    phone.Answer("QUILLET_SDK_PAY", [receipt = std::make_shared<RequestGuard>()](const Phone::Arguments& order) {
        const int product = NumberOr<int>(order.at(0));
        if (const Maybe<StandIn> server = StandIn::Current(); !server || !server->PlaysGame()) {
            OrderFromServer(*receipt, product);
            return std::string();
        }
        const size_t plus = order.back().find('+'); // after the server's address
        const std::string attached = plus == std::string::npos ? "" : order.back().substr(plus + 1);
        TipFrame::Get<PaySheet>().Open(product, [=] { TellServerOfPayment(product, attached); });
        return std::string();
    });
    phone.Answer("Pay", [](const Phone::Arguments& order) {
        TipFrame::Get<PaySheet>().Open(NumberOr<int>(order.at(0)),
            [payload = order.at(1)] { Phone::Instance().Receive("GooglePlayPayCallback", payload); });
        return std::string();
    });
    phone.Answer("PaySuccess", [](const Phone::Arguments&) {
        Phone::Instance().Receive("GooglePayOver");
        return std::string();
    });
    for (const std::string_view method : { "InitOrderList", "InitPurchaseHelper" }) {
        phone.Answer(method, [](const Phone::Arguments&) { return std::string(); });
    }
}
