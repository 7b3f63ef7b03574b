/*
 * Answers questions about units' power and about what an item's quality changes.
 */
#include "util/UnitPower.h"

#include "app/EquipmentSettings.h"
#include "app/UnitSettings.h"
#include "core/Pending.h"
#include "tables/ItemTables.h"

float Util::GetObjPower(const NewUnitData&, bool, bool, const FormationData&) { return PENDING(); }
int Util::GetObjPower(int, int, bool, int, int, float) { return PENDING(); }

int Util::GetQualityLevelAdd(int quality)
{
    constexpr int kFirstQuality = 3;
    // Quality 3 is place 0. A lower one turns into a huge unsigned number, fails the test below
    // and gives 0, as one past the table does.
    const auto place = static_cast<size_t>(quality - kFirstQuality);
    return place < std::size(GameDefines::Quality_Level_Add_Arr) ? GameDefines::Quality_Level_Add_Arr[place] : 0;
}

int Util::GetQualityEquipID(int itemid, int quality)
{
    const auto item = TableItem::Instance().GetData(itemid);
    if (!item) {
        return 0;
    }
    // Variants lie 1000 ids apart, and `itemid` must be the one of quality 1: 7001 in quality 3 is
    // 7001 + 2 * 1000 = 9001.
    return item->itemtype == GameDefines::DataEquipType ? itemid + (std::clamp(quality, 1, 7) - 1) * 1000 : itemid;
}
