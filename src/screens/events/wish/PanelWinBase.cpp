#include "screens/events/wish/PanelWinBase.h"

#include "engine/input/ClickListener.h"
#include "engine/widget/Sprite.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"

void PanelWinBase::Click(std::string_view path, Callback<> action)
{
    UIHelp::RegEvent(GetNode(), path, [action = std::move(action)](Node&) { action(); });
}

void PanelWinBase::Text(std::string_view path, std::string_view text)
{
    UIHelp::UpdateLabelText(GetNode(), path, text);
}

void PanelWinBase::ShowItem(Node& slot, const WishItem& item, std::string_view ground)
{
    if (const auto icon = UIHelp::GetComponent<Sprite>(slot, "SP_Icon")) {
        Util::SetItemIcon(*icon, item.icon);
        if (item.id > 0) {
            icon->GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(item.id);
        }
    }
    if (const auto frame = UIHelp::GetComponent<Sprite>(slot, "SP_Frame")) {
        Util::SetFreamByQuality(*frame, item.quality);
    }
    if (const auto back = UIHelp::GetComponent<Sprite>(slot, ground)) {
        Util::SetBgByQuality(*back, item.quality);
    }
    UIHelp::UpdateLabelText(slot, "LB_Num", "X" + Util::PetMoneyConvert(item.num));
}
