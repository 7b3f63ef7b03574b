#include "screens/stages/StageWidgets.h"

#include "engine/controls/ScrollView.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Sprite.h"
#include "tables/room/ItemTables.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"

namespace StageWidgets {

void ShowQuality(Node& cell, const Cell& parts, int quality)
{
    Util::SetFreamByQuality(*UIHelp::GetComponent<Sprite>(cell, "SP_Frame"), quality);
    Util::SetBgByQuality(*UIHelp::GetComponent<Sprite>(cell, parts.ground), quality);
}

void BindTip(Node& cell, int itemId) { cell.GetOrAdd<FloatGoodsItemInstance>().InitGoods(itemId); }

void ShowReward(Node& cell, const Cell& parts, const DataItem& item, std::string_view prefix, int count)
{
    UIHelp::UpdateSprite(cell, parts.icon, item.icon_little);
    ShowQuality(cell, parts, item.itemColor);
    UIHelp::UpdateLabelText(cell, "LB_Num", std::string(prefix) + Util::PetMoneyConvert(count));
}

void SpanDisplay(ScrollView& list)
{
    DepthGroup& window = list.Group();
    if (window.ClipSize().x != Interface::Size().x) {
        window.SetClip(window.ClipCenter(), { Interface::Size().x, window.ClipSize().y });
        list.RestrictWithinBounds(true);
    }
}

}
