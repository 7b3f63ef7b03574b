#include "engine/text/TextLook.h"

std::optional<int> TextSize::Named(std::string_view name)
{
    constexpr std::pair<std::string_view, int> kNamed[] = { { "tiny", Tiny }, { "small", Small }, { "body", Body },
        { "large", Large }, { "heading", Heading }, { "title", Title }, { "huge", Huge } };
    const auto found = std::ranges::find(kNamed, name, &std::pair<std::string_view, int>::first);
    return found == std::end(kNamed) ? std::nullopt : std::optional(found->second);
}

Color Ink(Color color)
{
    constexpr float kLightest = 0.15f; // a contrast of 4 to 1 on a panel, more on a window
    constexpr float kNearlyWhite = 0.8f, kNearlyBlack = 0.1f;
    constexpr float kWarmer = 0.3f; // dark yellow would look olive
    if (std::min({ color.r, color.g, color.b }) > kNearlyWhite
        || std::max({ color.r, color.g, color.b }) < kNearlyBlack) {
        return Color::Hex(0x3B2245, color.a);
    }
    if (color.r >= color.g && color.g > color.b) {
        color.g -= (color.g - color.b) * kWarmer;
    }
    // Squares are near enough to the display's gamma.
    const float light = 0.21f * color.r * color.r + 0.72f * color.g * color.g + 0.07f * color.b * color.b;
    const float keep = light > kLightest ? std::sqrt(kLightest / light) : 1;
    return { color.r * keep, color.g * keep, color.b * keep, color.a };
}
