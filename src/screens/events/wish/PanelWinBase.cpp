#include "screens/events/wish/PanelWinBase.h"

#include "engine/input/ClickListener.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Items.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"

void PanelWinBase::Click(std::string_view path, Callback<> action)
{
    UIHelp::RegEvent(GetNode(), path, [action = std::move(action)](Node&) { action(); });
}

void PanelWinBase::Text(std::string_view path, std::string_view text)
{
    UIHelp::UpdateLabelText(GetNode(), path, text);
}

void PanelWinBase::ShowItem(Node& slot, const WishItem& item)
{
    Kit::ShowIcon(slot, item.icon, item.quality);
    if (const View icon = View(slot)["SP_Icon"]; icon && item.id > 0) {
        icon.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(item.id);
    }
    UIHelp::UpdateLabelText(slot, "LB_Num", "X" + Util::PetMoneyConvert(item.num));
}
