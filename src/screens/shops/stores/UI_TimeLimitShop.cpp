/*
 * Lists the packages whose time window is still open, each with a countdown and a button that
 * takes a gift or starts a purchase. Opening reports the offered packages and sets the timer of a
 * short glide, which OnFrame plays on the list. Refresh drops ended packages and closes the screen
 * when none is left; each countdown gets it as a callback.
 */
#include "screens/shops/stores/UI_TimeLimitShop.h"

#include "core/events/Shops.h"
#include "core/player/PlayerShops.h"
#include "engine/controls/ScrollView.h"
#include "engine/object/Clock.h"
#include "net/requests/PurchaseRequests.h"
#include "net/requests/ShopRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/shops/RechargeTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

namespace {

constexpr float OpenPanelAnimationTime = 2;

DateTime EndOfWindow(const DataTimeLimit& package)
{
    const DateTime today = Util::GetCurrentDateTime().Date();
    // Counts the days since the package was first unlocked; 17 days after the start with an
    // unlock_day of 3 this is 14.
    const int days
        = ToInt((today - DateTime(PlayerShops::Instance().StartLimitShopTimeData)).TotalDays()) - package.unlock_day;
    // The days already used of the current round are taken off the duration. With 14 days, a cycle
    // of 7 and a duration of 2, 14 % 7 is 0 and the window ends in two days; with 17 days the rest
    // is 3 and it ended yesterday. A cycle of 0 means a single round, and the check also avoids a
    // division by zero.
    return today.AddDays(package.duration_day - (package.cycle != 0 ? days % package.cycle : days));
}

}

void UI_TimeLimitShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr size_t kInView = 3;
    const Ints& offered = PlayerShops::Instance().timeLimitShopList;
    // Up to three packages fit in view, so the glide is skipped for them.
    _openPanelAnimationTimer = offered.size() > kInView ? OpenPanelAnimationTime : 0;
    for (const int id : offered) {
        QoDataAnalyticsManager::Instance().OnEvent(Format("UI_Show_TimeLimit_Package_{0}", id));
    }
    Util::SetExpUI(Ui("FR_Level"));
    RefreshOn({ EID_RefreshTimeLimitShopUI });
    Screen::OnPanelOpen(param);
}

void UI_TimeLimitShop::Refresh()
{
    std::vector<const DataTimeLimit*> packages;
    for (const int id : PlayerShops::Instance().timeLimitShopList) {
        const auto package = TableTimeLimit::Instance().GetData(id);
        // An id without a row is passed over, and a window counts as over at the very moment of
        // its end.
        if (package && EndOfWindow(*package) > Util::GetCurrentDateTime()) {
            packages.push_back(&*package);
        }
    }
    if (packages.empty()) {
        Close();
    }
    Kit::Fill(
        Ui("FR_List"), packages, [this](View card, const DataTimeLimit* package) { ShowPackage(card, *package); });
}

void UI_TimeLimitShop::ShowPackage(View card, const DataTimeLimit& package)
{
    static constexpr int kPresent = 1207, kOffer = 1200, kTake = 20512, kLeft = 20231;
    const auto id = static_cast<int>(package.id);
    const bool free = package.cost == 0;
    // Packages share their ids with the recharge table, which supplies the price text; without a
    // row there the button of a paid package stays blank.
    const auto product = TableRecharge::Instance().GetData(id);
    card["SP_icon"].Picture(package.icon);
    card["Label_title"].Text(Kit::Words(package.name_id));
    card["Label_des"].Text(Kit::Words(package.dis_id));
    card["Label_item"].Text(Kit::Words(package.content_dis_id));
    card["Label_item_2"].Text(package.content_dis_id2 > 0 ? Kit::Words(package.content_dis_id2) : "");
    card["LabelType"].Text(Kit::Words(free ? kPresent : kOffer));
    Kit::Countdown(card["Label_time"], EndOfWindow(package), { this, [this] { Refresh(); } },
        [](int seconds) { return Kit::Words(kLeft, Util::GetTime07Simple(seconds)); });
    card["BT_buy"]
        .Text(free        ? Kit::Words(kTake)
                : product ? Kit::Words(product->cost_language_id)
                          : "")
        .Click([this, id, free] {
            if (free) {
                Send([id] { NetManager::GetTimeLimiteShopFreeGift(id); });
            } else {
                NetManager::BuyTimeLimitGoods(id);
            }
        });
}

void UI_TimeLimitShop::OnFrame()
{
    if (_openPanelAnimationTimer > 0) {
        // Stopping at 0 makes the last step land exactly on the list's start. The amount runs from
        // 1 down to 0, so with 0.5 seconds left it is 0.25.
        _openPanelAnimationTimer = std::max(_openPanelAnimationTimer - Clock::Delta(), 0.f);
        GetNode().GetBelow<ScrollView>()->SetDragAmount(_openPanelAnimationTimer / OpenPanelAnimationTime, 0);
    }
}
