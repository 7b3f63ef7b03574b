/*
 * Shows one featured pack from a chain, with its main prize, price and contents, and offers a
 * preview of the group. ShowPrice picks the pack through Fillter and fills the page from it, on
 * opening and again on a purchase update, so a sold-out pack can make way for another. A pack
 * whose price is below 1 counts as free: it shows a zero price and is claimed from the server
 * instead of being bought through PurchaseManager.
 */
#include "screens/events/activity/gifts/SpecialGiftsView.h"

#include "core/events/Events.h"
#include "net/requests/ShopRequests.h"
#include "platform/PurchaseManager.h"
#include "screens/events/UI_EventActivity.h"
#include "screens/events/activity/gifts/GiftShelf.h"
#include "screens/events/activity/views/ActivityPages.h"
#include "services/ResourceManager.h"
#include "tables/collections/BeastTables.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/Event15Tables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"

namespace {

std::string PriceOf(const DataEvent15_GiftSuper& pack)
{
    return pack.price < 1 ? "￥0" : PurchaseManager::PriceText(pack.purchaseId);
}

/// One text for a free pack, and one with a place for the price.
std::string NameOf(const DataEvent15_GiftSuper& pack, int free, int paid)
{
    return pack.price < 1 ? Kit::Words(free) : Kit::Words(paid, PriceOf(pack));
}

}

// Looks at the two ends of the list: the front pack while it is not sold out, otherwise the back
// one. An empty list is logged and gives nullopt, which callers have to test for.
std::optional<SuperPurchaseData> SpecialGiftsView::Fillter(const std::vector<SuperPurchaseData>& packs)
{
    if (packs.empty()) {
        Log::Error("没有配置数据");
        return std::nullopt;
    }
    return packs.front().IsMax() ? packs.back() : packs.front();
}

void SpecialGiftsView::Init()
{
    Ui("BT_Preview").Click([this] { onClickPreview(); });
    Ui("BT_GO").Click(onClickJump);
}

void SpecialGiftsView::OnPanelOpen()
{
    Listen(EID_UpdateCostPurchase, [this](Maybe<EventParam>) { ShowPrice(); });
    ShowPrice();
    // Reported here and not in ShowPrice, so redraws do not count as further views. Without a pack
    // nothing is sent.
    if (const auto featured = Fillter(EventGifts::Chain())) {
        ActivityPages::ReportShown(_button, featured->config->price);
    }
}

void SpecialGiftsView::ShowPrice()
{
    constexpr int kFreeName = 3301006, kPaidName = 3301007, kBuyFor = 3301008;
    // Without a config the chain is not read, and the page keeps what it showed before.
    const auto featured = Config() ? Fillter(EventGifts::Chain()) : std::nullopt;
    if (!featured) {
        return;
    }
    const DataEvent15_GiftSuper& pack = *featured->config;
    Ui("LB_Title").Text(Kit::Words(pack.slogan));
    ShowPrize(pack.BigAwardId);
    Ui("FR_Worth").Show(pack.displayDiscount > 0)["LB_Num"].Text(Format("{0}%", pack.displayDiscount));
    Ui("LB_PackName").Text(NameOf(pack, kFreeName, kPaidName));
    Ui("LB_Price").Text(Kit::Words(kBuyFor, PriceOf(pack)));
    // pack refers to the row behind featured->config and not to featured, which ends with this
    // method. The handler relies on that row staying loaded.
    Ui("BT_Buy").Show(!featured->IsMax()).Click([this, &pack] { onClickBuy(pack); });
    Ui("FR_SoldOut").Show(featured->IsMax());
    ShowItems(pack);
}

void SpecialGiftsView::ShowPrize(int itemId)
{
    constexpr int kBeast = 107; // a type of items
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item) {
        Log::Error("没有找到TableIem id:{0}", itemId);
        return;
    }
    // Stays null for other types and for a beast without a detail row. Both then show the item's
    // own icon with its glitter.
    const auto beast = item->itemtype == kBeast ? TableBeastDetail::Instance().GetData(item->itemId) : nullptr;
    // The picture's number is one below the colour: colour 5 uses bg_left_4.
    Ui("SP_bg").Picture(Format("bg_left_{0}", item->itemColor - 1));
    Ui("LB_PrizeName").Text(Kit::ItemName(itemId));
    Ui("SP_BeastIcon").Show(beast != nullptr);
    Ui("SP_WeaponIcon").Show(!beast);
    if (beast) {
        Ui("SP_BeastIcon").Picture(beast->beastIcon);
    } else {
        ActivityPages::ShowGlitter(Ui("SP_WeaponIcon").Picture(item->icon), itemId);
    }
}

void SpecialGiftsView::ShowItems(const DataEvent15_GiftSuper& pack)
{
    Kit::Fill(Ui("FR_GiftPack/Grid"), pack.rewards, [](View cell, const Ints& reward) {
        Kit::ShowItem(cell, reward.at(0), reward.at(1));
        UIParticleDisplay& glow = *cell["ItemLight"].Get<UIParticleDisplay>();
        // Comes before the test, so a reward without highlight also has its display reset.
        glow.ResetParticle();
        if (const auto item = TableItem::Instance().GetData(reward[0]); item && item->highlight) {
            glow.CreateItemLightParticle(reward[0], ResourceManager::Instance().FormatPath(ResPath::LightUp, ""), 1, 1);
        }
    });
}

void SpecialGiftsView::onClickPreview()
{
    constexpr int kFreePack = 3301005, kPackOfPrice = 3301003;
    const auto activity = Config();
    if (!activity) {
        return;
    }
    Kit::Pop(Ui("FR_Preview"));
    // Read from the table and not from the chain, so a row states the configured limit, not how
    // many are left.
    Kit::Fill(Ui("FR_Preview")["Scroll View"],
        TableEvent15_GiftSuper::Instance().getList(SubViewType(), activity->Group),
        [](View row, const DataEvent15_GiftSuper* pack) {
            row["LB_Name"].Text(NameOf(*pack, kFreePack, kPackOfPrice));
            row["LB_Limit"].Text(Kit::Words("限购{0}次", pack->limitCount));
            Kit::ShowItems(row["Grid"], pack->rewards);
        });
}

void SpecialGiftsView::onClickBuy(const DataEvent15_GiftSuper& pack)
{
    if (pack.price < 1) {
        Send([&] { NetManager::CostDiamondForGift(static_cast<int>(pack.Id), kFreeGiftClaim, 1); });
    } else {
        PurchaseManager::Instance().Purchase(pack.purchaseId);
    }
}

void SpecialGiftsView::onClickJump() { UI_EventActivity::SelectActivityTab(UI_EventActivity::kSlots); }
