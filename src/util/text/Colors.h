#pragma once

#include "base/Geometry.h"

/// Colours that the code gives to texts and widgets.
namespace Util {

// as label tags
inline constexpr const char *Color10First = "[FF0000]", *Color10Second = "[FFF600]", *Color10Third = "[0096FF]",
                            *Color10Others = "[000000]";
inline constexpr const char *ColorLabelRed = "[FF0000]", *ColorLabelOrange = "[FF7900]", *ColorLabelWhite = "[FFFFFF]",
                            *ColorLabelGray = "[ADADAD]";
// without brackets
inline constexpr const char *ColorWhite = "FFFFFF", *ColorGreen = "01D338", *ColorBlue = "297AFF",
                            *ColorPurple = "A329FF", *ColorOrange = "FF7900";

inline constexpr Color Color32Green = Color::Hex(0x12B88A), Color32Blue = Color::Hex(0x0EA9D2),
                       Color32Orange = Color::Hex(0xFFAC2F), Color32DeepOrange = Color::Hex(0xFF0000),
                       Color32Purple = Color::Hex(0xA94CFB);
inline constexpr Color BananaAttackColor { 0.8f, 0.4f, 0.8f }, ColorLight { 0, 1, 1 }, ColorTwinkle { 0, 0.44f, 1 },
    ColorBlack { 0.1f, 0.1f, 0.1f };
// widgets with one of these tints are drawn grey
inline constexpr Color ColorGray { 0, 0, 0 }, ColorGray32 { 0, 1, 1 };

}
