/*
 * Lists the goods of the tower's shop by type, one tab for each type in the table. Choosing a tab
 * stores its type, and RefreshGoods filters the table by it. The update event redraws the talk
 * line, the tab dots and the goods together.
 */
#include "screens/modes/tower/UI_TrialTowerShopNew.h"

#include "core/events/Shops.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/TrialRequests.h"
#include "tables/modes/TrialTables.h"
#include "ui/kit/Kit.h"

void UI_TrialTowerShopNew::InitTabContainer()
{
    for (const auto& tab : TableTrialShop::Instance().shopTypeDic()) {
        // The key is copied into the handler, which runs long after the loop variable has gone.
        Tabs::On(Ui("Goods")).Add(Ui(Format("BT_Type_{0}", tab.key)), [this, type = tab.key] { OnSelectItem(type); });
    }
}

void UI_TrialTowerShopNew::OnSelectItem(int type)
{
    // Set first, because RefreshGoods picks its rows by it.
    _type = type;
    RefreshGoods();
    Kit::ScrollTo(Ui("Goods"));
}

void UI_TrialTowerShopNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Registered before the request below, so that its update can't be missed.
    RefreshOn({ EID_TrialTowerShopUpdate });
    if (TrialTowerManager::Instance().shopInfoList.Empty()) {
        Send([] { NetManager::RequestTrialTowerBuy(0, 0); });
    }
    Screen::OnPanelOpen(param);
}

void UI_TrialTowerShopNew::Refresh()
{
    RefreshTalk();
    RefreshTabRedPoint();
    RefreshGoods();
}

void UI_TrialTowerShopNew::RefreshTalk()
{
    constexpr int kMoreAtFloor = 530479; // language text
    const int next = TableTrialShop::Instance().GetNextUnlockTrialId(TrialTowerManager::Instance().currentPass);
    // The line shows only while there is a further floor that unlocks goods.
    Ui("FR_Talk").Show(next > 0).Text(Kit::Words(kMoreAtFloor, next));
}

void UI_TrialTowerShopNew::RefreshTabRedPoint()
{
    for (const auto& tab : TableTrialShop::Instance().shopTypeDic()) {
        Ui(Format("BT_Type_{0}", tab.key)).Dot(TrialTowerManager::Instance().CanFreeGetShop(tab.key));
    }
}

void UI_TrialTowerShopNew::RefreshGoods()
{
    static constexpr int kNeedsFloor = 530480; // language text
    std::vector<DataTrialShop> goods;
    std::ranges::copy_if(TableTrialShop::Instance().Values(), std::back_inserter(goods),
        [this](const DataTrialShop& row) { return row.type == _type; });
    Kit::Fill(Ui("Goods"), std::move(goods), [](View card, const DataTrialShop& row) {
        // The checked reads come first: a row with too few entries throws here, before the plain
        // indexing further down.
        Kit::ShowItem(card["FR_Item"], row.shopArr.at(0), row.shopArr.at(1));
        card["LB_ItemName"].Text(Kit::ItemName(row.shopArr[0]));
        Kit::ShowPrice(card["FR_Price"], { row.priceArr.at(0), row.priceArr.at(1) });
        // Free goods show no discount. The text gets both forms, tenths to pay and percent off: a
        // discount of 7 passes 7 and 30.
        card["LB_Discount"]
            .Show(row.priceArr[1] > 0 && row.discount > 0)
            .Text(Kit::Words("{0}折", row.discount, 100 - 10 * row.discount));
        // Goods that need floor 30 are locked at 29 and open at 30.
        card["FR_Locked"]
            .Show(TrialTowerManager::Instance().currentPass < row.needTrial)
            .Text(Kit::Words(kNeedsFloor, row.needTrial));
    });
}
