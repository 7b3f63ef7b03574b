/*
 * Finds a colour by splitting its name at the first dash: the part before it picks a row of the
 * table, the part after it one of that row's three values.
 */
#include "engine/layout/Palette.h"

namespace {

struct Tone {
    std::string_view name;
    uint32_t shade;
    uint32_t base;
    uint32_t light;
};
constexpr Tone kTones[] = {
    { .name = "plum", .shade = 0x3B2245, .base = 0x3B2245, .light = 0x5A3D66 },
    { .name = "paper", .shade = 0xE9C48C, .base = 0xFFF5DC, .light = 0xFFFFFF },
    { .name = "honey", .shade = 0xEE8B22, .base = 0xFFC536, .light = 0xFFE99A },
    { .name = "coral", .shade = 0xC93A52, .base = 0xFF6F61, .light = 0xFFB0A3 },
    { .name = "teal", .shade = 0x2C9C92, .base = 0x45CDB8, .light = 0xB6F7E6 },
    { .name = "wood", .shade = 0xB9683A, .base = 0xE3974F, .light = 0xF7BE78 },
    { .name = "rope", .shade = 0xC98A45, .base = 0xF6CE85, .light = 0xFFEBC2 },
    { .name = "leaf", .shade = 0x3FA573, .base = 0x66CF8A, .light = 0xB4F0B0 },
    { .name = "sky", .shade = 0x2E9BE6, .base = 0x63CBF7, .light = 0xBFF0FF },
    { .name = "stone", .shade = 0x7C7396, .base = 0xA9A2C4, .light = 0xE2DEF2 },
    { .name = "lilac", .shade = 0x9D90AC, .base = 0xC9BFD2, .light = 0xE4DDEA },
};

}

std::optional<uint32_t> PaletteColor(std::string_view name)
{
    // White has no row, so "white-shade" finds nothing.
    if (name == "white") {
        return 0xFFFFFF;
    }
    // "honey-light" splits at 5 into "honey" and "light" and gives 0xFFE99A. Without a dash, npos
    // makes the substr in the loop take the whole name.
    const size_t dash = name.find('-');
    const std::string_view part = dash == std::string_view::npos ? "" : name.substr(dash + 1);
    for (const Tone& tone : kTones) {
        if (tone.name != name.substr(0, dash)) {
            continue;
        }
        if (part.empty()) {
            return tone.base;
        }
        // Another suffix, as in "honey-dark", lets the loop run out, since no second row has that
        // name.
        if (part == "shade" || part == "light") {
            return part == "shade" ? tone.shade : tone.light;
        }
    }
    return std::nullopt;
}
