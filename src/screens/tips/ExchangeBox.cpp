/*
 * Fills the exchange box from a request and passes the player's choice back to it. InitBuyTip
 * keeps the request in _tipOpenParamter2, because the buttons need its callbacks long after the
 * call has returned.
 */
#include "screens/tips/ExchangeBox.h"

#include "tables/room/ItemTables.h"
#include "util/goods/ItemLook.h"

void ExchangeBox::InitBuyTip(Ptr<TipOpenParamter2> openParamter)
{
    _tipOpenParamter2 = std::move(openParamter);
    const TipOpenParamter2& tip = *_tipOpenParamter2;
    const auto fill = [&](std::string_view path, const std::vector<int>& item) {
        // An item is an id and a count. A shorter list or an unknown id leaves the cell untouched.
        const Maybe<const DataItem> row = item.size() > 1 ? TableItem::Instance().GetData(item[0]) : nullptr;
        const View cell = Ui(path);
        if (row && cell) {
            Util::SetItem(cell.GetNode(), *row, item[1]);
        }
    };
    const auto write = [&](std::string_view path, const std::string& text) {
        // An empty text keeps what the label already says.
        if (!text.empty()) {
            Ui(path).Text(text);
        }
    };
    Show();
    Ui("bg/FR_Item_PrefabBefore").Show(!tip.isFree);
    if (!tip.isFree) {
        fill("bg/FR_Item_PrefabBefore", tip.beforeItem);
    }
    fill("bg/FR_Item_PrefabAfter", tip.afterItem);
    Ui("LB_Free").Show(tip.isFree);
    write("bg/LB_Title", tip.title);
    write("bg/LB_Limited", tip.content);
    write("BT_Okay/Label", tip.okayLabel);
    Click("BT_Okay", [this] { onClickBuyOk(); });
    Click("BT_Close", [this] { onClickBuyClose(); });
}

void ExchangeBox::onClickBuyOk()
{
    // Hidden before the callback runs, so that hiding can't close something the callback has just
    // opened.
    Hide();
    _tipOpenParamter2->cOkayCallBack();
}

void ExchangeBox::onClickBuyClose()
{
    Hide();
    _tipOpenParamter2->cCloseTipCallBack();
}
