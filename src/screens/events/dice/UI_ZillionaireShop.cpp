/*
 * Fills a tabbed shop from the rows of the current event and sends the server what the player buys
 * or chooses. The selected tab leads UpdateShop to ReadData, which joins each row with the
 * player's record; ShowInfo draws the result and hands it to onClickBuy. An empty reward marks a
 * row whose item isn't settled: it is drawn as a blank, and a click on it opens the choice instead
 * of the purchase. Requests don't redraw the goods themselves; EID_UpdateZillionaire does.
 */
#include "screens/events/dice/UI_ZillionaireShop.h"

#include "core/events/Events.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/Sprite.h"
#include "features/events/dice/CatCoins.h"
#include "net/ActionParam.h"
#include "net/requests/FestivalRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/CalendarTables.h"
#include "tables/stages/ForestTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/TableContainer.h"
#include "util/goods/ItemLook.h"
#include "util/goods/Items.h"

namespace {

void ShowUnchosenPack(View cell, const IntLists& choices)
{
    // The blank takes the best colour among its choices, so colours 3, 5 and 4 give a frame of 5.
    // Each choice has to hold an item id, since at(0) throws on an empty one.
    int best = 0;
    for (const Ints& choice : choices) {
        best = std::max(best, Util::GetItemColor(choice.at(0)));
    }
    Util::SetFreamByQuality(*cell["FR_ItemNull/SP_Frame"].Get<Sprite>(), best);
    Util::SetBgByQuality(*cell["FR_ItemNull/SP_IconBg"].Get<Sprite>(), best);
    cell["LB_ItemName"].Text(Kit::Words("未选择奖励"));
}

/// False for enough, and for what isn't a cat coin.
bool TellOfMissingCoins(const CatCoins::Price& price)
{
    constexpr int kTooLittleGold = 3306609, kTooLittleSilver = 3306610, kTooLittleCopper = 3306611;
    // The texts stand in the order of the coin types, because the type less kGold is the index.
    constexpr int kTexts[] = { kTooLittleGold, kTooLittleSilver, kTooLittleCopper };
    const bool missing = price.type >= CatCoins::kGold && price.type <= CatCoins::kCopper && price.owned < price.count;
    if (missing) {
        Kit::Say(Kit::Words(kTexts[price.type - CatCoins::kGold]));
    }
    return missing;
}

}

void UI_ZillionaireShop::Initialize()
{
    TableContainer = Ui("FR_Shop/FR_Buttons").GetNode().GetOrAdd<::TableContainer>();
    TabButtonObj = Ui("FR_Buttons/BT_Shop").GetNode();
    Ui("an_tl/BT_Close").Click([this] { Close(); });
}

void UI_ZillionaireShop::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Without a ShopEventTypeParam the type of the last opening stays. ReadData finds the event by
    // it, so it is set before the base class takes over.
    if (const auto shop = param.As<ShopEventTypeParam>()) {
        _eventType = shop->EEventType;
    }
    Listen<&UI_ZillionaireShop::UpdateShop>(EID_UpdateZillionaire);
    Ui("FR_SelectFromPack").Hide();
    UI_TabView::OnPanelOpen(param);
}

std::vector<Ptr<UI_TabView::TabButtonInfo>> UI_ZillionaireShop::GetTabBtnsByConfig()
{
    std::vector<Ptr<TabButtonInfo>> tabs;
    if (const auto shop = TableMainActivity::Instance().GetCurData(EEventType::ZillionaireShop)) {
        for (const auto& [top, name] : TableEvent17_ForestStore::Instance().GetTabs(shop->TypeId, shop->Group)) {
            tabs.emplace_back(MakePtr<TabButtonInfo>())->TabName = Kit::Words(name);
        }
    }
    return tabs;
}

void UI_ZillionaireShop::SetTabTitleName(ToggleButton& button, const TabButtonInfo& info)
{
    const View tab = button.GetNode();
    tab["FR_Selected/Label"].Text(info.TabName);
    tab["FR_UnSelected/Label"].Text(info.TabName);
}

void UI_ZillionaireShop::onSelectIndex(int)
{
    // Goes by the container's own selection, not by the argument. Scrolling is asked for here and
    // not in UpdateShop, which also runs on each update event.
    UpdateShop();
    Kit::ScrollTo(Ui("FR_Goods"));
}

void UI_ZillionaireShop::UpdateShop()
{
    // The first tab has index 0 and reads top 1. The tops aren't kept with the tabs, so they have
    // to run on without gaps in the tabs' order.
    Kit::Fill(Ui("FR_Goods"), ReadData(TableContainer->SelectIndex() + 1),
        [this](View cell, const ShopData& goods) { ShowInfo(cell, goods); });
}

std::vector<UI_ZillionaireShop::ShopData> UI_ZillionaireShop::ReadData(int top) const
{
    const auto shop = TableMainActivity::Instance().GetCurData(_eventType);
    if (!shop) {
        return {};
    }
    std::vector<ShopData> all;
    for (const DataEvent17_ForestStore* row :
        TableEvent17_ForestStore::Instance().getListByType(top, shop->TypeId, shop->Group)) {
        const auto record = CatCoins::RecordOf(*row, _eventType);
        const auto id = static_cast<int>(row->Id);
        // -1 stands for a pack still to be chosen from, while a lone reward is taken at 0. With
        // three rewards and a 2 in chooseDic the third is taken; an index outside Award leaves the
        // reward empty, as if nothing were chosen.
        int chosen = row->Award.size() > 1 ? -1 : 0;
        if (chosen < 0 && record && record->chooseDic.Contains(id)) {
            chosen = record->chooseDic.Get(id);
        }
        const bool known = chosen >= 0 && chosen < std::ssize(row->Award);
        all.push_back(
            { row, record ? record->limitCount : 0, known ? row->Award[static_cast<size_t>(chosen)] : Ints() });
    }
    return all;
}

void UI_ZillionaireShop::ShowInfo(View cell, const ShopData& goods)
{
    constexpr int kTimesLeft = 50236107;
    const DataEvent17_ForestStore& row = *goods.config;
    cell["FR_Item"].Show(!goods.reward.empty());
    cell["FR_ItemNull"].Show(goods.reward.empty());
    if (goods.reward.empty()) {
        ShowUnchosenPack(cell, row.Award);
    } else {
        Kit::ShowItem(cell["FR_Item"], goods.reward.at(0), goods.reward.at(1));
        cell["LB_ItemName"].Text(Kit::ItemName(goods.reward[0]));
    }
    const CatCoins::Price price = CatCoins::PriceOf(row);
    if (const auto coin = TableItem::Instance()[static_cast<uint32_t>(price.item)]) {
        cell["FR_Price/SP_Coin"].Picture(coin->icon_little);
    }
    // A row limit of 0 means no limit. With 5 of 5 bought the button turns grey but still takes
    // clicks, and onClickBuy then says why nothing is sold.
    const bool soldOut = row.LimitCount > 0 && goods.LimitCount >= row.LimitCount;
    cell["FR_Price"].Picture(soldOut ? "ui-btn-grey" : "ui-btn");
    cell["FR_Price/LB_Price"].Number(price.count).Tint(price.owned < price.count ? "coral" : "paper-light");
    // A DisCount of 8 passes 8 and 20: the tenths still paid and the percentage taken off.
    cell["FR_Discount"].Show(row.DisCount > 0)["LB_Discount"].Text(
        Kit::Words("{0}折", row.DisCount, 100 - 10 * row.DisCount));
    cell["LB_Times"]
        .Show(row.LimitCount > 0)
        .Text(Kit::Words(kTimesLeft, std::max(0, row.LimitCount - goods.LimitCount), row.LimitCount));
    // Copies goods, because the list from ReadData is gone once the cells are filled.
    cell["BT_Click"].Click([this, goods] { onClickBuy(goods); });
}

void UI_ZillionaireShop::onClickBuy(const ShopData& goods)
{
    const DataEvent17_ForestStore& row = *goods.config;
    // Has to come first, since the purchase below reads reward[0] and reward[1]. curSelect is
    // reset here and not in OpenSelectPack, which runs again on each pick and would lose it.
    if (goods.reward.empty()) {
        curSelect = -1;
        OpenSelectPack(row);
        Kit::Pop(Ui("FR_SelectFromPack"));
        return;
    }
    if (row.LimitCount > 0 && goods.LimitCount >= row.LimitCount) {
        Kit::Say(Kit::Words("已满次数上限"));
        return;
    }
    const CatCoins::Price price = CatCoins::PriceOf(row);
    if (TellOfMissingCoins(price)) {
        return;
    }
    // Type and id are copied, so the purchase doesn't depend on goods, which belongs to the cell's
    // click handler.
    const auto buy = [this, type = price.type, id = static_cast<int>(row.Id)](
                         int count) { Send([&] { NetManager::CostZillionaireShop(type, id, count); }); };
    UI_Tips::Instance()->ShowItemBuyParent({ .itemId = goods.reward[0],
                                               .itemCount = goods.reward[1],
                                               .onePrice = price.count,
                                               .coins = price.owned,
                                               .residueCount = row.LimitCount - goods.LimitCount,
                                               .coinsItemId = price.item },
        { this, buy });
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "foresttreasure_use_ticket", { { "ticket_id", price.item }, { "ticket_num", price.count } });
}

void UI_ZillionaireShop::OpenSelectPack(const DataEvent17_ForestStore& row)
{
    const View frame = Ui("FR_SelectFromPack");
    // Each pick fills the list again to move the mark. The handlers keep a reference to row, so it
    // has to be the table's own row and not a passing copy.
    Kit::Fill(frame["FR_Choices"], row.Award, [this, &row](View cell, const Ints& choice, int index) {
        Kit::ShowItem(cell["FR_Item"], choice.at(0), choice.at(1));
        cell["LB_Name"].Text(Kit::ItemName(choice[0]));
        cell["FR_Selected"].Show(index == curSelect);
        const Callback<> pick = [this, &row, index] {
            curSelect = index;
            OpenSelectPack(row);
        };
        cell.Click(pick);
        cell["FR_Item"].Click(pick);
    });
    frame["BT_OK"].Click([this, &row] { ConfirmChoice(row); });
}

void UI_ZillionaireShop::ConfirmChoice(const DataEvent17_ForestStore& row)
{
    if (curSelect < 0) {
        Kit::Say(Kit::Words("请先选择奖励"));
        return;
    }
    // The popup hides only when this runs, so until the player agrees the choice stays open.
    // curSelect is a position in Award, which is also how ReadData takes the value in chooseDic.
    const auto choose = [this, type = CatCoins::PriceOf(row).type, id = static_cast<int>(row.Id)] {
        Ui("FR_SelectFromPack").Hide();
        Send([&] { NetManager::ChooseZillionaireShop(type, id, 0, curSelect); });
    };
    Kit::Ask(Kit::Words("选择该奖励后，活动期间无法再次更换，你决定了吗？"), { this, choose });
}
