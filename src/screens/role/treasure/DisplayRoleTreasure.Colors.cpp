/*
 * Turns a treasure's quality into the opaque colors for its list entry, its skill and other uses,
 * by looking up a packed RGB row and splitting it into channels.
 */
#include "screens/role/DisplayRoleTreasure.h"

namespace {

struct QualityColors {
    uint32_t list, other, skill; // 0xRRGGBB
};

const QualityColors& ColorsOfQuality(int quality)
{
    constexpr int kLowest = 2, kHighest = 9;
    static constexpr QualityColors kRose { 0xF8A8BC, 0xFF7796, 0x942439 }, kLemon { 0xFFFF80, 0xFFD745, 0x7E680E };
    static constexpr QualityColors kColors[] = { { 0x7AFFAC, 0x59EE8A, 0x216129 }, { 0x61B8FD, 0x6CC0FD, 0x186995 },
        { 0xBD90F4, 0xC184F8, 0x5A288C }, { 0xFFE879, 0xFFBF86, 0x7B4D18 }, kRose, kRose, kLemon, kLemon };
    // Qualities outside 2 to 9 take the nearest row: 0 gives index 0, and 12 is cut to 9 and gives
    // index 7, the last of the eight. The bounds must change together with the table.
    return kColors[std::clamp(quality, kLowest, kHighest) - kLowest];
}

Color OpaqueColor(uint32_t rgb)
{
    // Shifting before masking isolates one byte: 0xF8A8BC with shift 16 gives 0xF8, and 248 / 255
    // is about 0.97.
    const auto channel = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xFF) / 255; };
    return { channel(16), channel(8), channel(0), 1 };
}

}

Color DisplayRoleTreasure::GetColor_List(int quality) { return OpaqueColor(ColorsOfQuality(quality).list); }
Color DisplayRoleTreasure::GetColor_Other(int quality) { return OpaqueColor(ColorsOfQuality(quality).other); }
Color DisplayRoleTreasure::GetColor_Skill(int quality) { return OpaqueColor(ColorsOfQuality(quality).skill); }
