/*
 * Summons heroes with tickets and sells the tickets for diamonds. HeroCallSection spends them: a
 * click goes to Summon, which sends its request when the tickets suffice. HeroTicketFrame sells
 * them: ButHeroCall checks the day's limit first and the means to pay second, then sends the
 * purchase. Both pages take their two buttons from kSummons and redraw on the events named in
 * OnShow.
 */
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerVip.h"
#include "features/shops/stores/MainShop.h"
#include "net/requests/PurchaseRequests.h"
#include "screens/shops/main/ShopSections.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Vip.h"

namespace {

constexpr std::pair<const char*, int> kSummons[] = { { "BT_Buy_1", 1 }, { "BT_Buy_2", ShopPrices::kSeveralHeroes } };

int DailyTickets() { return Util::GetVipPowerValueInt(Util::Power13_HeroCall); }

// The argument is the day's total after the purchase, not the number being bought. A player whose
// VIP level already allows that total is told that too few are left; a lower one is offered the
// VIP screen, or nothing while APPLE_AUDIT is set.
void OfferMoreTickets(int wanted)
{
    constexpr int kNeedsLevel = 3301515, kHaveALook = 530334, kNever = 530333;
    const int level = TableVIPNew::Instance().GetMoreHeroCallBuyCountVipLevel(wanted);
    if (PlayerVip::Instance().VIPLevelNew >= level) {
        Kit::Say(Kit::Words("剩余数量不足"));
    } else if (!GameDefines::APPLE_AUDIT) {
        Kit::Ask(
            Kit::Words(kNeedsLevel, level), [] { OpenScreen(UIID_VipNew); }, Kit::Words(kHaveALook),
            Kit::Words(kNever));
    }
}

}

bool HeroCallSection::Summon(int count)
{
    const bool enough = Util::HeroChestTicketEnough(count, true);
    if (enough) {
        NetManager::RequestHeroChest(count);
    }
    return enough;
}

void HeroCallSection::Initialize()
{
    for (const auto& [button, count] : kSummons) {
        Kit::ShowPrice(Ui(button), { GameDefines::HeroCallItemId, count });
        Ui(button).Click([count] { Summon(count); });
    }
}

void HeroCallSection::OnShow() { RefreshOn({ EID_UpdateGoodData, EID_HeroCallBuyCountUpdate, EID_ShopBuySucc }); }

void HeroCallSection::Refresh()
{
    constexpr int kUntilGuarantee = 530489;
    Ui("RedPoint").Show(Kit::Owned(GameDefines::HeroCallItemId) > 0);
    Ui("LB_Count")
        .Text(Kit::Words(kUntilGuarantee, GameDefines::heroCallMinimum - PlayerShops::Instance().heroChestCounter));
}

void HeroTicketFrame::Initialize()
{
    Ui("SP_Mask").Click([this] { Hide(); });
    Ui("SP_Close").Click([this] { Hide(); });
}

void HeroTicketFrame::OnShow() { RefreshOn({ EID_HeroCallBuyCountUpdate }); }

void HeroTicketFrame::Refresh()
{
    // Held at 0 from below: 7 bought against a limit of 5 shows 0, not -2.
    const int left = std::max(DailyTickets() - PlayerShops::Instance().TodayHeroCallBuyCount, 0);
    Ui("LB_Limit").Text(Kit::Words("今日剩余 {0}/{1}个", left, DailyTickets()));
    Ui("SP_CutBg").Show(Util::GetCanUseGradeParam(GradeType::HeroCallDiscount) > 0);
    for (const auto& [button, count] : kSummons) {
        Kit::ShowPrice(Ui(button), { Kit::kDiamonds, MainShop::GetHeroCallPrice(count) });
        Ui(button).Click([this, count] { ButHeroCall(count); });
    }
    const bool allowsTen = left >= ShopPrices::kSeveralHeroes;
    // With 0 left both are grey; with 3 the first is plain and the second grey; with 10 the first
    // is teal and the second plain. Grey buttons still take clicks, which ButHeroCall passes on to
    // OfferMoreTickets.
    Ui("BT_Buy_1").Picture(left < 1 ? "ui-btn-grey" : allowsTen ? "ui-btn-teal" : "ui-btn");
    Ui("BT_Buy_2").Picture(allowsTen ? "ui-btn" : "ui-btn-grey");
}

void HeroTicketFrame::ButHeroCall(int count)
{
    // Reaching the limit exactly is allowed: with 4 bought of 5, one more passes, while ten more
    // make 14 and are refused.
    if (const int wanted = PlayerShops::Instance().TodayHeroCallBuyCount + count; wanted > DailyTickets()) {
        OfferMoreTickets(wanted);
    } else if (Kit::CanPay({ Kit::kDiamonds, MainShop::GetHeroCallPrice(count) })) {
        Send([count] { NetManager::HeroCallBuy(count); });
    }
}
