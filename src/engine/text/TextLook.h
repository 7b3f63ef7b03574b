#pragma once

#include "engine/text/TextLayout.h"

#include <optional>

/// The sizes of letters, in design pixels. Layouts write their names in lower case.
namespace TextSize {

constexpr int Tiny = 20; // footnotes; nothing is smaller
constexpr int Small = 24; // amounts, captions
constexpr int Body = 28;
constexpr int Large = 32; // buttons, names, questions
constexpr int Heading = 40;
constexpr int Title = 50;
constexpr int Huge = 66;

std::optional<int> Named(std::string_view name);

}

/// The largest size up to the style's at which a text fits into a box.
int FittingSize(std::string_view text, const TextStyle& style, Vec2 box);
/// The colour as letters without an outline take it: darkened until it reads well on paper. White becomes plum.
Color Ink(Color color);
