#include "util/OwnCity.h"

#include "core/player/PlayerProfile.h"
#include "settings/GameConfige.h"

std::string Util::OwnCity()
{
    const std::vector<std::string> place = Text::Split(PlayerProfile::Instance().Province, ",");
    return GameConfige::PROVINCE_ENABLE && place.size() > 1 ? place[1] : "";
}
