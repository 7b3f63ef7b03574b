/*
 * Takes the second comma-separated part of Province, so "A,B" gives "B".
 */
#include "util/OwnCity.h"

#include "core/player/PlayerProfile.h"

std::string Util::OwnCity()
{
    const std::vector<std::string> place = Text::Split(PlayerProfile::Instance().Province, ",");
    return place.size() > 1 ? place[1] : "";
}
