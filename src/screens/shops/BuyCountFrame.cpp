/*
 * Lets the player settle on a count between 1 and a maximum, and leaves the price and the purchase
 * itself to the derived frame. The buttons, the typed input and `Begin` all end in `SetCount`,
 * which keeps the range, rewrites the texts and button pictures and then calls
 * `RefreshGoodsPrice`. A derived frame therefore needs its price data in place before it calls
 * `Begin`.
 */
#include "screens/shops/BuyCountFrame.h"

#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Sprite.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Awards.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"

#include <algorithm>

void BuyCountFrame::OnCreate()
{
    HideOnClick({ "FR_Bg/SP_BlackMask", "BT_Cancel" });
    Click("FR_Buy/BT_Minus", [this] { Step(-1); });
    Click("FR_Buy/BT_-10", [this] { Step(-10); });
    Click("FR_Buy/BT_Add", [this] { Step(1); });
    Click("FR_Buy/BT_Max", [this] { SetCount(_maxCount); });
    Click("BT_Okay", [this] {
        Hide();
        Buy();
    });
    Child("FR_Buy/SP_InputBg")
        .Get<InputField>()
        ->onSubmit.Set(Callback<const std::string&>::Of<&BuyCountFrame::OnItemDetailInfoValueChange>(this));
}

void BuyCountFrame::Begin(int maxCount)
{
    // A maximum of 0 or less becomes 1, so that the range 1 to `_maxCount` which `SetCount` clamps
    // to is never empty.
    _maxCount = std::max(maxCount, 1);
    Show();
    SetCount(1);
}

void BuyCountFrame::Step(int step)
{
    constexpr int kIsMost = 530315;
    constexpr int kIsLeast = 530316;
    // Added in 64 bits, since a count near the top of int plus 10 would overflow. A step out of
    // range is told and then clamped: from 5, -10 wants -5 and ends at 1.
    const int64_t wanted = int64_t { _selectCount } + step;
    if (wanted < 1 || wanted > _maxCount) {
        FloatWord::text(Util::GetLanguageStr(wanted < 1 ? kIsLeast : kIsMost));
    }
    SetCount(wanted);
}

// Typed numbers out of range are corrected without a message: with a maximum of 20, 50 becomes 20.
void BuyCountFrame::OnItemDetailInfoValueChange(const std::string& typed) { SetCount(Util::ToInt32(typed)); }

void BuyCountFrame::SetCount(int64_t count)
{
    _selectCount = static_cast<int>(std::clamp<int64_t>(count, 1, _maxCount));
    const std::string text = ToText(_selectCount); // a short "12k" would be read again as 1
    Child("FR_Buy/SP_InputBg").Get<InputField>()->SetText(text);
    SetText("FR_Buy/LB_Input", text);
    for (const auto& [step, leads] :
        { std::pair("FR_Buy/BT_-10", _selectCount > 1), { "FR_Buy/BT_Minus", _selectCount > 1 },
            { "FR_Buy/BT_Add", _selectCount < _maxCount }, { "FR_Buy/BT_Max", _selectCount < _maxCount } }) {
        // Grey is only a look here; the button still takes clicks, and `Step` then tells the
        // player why nothing changes.
        View(Child(step)).Picture(leads ? "ui-btn-teal" : "ui-btn-grey");
    }
    RefreshGoodsPrice();
}

void BuyCountFrame::ShowGoods(int itemId, bool littleIcon)
{
    const Maybe<const DataItem> item = TableItem::Instance().GetData(itemId);
    if (!item) {
        return;
    }
    SetText("FR_Bg/LB_Name", Util::GetLanguageStr(item->itemName_id));
    SetText("FR_Bg/Scrollview/grid/LB_Des", Util::ConvertToTimeItemDes(Util::GetLanguageStr(item->des_id), itemId, 1));
    if (const Maybe<ScrollView> scroll = UIHelp::GetComponent<ScrollView>(GetNode(), "FR_Bg/Scrollview")) {
        scroll->ResetPosition();
    }
    Util::SetItemIcon(
        *UIHelp::GetComponent<Sprite>(GetNode(), "FR_Item/SP_Icon"), littleIcon ? item->icon_little : item->icon);
    Util::SetFreamByQuality(*UIHelp::GetComponent<Sprite>(GetNode(), "FR_Item/SP_Frame"), item->itemColor);
    Util::SetBgByQuality(*UIHelp::GetComponent<Sprite>(GetNode(), "FR_Item/SP_Color"), item->itemColor);
}
