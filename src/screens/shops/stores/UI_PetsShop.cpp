/*
 * Lists the pet goods on sale for hair and sells them through a side panel. UI_PetsShop::Refresh
 * fills the list and gives its cells a UI_PetsShopItemView, which keeps a copy of its item. A
 * click on a cell takes over the panel, which lies in a node above the cells, and GoodPrices keeps
 * number, field and total price in agreement until Purchase sends the order. The shop's list is
 * renewed by the button or when the countdown ends.
 */
#include "screens/shops/stores/UI_PetsShop.h"

#include "engine/controls/InputField.h"
#include "features/home/PetsShopManager.h"
#include "net/services/PetsShopService.h"
#include "settings/ItemSettings.h"
#include "settings/PetSettings.h"
#include "tables/collections/PetTables.h"
#include "tables/modes/ModeShopTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

// Needs an item that has a table row. UI_PetsShop::Refresh drops the others before any cell is
// set.
const DataPetsShopItem& PetsShopRow(const UserPetsShopItem& item)
{
    return *TablePetsShopItem::Instance().GetData(item.ItemID);
}

std::string PetKindName(int type)
{
    return Kit::Words(type == GameDefines::PetItemToyType ? "玩具"
            : type == GameDefines::PetItemCleanType       ? "清洁"
            : type == GameDefines::PetItemMedicalType     ? "医疗"
                                                          : "无");
}

// Empty for goods that are neither food nor water, and for those without a row in the pet table.
std::string PetEffect(const DataItem& goods)
{
    const auto row = TablePetItem::Instance().GetData(goods.itemId);
    if (row && goods.itemtype == GameDefines::PetItemFoodType) {
        return Kit::Words("功效：\n玩伴使用后增加{0}点饱食度", row->addPetFood);
    }
    return row && goods.itemtype == GameDefines::PetItemWaterType
        ? Kit::Words("功效：\n玩伴使用后增加{0}点饮水度", row->addPetWater)
        : "";
}

}

void UI_PetsShopItemView::Set(const UserPetsShopItem& item)
{
    mItem = item;
    const DataPetsShopItem& row = PetsShopRow(item);
    const View cell = GetNode();
    Kit::ShowItem(cell["FR_Item"], row.Item_Include);
    cell["LB_Name"].Text(Kit::Words(row.Item_Name));
    // Despite its name, BoughtCount is used as the number still left: it is shown as such here and
    // limits the count in GoodPrices.
    cell["LB_Count"].Text(Kit::Words("还剩{0}", item.BoughtCount));
    Kit::ShowPrice(cell["BT_Buy"], { GameDefines::HairItemId, row.Item_Price });
    cell.Click([this] { BugPanel(); });
}

void UI_PetsShopItemView::OnShopItemChange(const UserPetsShopItem& item)
{
    if (item.ItemID == mItem.ItemID) {
        Set(item);
    }
}

void UI_PetsShopItemView::BugPanel()
{
    // Climbs from the cell to the nearest ancestor that has the panel, and keeps it, so later
    // clicks skip the search.
    for (Maybe<Node> above = GetNode().Parent(); above && !tfrLeftPut; above = above->Parent()) {
        tfrLeftPut = View(*above).Optional("FR_LeftPut");
    }
    const DataItem& goods = *TableItem::Instance().GetData(PetsShopRow(mItem).Item_Include);
    Kit::Pop(tfrLeftPut);
    Kit::ShowItem(tfrLeftPut["FR_Item"], static_cast<int>(goods.id));
    tfrLeftPut["LB_Types"].Text(Kit::Words("类型：{0}", PetKindName(goods.itemtype)));
    tfrLeftPut["LB_Name"].Text(Kit::Words(goods.itemName_id));
    tfrLeftPut["LB_Des"].Text(Kit::Words(goods.des_id));
    tfrLeftPut["LB_Effect"].Text(PetEffect(goods));
    // Cells under the same ancestor share the panel, so the handlers are set at each opening to
    // make the buttons act on this cell's item.
    tfrLeftPut["BT_Reduce"].Click({ this, [this] { GoodPrices(goodsNum - 1); } });
    tfrLeftPut["BT_Add"].Click({ this, [this] { GoodPrices(goodsNum + 1); } });
    tfrLeftPut["BT_Buy"].Click({ this, [this] { Purchase(); } });
    tfrLeftPut["BT_Cancel"].Click([panel = tfrLeftPut] { panel.Hide(); });
    InputField& field = *tfrLeftPut["FR_Num"].Get<InputField>();
    field.onChange.Set({ this, [this](const std::string& typed) { onBuyGoodValueChange(typed); } });
    // Comes last, once the field's handler is this cell's own, and starts the count at 1 whatever
    // was chosen before.
    GoodPrices(1);
}

void UI_PetsShopItemView::onBuyGoodValueChange(const std::string& typed)
{
    // An empty field is left alone so the player can clear it and type anew. Text equal to
    // goodsNum is skipped because GoodPrices writes the field itself and would otherwise be called
    // again by its own change. Text that isn't a number brings back the current count.
    if (!typed.empty() && typed != ToText(goodsNum)) {
        GoodPrices(NumberOr(typed, goodsNum));
    }
}

void UI_PetsShopItemView::GoodPrices(int count)
{
    const int price = PetsShopRow(mItem).Item_Price;
    // The lower bound is applied last and wins: with 5 left, 9 becomes 5 and 0 becomes 1, and with
    // none left the count is still 1. std::clamp wouldn't do, as its upper bound may not be below
    // the lower.
    goodsNum = std::max(std::min(count, mItem.BoughtCount), 1);
    tfrLeftPut["FR_Num"].Get<InputField>()->SetText(ToText(goodsNum));
    Kit::ShowPrice(tfrLeftPut["FR_UnitPrice"], { GameDefines::HairItemId, price });
    // Multiplied in 64 bits: a price of 50000 times 50000 is 2500000000, more than a 32-bit int
    // holds.
    Kit::ShowPrice(tfrLeftPut["BT_Buy"], { GameDefines::HairItemId, int64_t { price } * goodsNum });
}

void UI_PetsShopItemView::Purchase()
{
    // With too little hair the panel stays open, so the player can lower the count.
    if (Kit::Owned(GameDefines::HairItemId) < int64_t { PetsShopRow(mItem).Item_Price } * goodsNum) {
        Kit::Say(Kit::Words("毛发数量不足"));
        return;
    }
    PetsShopService::BuyThing(mItem, goodsNum);
    tfrLeftPut.Hide();
}

void UI_PetsShop::Initialize()
{
    UserPetsShopProxy::AddListener(*this);
    Ui("BT_Refresh").Click([this] { Send([] { PetsShopService::RefreshShopList(true); }); });
}

void UI_PetsShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    PetsShopService::GetShopData(false);
    RefreshOn({ EID_UpdateGoodData });
    Screen::OnPanelOpen(param);
}

void UI_PetsShop::Refresh()
{
    const std::string refreshes
        = Format("{0}/{1}", UserPetsShopProxy::RefreshCount(), PetsShopManager::GetDailyMaxRefreshCount());
    Ui("FR_Money/LB_Num").Number(Kit::Owned(GameDefines::HairItemId));
    Ui("LB_Times").Text(Kit::Words(PetsShopManager::DefaultRefreshCountStr(), refreshes));
    Kit::Countdown(
        Ui("LB_Time"), UserPetsShopProxy::RefreshTime(), [] { PetsShopService::RefreshShopList(false); },
        [](int seconds) { return Kit::Words(PetsShopManager::DefaultRefreshTimeStr(), Util::GetTime(seconds)); });
    auto items = UserPetsShopProxy::Items();
    // PetsShopRow dereferences the row, so items without one must go before the cells are filled.
    // The list is a local copy, and the proxy's own stays as it is.
    std::erase_if(
        items, [](const UserPetsShopItem& item) { return !TablePetsShopItem::Instance().GetData(item.ItemID); });
    Kit::Fill(Ui("FR_Center"), items,
        [](View cell, const UserPetsShopItem& item) { cell.GetNode().GetOrAdd<UI_PetsShopItemView>().Set(item); });
}
