/*
 * Sells hunt tickets singly or in a bundle of five, within a daily limit set by the VIP level.
 * `Refresh` shows what is left today and both prices, and `BuyTickets` checks the limit and the
 * money before sending. The static methods derive limit, count and price afresh from player data
 * and settings at each call, so display and purchase agree.
 */
#include "screens/role/hunt/HuntTickets.h"

#include "core/events/Role.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerVip.h"
#include "net/requests/ServiceRequests.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/Vip.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kTicketBundle = 5;

// The first entry prices a single ticket, the second the bundle, and the price is an entry's
// second number. A missing entry gives 0.
int ListedTicketPrice(int count)
{
    const auto prices = ServerText::Entries(HuntTickets::Setting(HuntTickets::kPrices), 2);
    const size_t place = count > 1 ? 1 : 0;
    return place < prices.size() ? prices[place][1] : 0;
}

}

std::string HuntTickets::Setting(HuntSetting id)
{
    const auto row = TableClientConfig::Instance()[static_cast<int>(id)];
    return row ? row->value : std::string();
}

// The stored count belongs to the game day of the last purchase; if that day is over it is read as
// 0, without waiting for new data.
int HuntTickets::GetTicketDailyBuyCount()
{
    const auto& hunt = PlayerEvents::Instance().WeaponXunBao;
    const bool today = Util::GetLogicRefreshTime(hunt.LastBuyTicketTime) == Util::GameDay();
    return today ? hunt.DailyBuyTicketCount : 0;
}

int HuntTickets::GetVipLimitCount() { return Util::GetVipPowerValueInt(Util::Power12_SuperWeaponCall); }

int HuntTickets::GetTicketPrice(int count)
{
    const float discount = count > 1 ? Util::GetCanUseGradeParam(GradeType::TreasureDiscount) : 0;
    // The grade's discount is a factor: 0.8 on a listed 500 gives 400. At 0 the listed price
    // stands.
    return discount > 0 ? ToInt(discount * static_cast<float>(ListedTicketPrice(count))) : ListedTicketPrice(count);
}

void HuntTickets::OnShow()
{
    RoleBox::OnShow();
    RefreshOn({ EID_WeaponXunBaoInfo });
}

void HuntTickets::Refresh()
{
    const int most = GetVipLimitCount(), left = most - GetTicketDailyBuyCount();
    Ui("LB_Limit").Text(Kit::Words("今日剩余 {0}/{1}个", left, most));
    for (const auto& [place, count] : { std::pair(1, 1), { 2, kTicketBundle } }) {
        Kit::ShowItem(Ui(Format("FR_Item_{0}", place)), kItem, count);
        // Grey is only a picture: with 3 left the bundle turns grey, yet a click still reaches
        // `BuyTickets`, which tells the player why he can't buy.
        const View button
            = Ui(Format("BT_Buy_{0}", place)).Picture(left < count ? "ui-btn-grey" : "ui-btn").Click([this, count] {
                  BuyTickets(count);
              });
        Kit::ShowPrice(button, { Kit::kDiamonds, GetTicketPrice(count) });
    }
    // The label has three states: the reduced price while the discount applies, a note that it is
    // used up if the grade grants one, and otherwise nothing.
    const bool cheaper = GetTicketPrice(kTicketBundle) < ListedTicketPrice(kTicketBundle);
    const bool hasRight
        = PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::TreasureDiscount)) > 0;
    Ui("FR_Cut")
        .Show(cheaper || hasRight)
        .Text(cheaper ? Kit::Words("段位折扣价{0}", GetTicketPrice(kTicketBundle)) : Kit::Words("段位折扣已用完"));
}

void HuntTickets::BuyTickets(int count)
{
    constexpr int kSoldOut = 3301232, kVipAllows = 3301233, kShowMe = 530334, kNeverMind = 530333;
    // This is the day's total after the purchase: 7 bought and 5 more make 12, which a limit of 10
    // turns down.
    const int wanted = GetTicketDailyBuyCount() + count;
    if (wanted <= GetVipLimitCount()) {
        if (Kit::CanPay({ Kit::kDiamonds, GetTicketPrice(count) })) {
            Send([count] { NetManager::BuyXunBaoTicket(count); });
        }
        return;
    }
    const int level = TableVIPNew::Instance().GetMoreSuperWeaponCallVipLevel(wanted);
    // If the player already has the level that would allow this total, a higher one is no help and
    // he hears that tickets are sold out. Otherwise he is offered the VIP screen, except under
    // `APPLE_AUDIT`, when nothing appears.
    if (PlayerVip::Instance().VIPLevelNew >= level) {
        Kit::Say(Kit::Words(kSoldOut));
    } else if (!GameDefines::APPLE_AUDIT) {
        Kit::Ask(
            Kit::Words(kVipAllows, level), [] { OpenScreen(UIID_VipNew); }, Kit::Words(kShowMe),
            Kit::Words(kNeverMind));
    }
}
