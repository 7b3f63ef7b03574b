#include "features/items/FirstEquipment.h"

#include "core/player/PlayerTutorial.h"
#include "features/NewbeeFlagBit.h"
#include "ui/kit/Boxes.h"
#include "util/Jumps.h"
#include "util/goods/Items.h"
#include "util/room/Bag.h"

namespace {

bool HasGearBox()
{
    constexpr int kGearBox = 615501;
    return Util::GetGoodCountByItemId(kGearBox) > 0;
}

}

std::string WhyNoEquipment()
{
    constexpr int kNoEquipmentYet = 3200003;
    if (PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::GetedEquip)) {
        return {};
    }
    return Kit::Words(kNoEquipmentYet);
}

bool LeadToFirstEquipment()
{
    const std::string why = WhyNoEquipment();
    if (why.empty()) {
        return false;
    }
    Kit::Say(why);
    if (HasGearBox()) {
        Util::SkilCommonFunction("PackView", static_cast<int>(PackType::Consumption), -1);
    } else {
        Util::SkilCommonFunction("UIID_StageNew", -1, -1);
    }
    return true;
}
