/*
 * Fills the purchase frames of the overlay: goods of a shop, battles of the city war and another
 * battle for two. The first two work alike: opening works out the highest count, binds the buttons
 * and shows the goods. Each change of the count, by button or by typing, then goes through the
 * frame's refresh method, which rewrites count and price. The counts, limits and prices are
 * members of UI_Tips, so the handlers see their present values. The battle for two has no count
 * and merely asks yes or no.
 */
#include "screens/tips/UI_Tips.h"

#include "core/player/PlayerData.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/widget/Label.h"
#include "engine/widget/Sprite.h"
#include "features/guild/GVGManager.h"
#include "net/NetManager.h"
#include "settings/ModeSettings.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/TextTools.h"

#include <algorithm>
#include <limits>
#include <numeric>

namespace {

constexpr int kPaidDiamonds = 13; // an item type
constexpr int kCityWarBattle = 81146; // an item

std::string Caption(bool buys) { return buys ? Util::FixedText("购买") : Util::FixedText("兑换"); }

void BindHiding(Node& frame, std::string_view path)
{
    UIHelp::RegEvent(frame, path, Callback<Node&>([frame = Ref<Node>(frame)] { frame->SetActive(false); }));
}

/// The frame's input calls `submitted` from now on; a frame made earlier does so already.
void BindInput(Node& frame, Callback<const std::string&> submitted)
{
    if (const Maybe<InputField> input = UIHelp::GetComponent<InputField>(frame, "FR_Buy/SP_InputBg")) {
        input->onSubmit.Set(std::move(submitted));
    }
}

void ShowCount(Maybe<Node> frame, int count)
{
    const std::string text = Util::PetMoneyConvert(count);
    if (const Maybe<InputField> input = UIHelp::GetComponent<InputField>(frame, "FR_Buy/SP_InputBg")) {
        input->SetText(text);
    }
    UIHelp::UpdateLabelText(frame, "FR_Buy/LB_Input", text);
}

std::string TypedCount(Maybe<Node> frame)
{
    const Maybe<InputField> input = UIHelp::GetComponent<InputField>(frame, "FR_Buy/SP_InputBg");
    return input ? input->Text() : std::string();
}

}

/// A count between 1 and the most; whoever wants more or less is told.
int UI_Tips::HoldCount(int64_t wanted, int maxCount)
{
    constexpr int kIsMost = 530315;
    constexpr int kIsLeast = 530316;
    // With a most of 7, a wanted 8 becomes 7 and a wanted 0 becomes 1, each with its message.
    if (wanted < 1 || wanted > maxCount) {
        FloatWord::text(Util::GetLanguageStr(wanted < 1 ? kIsLeast : kIsMost));
    }
    return static_cast<int>(std::clamp<int64_t>(wanted, 1, maxCount));
}

// The handlers keep references to count and maxCount, so these must live as long as the frame's
// bindings; members of UI_Tips do. A limit that changes later is then respected without binding
// again.
void UI_Tips::BindCountButtons(Node& frame, int& count, const int& maxCount, Callback<> refresh)
{
    constexpr std::pair<const char*, int> kSteps[]
        = { { "FR_Buy/BT_Minus", -1 }, { "FR_Buy/BT_-10", -10 }, { "FR_Buy/BT_Add", 1 } };
    for (const auto& [path, step] : kSteps) {
        UIHelp::RegEvent(frame, path, Callback<Node&>(this, [&count, &maxCount, step = step, refresh] {
            // Widened before adding, so that a step up from the largest int is held at the limit
            // and does not overflow.
            count = HoldCount(int64_t { count } + step, maxCount);
            refresh();
        }));
    }
    UIHelp::RegEvent(frame, "FR_Buy/BT_Max", Callback<Node&>(this, [&count, &maxCount, refresh] {
        count = maxCount;
        refresh();
    }));
}

void UI_Tips::ShowGoods(Node& frame, int itemId, bool littleIcon)
{
    const Maybe<const DataItem> item = TableItem::Instance().GetData(itemId);
    // An item the table doesn't know leaves the frame with the goods it showed before.
    if (!item) {
        return;
    }
    UIHelp::UpdateLabelText(frame, "FR_Bg/LB_Name", Util::GetLanguageStr(item->itemName_id));
    UIHelp::UpdateLabelText(frame, "FR_Bg/Scrollview/grid/LB_Des", Util::GetLanguageStr(item->des_id));
    if (const Maybe<ScrollView> scroll = UIHelp::GetComponent<ScrollView>(frame, "FR_Bg/Scrollview")) {
        // The frame is used again for other goods, and their description should begin at its top.
        scroll->ResetPosition();
    }
    Util::SetItemIcon(
        *UIHelp::GetComponent<Sprite>(frame, "FR_Item/SP_Icon"), littleIcon ? item->icon_little : item->icon);
    Util::SetFreamByQuality(*UIHelp::GetComponent<Sprite>(frame, "FR_Item/SP_Frame"), item->itemColor);
    Util::SetBgByQuality(*UIHelp::GetComponent<Sprite>(frame, "FR_Item/SP_Color"), item->itemColor);
}

// --- goods of a shop

void UI_Tips::ShowItemBuyParent(const BuyItemInfo& info, Callback<int> action)
{
    // Kept because RefreshGuildGoodsPrice needs price and coins again at each change of the count.
    _buyItemInfo = info;
    // 250 coins at a price of 100 pay for 2. A price of zero or less can't be divided by and
    // allows 1.
    const int64_t affordable = info.onePrice > 0 ? info.coins / info.onePrice : 1;
    // A residueCount below 1 sets no limit of its own. With 5 left and coins for 2 the most is 2.
    const int64_t most = info.residueCount >= 1 ? std::min<int64_t>(info.residueCount, affordable) : affordable;
    // At least 1 stays selectable even when the coins pay for none, which also keeps the range 1
    // to _maxCount valid for the later clamps.
    _maxCount = static_cast<int>(std::clamp<int64_t>(most, 1, std::numeric_limits<int>::max()));
    _selectCount = 1;

    Node& frame = *Frame("FR_ItemBuyDeal");
    BindInput(frame, Callback<const std::string&>::Of<&UI_Tips::OnItemDetailInfoValueChange>(this));
    frame.SetActive(true);
    for (const std::string_view closer : { "FR_Bg/SP_BlackMask", "BT_Close", "BT_Cancel" }) {
        BindHiding(frame, closer);
    }
    BindCountButtons(frame, _selectCount, _maxCount, Callback<>::Of<&UI_Tips::RefreshGuildGoodsPrice>(this));
    // The count is read at the click, not at the opening. The action is the one handed in for this
    // showing, so the button has to be bound each time.
    UIHelp::RegEvent(frame, "BT_Okay", Callback<Node&>(this, [this, action, frame = Ref<Node>(frame)] {
        action(_selectCount);
        frame->SetActive(false);
    }));
    ShowGoods(frame, info.itemId, false);
    if (TableItem::Instance().GetData(info.itemId)) {
        UIHelp::UpdateLabelText(frame, "FR_Item/LB_Num", "x" + Util::PetMoneyConvert(info.itemCount));
    }
    if (const Maybe<const DataItem> coins = TableItem::Instance().GetData(info.coinsItemId)) {
        UIHelp::UpdateSprite(frame, "FR_Buy/SP_PriceIcon", coins->icon_little);
        // The caption says buying when the price is in paid diamonds, and exchanging for other
        // currencies.
        UIHelp::UpdateLabelText(frame, "BT_Okay/LB_Button", Caption(coins->itemtype == kPaidDiamonds));
    }
    RefreshGuildGoodsPrice();
}

void UI_Tips::RefreshGuildGoodsPrice()
{
    const Maybe<Node> frame = Frame("FR_ItemBuyDeal");
    ShowCount(frame, _selectCount);
    // Shows the coins owned against the total, such as 250/200 for two at 100. The product is
    // taken in 64 bits because price times count can exceed an int.
    UIHelp::UpdateLabelText(frame, "FR_Buy/LB_Count",
        Format("{0}/{1}", _buyItemInfo.coins, int64_t { _buyItemInfo.onePrice } * _selectCount));
}

void UI_Tips::OnItemDetailInfoValueChange()
{
    // Typed counts are held to the range without the message that the buttons give. The refresh
    // then writes the held count back into the field.
    _selectCount = std::clamp(Util::ToInt32(TypedCount(Frame("FR_ItemBuyDeal"))), 1, _maxCount);
    RefreshGuildGoodsPrice();
}

// --- battles of the city war; each one bought in a day costs more

namespace {

/// Prices of the battles that can still be bought today.
std::span<const int> PricesLeft()
{
    const std::span<const int> prices = GameDefines::GVGBattlePriceList;
    // With five prices and two battles bought, the last three remain. The clamp keeps the start
    // inside the list when the count bought is negative or beyond its end.
    const int bought = std::clamp(GVGManager::Instance().todayBuyCount, 0, static_cast<int>(prices.size()));
    return prices.subspan(static_cast<size_t>(bought));
}

int PriceOf(int count)
{
    const std::span<const int> prices = PricesLeft();
    // A count beyond the prices left adds up just those that are left: for 10, 20 and 30 a count
    // of 2 costs 30 and a count of 5 costs 60. With none left the sum is 0.
    const size_t counted = std::min(prices.size(), static_cast<size_t>(count));
    return std::accumulate(prices.begin(), prices.begin() + static_cast<ptrdiff_t>(counted), 0);
}

}

void UI_Tips::RefreshBattleBuy()
{
    const std::span<const int> prices = PricesLeft();
    _gvgSelectCount = 1;
    _gvgMaxCount = 0;
    for (int64_t sum = 0; const int price : prices) {
        // The sum is that of all battles up to this one, since they are bought in order. With 35
        // diamonds and prices of 10, 20 and 30 the sums are 10, 30 and 60, so two can be paid.
        sum += price;
        _gvgMaxCount += PlayerData::Instance().RmbDiamond >= sum ? 1 : 0;
    }
    // Stays 1 even if nothing can be paid or bought, so that the clamps have a valid range.
    // BuyBattles makes the final decision.
    _gvgMaxCount = std::max(_gvgMaxCount, 1);

    Node& frame = *Frame("FR_GVGItemBuyDeal");
    BindInput(frame, Callback<const std::string&>::Of<&UI_Tips::OnGVGItemValueChange>(this));
    frame.SetActive(true);
    BindHiding(frame, "FR_Bg/SP_BlackMask");
    BindHiding(frame, "BT_Cancel");
    BindCountButtons(frame, _gvgSelectCount, _gvgMaxCount, Callback<>::Of<&UI_Tips::RefreshGoodsPrice>(this));
    UIHelp::RegEvent(frame, "BT_Okay", Callback<Node&>(this, [this, frame = Ref<Node>(frame)] {
        // The frame closes after this whether or not a purchase was requested; a refusal for the
        // daily limit is told by a floating text.
        BuyBattles();
        frame->SetActive(false);
    }));
    if (const Maybe<Label> limit = UIHelp::GetComponent<Label>(frame, "FR_Buy/LB_Limit")) {
        limit->SetText(
            Format(Util::FixedText("今日剩余 {0}/{1}"), prices.size(), GameDefines::GVGBattlePriceList.size()));
        // Red marks that no battle is left for today. The other branch sets the default colour
        // again, as the label is used anew at each opening.
        limit->SetColor(prices.empty() ? Color { 1, 0, 0 } : Color());
    }
    ShowGoods(frame, kCityWarBattle, true);
    if (TableItem::Instance().GetData(kCityWarBattle)) {
        UIHelp::UpdateLabelText(frame, "FR_Item/LB_Num", "x1");
        UIHelp::UpdateLabelText(frame, "BT_Okay/LB_Button", Caption(true));
    }
    RefreshGoodsPrice();
}

void UI_Tips::RefreshGoodsPrice()
{
    const Maybe<Node> frame = Frame("FR_GVGItemBuyDeal");
    // BuyBattles checks the diamonds against this stored price, so every change of the count has
    // to pass through here.
    _selectPrice = PriceOf(_gvgSelectCount);
    ShowCount(frame, _gvgSelectCount);
    UIHelp::UpdateLabelText(frame, "FR_Buy/LB_Count", ToText(_selectPrice));
}

void UI_Tips::OnGVGItemValueChange()
{
    _gvgSelectCount = std::clamp(Util::ToInt32(TypedCount(Frame("FR_GVGItemBuyDeal"))), 1, _gvgMaxCount);
    RefreshGoodsPrice();
}

void UI_Tips::BuyBattles()
{
    // The prices left are counted anew at the click, because todayBuyCount may have moved since
    // the frame was opened. With none left even the smallest count of 1 is refused here.
    if (static_cast<int>(PricesLeft().size()) < _gvgSelectCount) {
        FloatWord::text(Util::FixedText("今日购买次数已达上限"));
    } else if (Util::RMBDiamondEnough(_selectPrice)) {
        NetManager::Instance().RequestGVGBuyBattle(_gvgSelectCount);
    }
}

// --- another battle against a boss for two

void UI_Tips::ShowMessage2veBuy(int fee, int restTimes, Callback<> cb)
{
    constexpr int kQuestion = 3090032;
    constexpr int kNo = 3090031;
    constexpr int kLeft = 3090030;
    Node& frame = *Frame("Fr_Purchase");
    UIHelp::UpdateLabelText(frame, "LB_Content", Util::GetLanguageStr(kQuestion));
    UIHelp::UpdateLabelText(frame, "Grid/BT_Cancel/LB_Button", Util::GetLanguageStr(kNo));
    UIHelp::UpdateLabelText(frame, "Grid/BT_Okay/LB_Price", Util::PetMoneyConvert(fee));
    UIHelp::UpdateLabelText(frame, "Grid/BT_Okay/LB_Times", Format(Util::GetLanguageStr(kLeft), restTimes));
    // The handlers hold this call's fee and cb, so they are bound afresh at each showing. If the
    // money falls short the frame closes and cb is not called.
    UIHelp::RegEvent(frame, "Grid/BT_Okay", Callback<Node&>([frame = Ref<Node>(frame), fee, cb] {
        frame->SetActive(false);
        if (Util::MoneyEnough(fee)) {
            NetManager::Instance().RequestBuy2VEBattleCount();
            cb();
        }
    }));
    for (const std::string_view closer : { "Grid/BT_Cancel", "BT_Close" }) {
        // Declining calls cb just as a purchase does, so cb can't tell from the call which of the
        // two happened.
        UIHelp::RegEvent(frame, closer, Callback<Node&>([frame = Ref<Node>(frame), cb] {
            frame->SetActive(false);
            cb();
        }));
    }
    frame.SetActive(true);
}
