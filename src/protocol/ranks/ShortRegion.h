#pragma once

#include "core/player/PlayerProfile.h"

/// "country,province": the province of a compatriot, the country of anybody else.
inline std::string ShortRegion(const std::string& region)
{
    const std::vector<std::string> parts = Text::Split(region, ",");
    return parts.size() != 2 ? region : parts[parts[0] == PlayerProfile::Instance().GetMyCountry()];
}
