/*
 * Opens the exchange screen on its buying or selling tab and supplies the two drawing helpers that
 * its pages and boxes share. Initialize builds the tabs once, and OnPanelOpen then reads the
 * optional parameter, closes leftover boxes, selects a tab and hands the wish to the buying page.
 */
#include "screens/shops/markets/UI_ExchangeShop.h"

#include "screens/shops/UIExchangeOpenParam.h"
#include "screens/shops/markets/ExchangePages.h"
#include "screens/shops/markets/UI_PetsShop.h"
#include "settings/PetSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"

void UI_ExchangeShop::Initialize()
{
    // The order matters: OnPanelOpen selects by index, 0 for buying and 1 for selling.
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<ExchangeBuyPage>(Ui("BT_BuyPage"), "Page_Buy");
    tabs.Add<ExchangeSalePage>(Ui("BT_SalePage"), "Page_Sale");
    tabs.Add<UI_PetsShop>(Ui("BT_PetsShop"), "UI_PetsShop");
    Ui("BT_Back").Click([this] { Close(); });
}

void UI_ExchangeShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    const Maybe<UIExchangeOpenParam> wish = param.As<UIExchangeOpenParam>();
    // These boxes lie over the pages, and one left open at the last visit would still show.
    for (const char* box : { "FR_Details", "FR_Exchange", "FR_LeftPut" }) {
        Ui(box).Hide();
    }
    Tabs::On(Ui("FR_Pages")).Select(wish && wish->openSell ? 1 : 0);
    // Begin runs even if the selling tab was selected, so the buying page never keeps the wish of
    // an earlier opening. Without a parameter it gets item 0 and false.
    Kit::PageOf<ExchangeBuyPage>(Ui("FR_Pages"), "Page_Buy")
        .Begin(wish ? wish->wishItemId : 0, wish && wish->isVisitFriend);
    Screen::OnPanelOpen(param);
}

void ExchangeViews::ShowListing(View card, const SwopItemInfo& listing)
{
    constexpr float kQualityWash = 0.18f;
    Kit::ShowItem(card["FR_Item"], listing.itemId, listing.count);
    card["FR_Item/LB_Num"].Text(Format("X{0}", listing.count));
    // An item without a table row keeps the card's present tint; name and price are still written.
    if (const auto item = listing.ItemData()) {
        card["SP_Bg_Color"].Tint(Util::GetQualityColor(item->itemColor).WithAlpha(kQualityWash));
    }
    card["LB_Name"].Text(Kit::ItemName(listing.itemId));
    card["LB_Price"].Text(Util::PetMoneyConvert(listing.onePrice));
}

// Leaves the view as it is when the item has no table row.
void ExchangeViews::ShowGoods(View view, int itemId)
{
    // Indexed by the value of PetFeedKind, so the names must stand in that enum's order, and a new
    // kind needs its name here.
    static constexpr std::string_view kKindNames[] = { "全部", "玩具", "清洁", "医疗", "无" };
    const auto item = TableItem::Instance().GetData(itemId);
    if (!item) {
        return;
    }
    const auto kind = static_cast<size_t>(BourseManager::GetEunmByItemType(item->itemtype));
    // Stays empty for goods that are neither food nor water, which also wipes the effect of the
    // item shown before.
    std::string effect;
    if (const auto use = TablePetItem::Instance().GetData(item->itemId)) {
        if (item->itemtype == GameDefines::PetItemFoodType) {
            effect = Kit::Words("功效：\n玩伴使用后增加{0}点饱食度", use->addPetFood);
        } else if (item->itemtype == GameDefines::PetItemWaterType) {
            effect = Kit::Words("功效：\n玩伴使用后增加{0}点饮水度", use->addPetWater);
        }
    }
    Kit::ShowItem(view["FR_Item"], itemId);
    view["LB_Name"].Text(Kit::ItemName(itemId));
    view["LB_Types"].Text(Kit::Words("类型：{0}", Kit::Words(kKindNames[kind])));
    view["LB_Des"].Text(Kit::Words(item->des_id));
    view["LB_Effect"].Text(effect);
}
