/*
 * Sums up the attributes of the worn equipment in a list, one row for each total. Opening filters
 * the totals, shows the page and fills the rows; holding a row then shows a bubble with the
 * description. The rows rely on the filter, as they read the attribute table without a check.
 */
#include "screens/room/equipment/TotalAttributes.h"

#include "engine/input/ClickListener.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/room/unit/UnitAttributeList.h"
#include "tables/room/EquipmentTables.h"
#include "ui/kit/Kit.h"
#include "util/room/DataUtil.h"

void TotalAttributes::Initialize()
{
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("BT_TotalValueClose").Click([this] { Hide(); });
}

void TotalAttributes::OnEquipAttrShowPress(const GoodList& worn)
{
    std::vector<std::pair<int, float>> totals;
    for (const auto& [id, value] : DataUtil::GetAllAttributeDic(worn)) {
        // Ids without a row in the table are dropped here, because ShowTotal and the bubble both
        // use that row directly.
        if (TableAttribute::Instance().GetData(id)) {
            totals.emplace_back(id, value);
        }
    }
    Show();
    // The bubble may still be up from the last time, so it is put away before the rows are filled.
    Ui("FR_ValueInfo").Hide();
    Kit::Fill(Ui("ScrollView"), totals,
        [this](View row, const std::pair<int, float>& total) { ShowTotal(row, total.first, total.second); });
}

void TotalAttributes::ShowTotal(View row, int attributeId, float value)
{
    const DataAttribute& attribute = *TableAttribute::Instance().GetData(attributeId);
    row["SP_ValueIcon"].Picture(attribute.attrIcon);
    row["LB_TypeName"].Text(EquipLook::AttributeName(attributeId));
    // Attributes with a relevanceId above 0 are worded by UnitAttributeList. The rest show up to
    // four decimals without trailing zeros, so 12.5 stays "12.5".
    row["Label"].Text(
        attribute.relevanceId > 0 ? UnitAttributeList::ValueText(attribute, value) : Format("{0:0.####}", value));
    ClickListener::On(row.GetNode()).onPress.Set([this, attributeId](Node& pressed, bool down) {
        OnAttrItemDesPress(pressed, attributeId, down);
    });
}

void TotalAttributes::OnAttrItemDesPress(const Node& row, int attributeId, bool pressed)
{
    // The same handler serves press and release: the flag shows the bubble while the finger is
    // down and hides it afterwards.
    const View bubble = Ui("FR_ValueInfo").Show(pressed);
    bubble["LB_Info"].Text(Kit::Words(TableAttribute::Instance().GetData(attributeId)->attrDes));
    bubble.GetNode().SetWorldPosition(row.WorldPosition());
}
