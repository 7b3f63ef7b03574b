/*
 * Runs the tip of an owned good: picks the view, fills an item's view and answers its buttons.
 * Show keeps the param in tipParam before it fills anything, and the click handlers, bound once in
 * OnCreate, read it at the moment of the click. Switch leaves one of the three views visible. The
 * chosen number lives in the count field under FR_Buy, which ShowActions starts and ChosenCount
 * reads. While enabled, the tip hides itself when worn equipment changes.
 */
#include "screens/items/tip/GoodTips.h"

#include "core/EventManager.h"
#include "core/events/Items.h"
#include "core/events/Room.h"
#include "features/UnLockType.h"
#include "features/items/BagEvents.h"
#include "features/items/GoodRules.h"
#include "features/missions/Unlocking.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/BreakDown.h"
#include "screens/items/tip/CountField.h"
#include "screens/shops/UIExchangeOpenParam.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameDefines.h"
#include "settings/PetSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"
#include "util/goods/Awards.h"
#include "util/goods/Items.h"
#include "util/goods/Pets.h"
#include "util/text/TextTools.h"

namespace {

// Takes the largest unit that the time exceeds and drops the rest: 7200 seconds give 2 hours and
// 5400 give 1 hour. The comparisons are strict, so exactly 3600 reads as 60 minutes and 60 as 60
// seconds.
std::string HoldingTimeText()
{
    constexpr int kMinute = 60, kHour = 3600;
    const int seconds = GameDefines::SwopSellIntervalTime;
    if (seconds > kHour) {
        return Kit::Words("从交易所购买的物品需要{0}小时后才能上架", seconds / kHour);
    }
    return seconds > kMinute ? Kit::Words("从交易所购买的物品需要{0}分钟后才能上架", seconds / kMinute)
                             : Kit::Words("从交易所购买的物品需要{0}秒后才能上架", seconds);
}

// The first number of the last row of GemMakeList is the limit: if it is 10, a gem of grade 10 is
// at the top and one of grade 9 isn't. With an empty list no gem is.
bool IsTopGem(const GoodData& good)
{
    const FloatLists& odds = GameDefines::GemMakeList;
    const auto gem = good.GemPropertyData();
    return gem && !odds.empty() && !odds.back().empty() && gem->grade >= ToInt(odds.back()[0]);
}

}

void GoodTips::OnCreate()
{
    for (const std::string_view view : { "Tips_ItemInfo", "Equipment_Detail", "FR_ChooseUnit" }) {
        Ui(view)["SP_BgMask"].Click([this] { Hide(); });
        Ui(view)["SP_Close"].Click([this] { Hide(); });
    }
    Ui("BT_Sell").Click([this] { onClickSale(); });
    Ui("BT_Make").Click([this] { OnClickMake(); });
    Ui("BT_Use").Click([this] {
        // The count is read before the tip hides, and no callback is passed, so the tip closes
        // without waiting for the server.
        OnClickUse(tipParam.good->itemId, ChosenCount());
        Hide();
    });
    Ui("BtnOff").Click([this] { ClearTipParamEquip({}); });
    Ui("BtnChange").Click([this] { showChooseTip(); });
    Ui("BtnOn").Click([this] { showChooseTip(); });
    Ui("BtnRes").Click([this] {
        Hide();
        Get<BreakDown>().Show({ tipParam.good }, 0);
    });
}

void GoodTips::OnEnable()
{
    // OnDisable must unregister this same callback, or a disabled tip would go on hearing of
    // changes.
    EventManager::Instance().RegisterEvent(EID_EquipWearUpdate, EventCallBack::Of<&GoodTips::UpdateFormation>(this));
}

void GoodTips::OnDisable()
{
    EventManager::Instance().UnregisterEvent(EID_EquipWearUpdate, EventCallBack::Of<&GoodTips::UpdateFormation>(this));
}

void GoodTips::Show(const GoodTipParam& param)
{
    // A good that is missing, or whose item has no row, closes the tip, so the views below can
    // rely on both.
    const auto item = param.good ? param.good->ItemData() : nullptr;
    if (!item) {
        Hide();
        return;
    }
    tipParam = param;
    TipFrame::Show();
    if (param.good->Equipment()) {
        ShowEquipItem();
    } else {
        showGoodTip(*item);
    }
}

// Hides the other views and returns the named one for filling. A name outside this list would
// leave all three hidden.
View GoodTips::Switch(std::string_view view)
{
    for (const std::string_view each : { "Tips_ItemInfo", "Equipment_Detail", "FR_ChooseUnit" }) {
        Ui(each).Show(each == view);
    }
    return Ui(view);
}

void GoodTips::showGoodTip(const DataItem& item)
{
    const View detail = Switch("Tips_ItemInfo")["FR_Item_Detail"];
    const int itemId = tipParam.good->itemId;
    Kit::ShowIcon(detail["FR_Item"], item.icon, item.itemColor);
    detail["LB_Name"].Text(Util::GetColorStrByQuality(item.itemColor, Kit::ItemName(itemId)));
    detail["LB_Des"].Text(Util::ConvertToTimeItemDes(Kit::Words(item.des_id), itemId, 1));
    ShowActions(detail, item);
}

void GoodTips::ShowActions(View detail, const DataItem& item)
{
    const int owned = tipParam.good->count, type = item.itemtype;
    // The three groups are tested in order and exclude one another: a type that is in both
    // Material and Consumption counts as material and gets no use button.
    const bool material = GoodRules::IsIn(PackType::Material, type);
    const bool usable = !material && GoodRules::IsIn(PackType::Consumption, type);
    const bool gem = !material && !usable && GoodRules::IsIn(PackType::Stone, type);
    // Trading goes before selling: a material that can be traded is never sold for its salePrice,
    // and one with a price of 0 can't be sold at all.
    const bool traded = material && Util::IsInteractiveGood(type), sold = material && !traded && item.salePrice > 0;
    detail["BT_Sell"].Show(traded || sold);
    detail["BT_Use"].Show(usable);
    detail["BT_Make"].Show(gem && !IsTopGem(*tipParam.good));
    detail["LB_GemFull"].Show(gem && IsTopGem(*tipParam.good));
    detail["FR_Cost"].Show(sold);
    detail["SP_Idle"].Show(!traded && !sold && !usable && !gem);

    const int needed = usable ? GoodRules::NeededCount(item) : 0;
    // An item of which 20 are needed reads "12/20" when 12 are owned; where nothing is needed the
    // plain number stands.
    detail["FR_Have"].Show((material && !sold) || usable || gem)["LB_Have"].Text(
        needed > 0 ? Format("{0}/{1}", owned, needed) : ToText(owned));
    const bool allAtOnce = usable && (type == GameDefines::EquipPieceItemType || type == GoodRules::kTreasurePiece);
    // Pieces start at all that is owned, everything else at 1. The price is widened to 64 bits
    // because price times count can outgrow an int: 50000 times 50000 is 2.5 billion.
    CountField::On(detail["FR_Buy"].Show(traded || sold || usable))
        .Begin(allAtOnce ? owned : 1, owned,
            [cost = detail["LB_Cost"], price = int64_t(item.salePrice)](int count) { cost.Number(price * count); });
}

int GoodTips::ChosenCount() const { return CountField::On(Ui("FR_Buy")).Count(); }

// Goods that can't be traded are sold on the spot. The others must have been held long enough and
// the exchange be unlocked; if either fails, the tip stays open.
void GoodTips::onClickSale()
{
    const Ptr<GoodData> good = tipParam.good;
    if (!Util::IsInteractiveGood(good->type())) {
        Sell(good->itemId, ChosenCount());
    } else if (!Util::IsCanBoursePut(good)) {
        Kit::Say(HoldingTimeText());
    } else if (Util::IsUnlockFunctionAndTips(UnLockType::ExchangeShop, false)) {
        auto param = MakePtr<UIExchangeOpenParam>();
        param->openSell = true;
        OpenScreen(UIID_ExchangeShop, param);
        Hide();
    }
}

void GoodTips::Sell(int itemId, int count)
{
    _request.Send([=] { NetManager::RequestDevideItems({ { itemId, count, false } }); });
    Hide();
}

// The making itself happens with whoever hears the event; the tip only hands over its good and
// closes.
void GoodTips::OnClickMake()
{
    auto param = MakePtr<EventGemMakeOpenParam>();
    param->good = tipParam.good;
    EventManager::Instance().SendEvent(EID_GemMakeOpen, param);
    Hide();
}
