/*
 * Turns one tutorial flag into a reason to show: no text once it is done, fixed words until then.
 */
#include "features/items/FirstEquipment.h"

#include "core/player/PlayerTutorial.h"
#include "features/NewbeeFlagBit.h"
#include "ui/kit/Boxes.h"

std::string WhyNoEquipment()
{
    constexpr int kNoEquipmentYet = 3200003;
    if (PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::GetedEquip)) {
        return {};
    }
    return Kit::Words(kNoEquipmentYet);
}
