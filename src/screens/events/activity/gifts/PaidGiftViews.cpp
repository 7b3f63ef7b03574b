/*
 * Sells packs for money and hands out free ones. Rows come from EventGifts and are drawn by the
 * subclass, whose buy button leads to OnClickOpenBuyDetail: a free pack is claimed at once, a paid
 * one first opens a box with its contents. Both ways meet in onClickBuy, which looks the pack up
 * again by id before GotoBuyItem asks the server or starts the payment. An update event redraws
 * the list.
 */
#include "screens/events/activity/gifts/PaidGiftViews.h"

#include "core/events/Events.h"
#include "net/ActionParam.h"
#include "net/requests/ShopRequests.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/events/activity/gifts/GiftShelf.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "tables/events/Event15Tables.h"
#include "ui/kit/Kit.h"

void BaseBuyPurchaseView::OnPanelOpen()
{
    Listen(EID_UpdateCostPurchase, [this](Maybe<EventParam>) { RefreshView(); });
    RefreshView();
    Kit::ScrollTo(Ui("Scroll View"));
    ActivityPages::ReportShown(_button);
}

void BaseBuyPurchaseView::RefreshView()
{
    Kit::Fill(Ui("Scroll View"), EventGifts::ForMoney(SubViewType()),
        [this](View row, const PurchaseData& pack) { UpdateItemInfo(row, pack); });
}

void BaseBuyPurchaseView::OnClickOpenBuyDetail(const PurchaseData& pack)
{
    pack.IsFree() ? onClickBuy(pack.config->Id) : OpenBuyItemView(pack);
}

void BaseBuyPurchaseView::OpenBuyItemView(const PurchaseData& pack)
{
    constexpr int kPackOfPrice = 3301003;
    const std::string price = PurchaseManager::PriceText(pack.config->purchaseId);
    const View box = Ui("FR_BuyDetail");
    Kit::Pop(box);
    box["LB_Title"].Text(Kit::Words(kPackOfPrice, price));
    Kit::ShowItems(box["Grid"], pack.config->rewards);
    // A LimitKind below 1 hides the line. The remainder is held at 0 if the count has gone past
    // the limit.
    box["LB_CanBuy"]
        .Show(pack.LimitKind() >= 1)
        .Text(Kit::Words("还能购买{0}次", std::max(pack.Limit() - pack.count, 0)));
    // Keeps the id rather than the pack, whose count may be out of date by the time of the click.
    box["BT_Ok"].Text(price).Click([this, id = pack.config->Id] { onClickBuy(id); });
}

void BaseBuyPurchaseView::onClickBuy(uint32_t id)
{
    constexpr int kSoldOut = 3301002;
    const std::vector<PurchaseData> packs = EventGifts::ForMoney(SubViewType()); // the box may have been open for long
    const auto pack = std::ranges::find(packs, id, [](const PurchaseData& each) { return each.config->Id; });
    CloseBuyItemView();
    // A pack that has left the list is answered like one that is sold out.
    if (pack == packs.end() || pack->IsMax()) {
        Kit::Say(Kit::Words(kSoldOut));
    } else {
        GotoBuyItem(*pack);
    }
}

void BaseBuyPurchaseView::GotoBuyItem(const PurchaseData& pack)
{
    const DataEvent15_GiftPurchase& config = *pack.config;
    if (pack.IsFree()) {
        // A free pack needs no payment, so it goes through the gift request, with kFreeGiftClaim
        // as the way of paying and a count of 1.
        Send([&] { NetManager::CostDiamondForGift(static_cast<int>(config.Id), kFreeGiftClaim, 1); });
    } else {
        PurchaseManager::Instance().Purchase(config.purchaseId);
    }
    // Sent for both ways without looking at the outcome, so it records attempts. cost_number
    // carries the purchaseId, not an amount.
    QoDataAnalyticsManager::Instance().OnTAEvent("godswill_gift_buy",
        { { "get_way", "" }, { "way_sub_id", 0 }, { "cost_id", "充值" }, { "cost_number", config.purchaseId } });
}

void GratitudeMajorCreditView::UpdateItemInfo(View row, const PurchaseData& pack)
{
    constexpr int kFree = 1207;
    const DataEvent15_GiftPurchase& config = *pack.config;
    row["LB_Title"].Text(Kit::Words(config.Title));
    row["LB_Limit"].Show(pack.LimitKind() >= 1 && !pack.IsFree()).Text(GetResidueDesStr(pack));
    row["LB_Get"].Text(pack.IsFree() ? Kit::Words(kFree) : PurchaseManager::PriceText(config.purchaseId));
    row["SP_Light"].Show(pack.IsFree());
    row["BT_Buy"].Show(!pack.IsMax()).Click([this, pack] { OnClickOpenBuyDetail(pack); });
    row["FR_SoldOut"].Show(pack.IsMax());
    Kit::ShowItems(row["Grid"], config.rewards);
}

std::string GratitudeMajorCreditView::GetResidueDesStr(const PurchaseData& pack)
{
    constexpr int kLeftOfKind[] = { 530481, 530482, 530483, 530484 };
    // LimitKind counts from 1. Kind 2 gives index 1 and text 530482. Kind 0 gives -1, which
    // becomes a huge number as size_t and fails the size test, so the text is empty; a kind above
    // 4 ends the same way.
    const auto kind = static_cast<size_t>(pack.LimitKind() - 1);
    return kind < std::size(kLeftOfKind) ? Kit::Words(kLeftOfKind[kind], pack.Limit() - pack.count, pack.Limit()) : "";
}
