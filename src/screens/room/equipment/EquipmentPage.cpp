#include "screens/room/equipment/EquipmentPage.h"

#include "core/Pending.h"

bool EquipmentPage::CheckEquipWearRedPoint(int, const GoodList&) { return PENDING(); }

bool EquipmentPage::CheckEquipStrongRedPoint(const Ptr<GoodData>&) { return PENDING(); }
