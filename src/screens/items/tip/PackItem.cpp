/*
 * Fills the cell of an owned good, or shows it as an empty place. Refresh does the main work and
 * hides the check box, so a list that lets goods be ticked must call SetShowCheckBox after it.
 */
#include "screens/items/tip/PackItem.h"

#include "features/items/GoodRules.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Items.h"

void PackItem::Refresh(View cell, const Ptr<GoodData>& good)
{
    const auto item = good ? good->ItemData() : nullptr;
    const View full = cell["FR_Good"].Show(item != nullptr);
    cell["SP_Empty"].Show(!item);
    // A null good has no item either, so this one test guards every use of `good` below.
    if (!item) {
        return;
    }
    const auto piece = good->Equipment();
    const auto gem = item->itemtype == GameDefines::GemItemType ? good->GemPropertyData() : nullptr;
    // Equipment takes icon and quality from its own row instead of the item's.
    Kit::ShowIcon(full, piece ? piece->icon : item->icon, piece ? piece->quality : item->itemColor);
    if (gem) {
        full["LB_Grade"].Text(Kit::Level(gem->grade));
    }
    // Equipment shows no number, nor does a single item; 5 of an item read "x5".
    full["LB_Num"].Text(!piece && good->count > 1 ? "x" + ToText(good->count) : "");
    full["LB_Level"].Text(good->strongLevel > 0 ? Kit::Words("强化 {0}", good->strongLevel) : "");
    full["LB_EX"].Text(good->breakLevel > 0 ? Format("+{0}", good->breakLevel) : "");
    full["In_Equipment"].Show(good->unitTypeId > 0);
    full["RedPoint"].Show(GoodRules::InvitesUse(*good));
    full["CheckBoxRoot"].Hide();
}

void PackItem::SetShowCheckBox(View cell, bool shown) { cell["CheckBoxRoot"].Show(shown); }

void PackItem::SetChooseCheckBox(View cell, bool chosen) { cell["CheckBox"].Show(chosen); }

Ptr<GoodData> PackItem::Sample(int itemId, int count, int breakLevel)
{
    auto good = MakePtr<GoodData>();
    good->itemId = itemId;
    good->count = count;
    good->breakLevel = breakLevel;
    return good;
}
