#include "features/items/FirstEquipment.h"

#include "core/player/PlayerTutorial.h"
#include "features/NewbeeFlagBit.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

std::string WhyNoEquipment()
{
    constexpr int kNoEquipmentYet = 3200003, kGearBox = 615501;
    if (PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::GetedEquip)) {
        return {};
    }
    return Util::GetGoodCountByItemId(kGearBox) > 0 ? Util::FixedText("打开背包里的装备箱，第一件装备就在里面")
                                                    : Kit::Words(kNoEquipmentYet);
}
