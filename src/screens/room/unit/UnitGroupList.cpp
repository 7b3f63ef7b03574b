/*
 * Finds the friend groups that a unit belongs to and shows them in a window. UnitGroup::Of turns
 * table rows into plain records of name, bonus text, members and owned count, so the drawing code
 * needs no table of its own. The window builds the records anew on each Refresh, which keeps its
 * titles in step with what the player owns.
 */
#include "screens/room/unit/UnitGroupList.h"

#include "core/player/UnitData.h"
#include "screens/room/RoomLook.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitGroupTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/LogManager.h"
#include "util/text/TableText.h"

namespace {

std::string UnitGroupValueString(const DataUnitGroup& group)
{
    // An unknown attribute is logged, and the bonus is still shown, only without a name. The value
    // is a fraction: 0.125 reads as 12.5%.
    const auto attribute = TableAttribute::Instance()[group.ValueType];
    if (!attribute) {
        LogManager::LogWarning("DataUnitGroupTable>>{0}not exist", group.ValueType);
    }
    return Kit::Gain(attribute ? Kit::Words(attribute->name) : "", Format("{0:0.##%}", group.ValueAdd));
}

std::string UnitGroupDesc(const UnitGroup& group)
{
    constexpr int kTogether = 450686, kBetween = 450687;
    std::string names;
    for (const RoomUnit& member : group.members) {
        // The separator goes before each name but the first, so a single member stands alone and
        // two have one between them.
        names += (names.empty() ? "" : Kit::Words(kBetween)) + member.Name();
    }
    return Kit::Words(kTogether, names);
}

void ShowGroupMember(View cell, const RoomUnit& member)
{
    const bool owned = static_cast<bool>(member.Current().Owned());
    cell.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(member.Row().itemId);
    RoomLook::ShowPicture(cell, member);
    RoomLook::ShowQuality(cell["SP_ItemBg"], member.Row().quality);
    if (!owned) {
        cell["SP_ItemBg"].Tint("lilac");
    }
    cell[member.isAnimal ? "SP_Icon" : "SP_Board"].Tint(owned ? Color() : Color { 0.2f, 0.13f, 0.27f });
}

}

std::vector<UnitGroup> UnitGroup::Of(const RoomUnit& unit)
{
    constexpr int kAnimalItem = 2;
    std::vector<UnitGroup> groups;
    for (const DataUnitGroup* row : TableUnitGroup::Instance().GetDataListByID(unit.typeId, unit.isAnimal)) {
        UnitGroup& group = groups.emplace_back();
        group.name = Kit::Words(row->GroupName);
        group.bonus = UnitGroupValueString(*row);
        for (const int itemId : Util::GetList_Int(row->NeedItemIDString)) {
            // An id without an item row still becomes a member, with id 0, but can't count as
            // owned. Of three ids with one unknown, progress stops at 2 of 3 and the group stays
            // incomplete.
            const auto item = TableItem::Instance()[itemId];
            const RoomUnit member { item ? item->itemId : 0, item && item->itemtype == kAnimalItem };
            group.members.push_back(member);
            group.progress += item && member.Current().Owned();
        }
    }
    return groups;
}

void UnitGroupList::Initialize()
{
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("SP_Close").Click([this] { Hide(); });
}

void UnitGroupList::Refresh()
{
    Kit::Fill(Ui("Groups"), UnitGroup::Of(Unit()), [](View row, const UnitGroup& group) {
        row["LB_TitleFinish"].Show(group.Complete()).Text(group.name);
        row["LB_TitleUnfinish"].Show(!group.Complete()).Text(group.name);
        row["SP_Finish"].Show(group.Complete());
        row["LB_Des"].Text(UnitGroupDesc(group));
        row["LB_Value"].Text(group.bonus).Tint(group.Complete() ? "teal" : "lilac-shade");
        Kit::Fill(row["Members"], group.members, ShowGroupMember);
    });
}
