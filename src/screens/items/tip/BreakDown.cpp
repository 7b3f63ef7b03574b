/*
 * Asks for confirmation before equipment and other goods are decomposed. Show stores the chosen
 * goods and fills one of two layouts with their number and the return; confirming sends that same
 * stored list and hides the tip.
 */
#include "screens/items/tip/BreakDown.h"

#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/PackItem.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Lists.h"

void BreakDown::OnCreate()
{
    for (const std::string_view view : { "FR_Type_1", "Rare_Equipment" }) {
        Ui(view)["SP_BgMask"].Click([this] { Hide(); });
        Ui(view)["BT_Cancel"].Click([this] { Hide(); });
        Ui(view)["BT_Confirm"].Click([this] { onClickConfirm(); });
    }
}

void BreakDown::Show(GoodList chosen, int index)
{
    goods = std::move(chosen);
    if (goods.empty()) {
        Hide();
        return;
    }
    TipFrame::Show();
    const GoodList valueableGoods = getValueableGood();
    // The rare layout takes over as soon as one chosen good is valuable, so exactly one of the two
    // is shown.
    const View plain = Ui("FR_Type_1").Show(valueableGoods.empty()), rare = Ui("Rare_Equipment").Show(!plain.Shown());
    const View view = plain.Shown() ? plain : rare;
    view["LB_Question"].Text(Kit::Words("分解{0}件装备，可以得到：", goods.size()));
    PackItem::Refresh(view["Prefab_Award"], getBackGoodData());
    refreshShowValueable(valueableGoods, index);
}

Ptr<GoodData> BreakDown::getBackGoodData() const
{
    return PackItem::Sample(GoodRules::kWhetstone, GoodRules::DecomposeReturn(goods));
}

GoodList BreakDown::getValueableGood() const
{
    constexpr int kValuableLevel = 40, kValuableQuality = 5;
    GoodList valuable = goods;
    // A good is dropped only if both values are low: level 45 with quality 3 stays, level 39 with
    // quality 4 goes.
    std::erase_if(valuable,
        [](const auto& good) { return good->strongLevel < kValuableLevel && good->Quality() < kValuableQuality; });
    return valuable;
}

void BreakDown::refreshShowValueable(GoodList valueableGoods, int sortIndex)
{
    GoodRules::SortValuables(valueableGoods, sortIndex);
    Kit::FillLong(Ui("Rare_Equipment")["ScrollView"], std::move(valueableGoods), PackItem::Refresh);
}

void BreakDown::onClickConfirm()
{
    std::vector<NetManager::DevideItemInfo> infoList;
    for (const Ptr<GoodData>& good : goods) {
        const bool isEquip = TableItem::Instance().IsEquip(good->itemId);
        // Equipment is named by the uid of the single piece, other goods by their item id; the
        // flag tells the server which of the two it gets.
        infoList.push_back({ isEquip ? good->uid : good->itemId, good->count, isEquip });
    }
    _request.Send([&] { NetManager::RequestDevideItems(infoList); });
    Hide();
}
