#pragma once

#include "engine/render/DrawList.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum class TextAlign { Left, Center, Right };
enum class TextOverflow {
    Shrink, // smaller letters until it fits
    Clamp, // what doesn't fit is cut off
    ResizeFreely, // the widget takes the text's size
    ResizeHeight // wraps at the width, the height follows
};

struct TextStyle {
    int size = 24; // design pixels
    Color color { 1, 1, 1, 1 };
    bool outlined = true; // the sheet's plum outline for this size; off on paper
    Color outline = Color::Hex(0x3B2245);
    int spacingX = 0;
    int spacingY = 0;
    TextAlign align = TextAlign::Center;
    bool tags = true; // [FF0000]colour[-], [b] [i] [u] [s], [url=…]link[/url]

    bool operator==(const TextStyle&) const = default;
};

/// A stretch of text that can be clicked.
struct TextLink {
    std::string target;
    std::vector<Rect> areas;
};

/// A text set in type: triangles round its own origin (the middle of its box, y up, design pixels).
struct TextBlock {
    DrawList triangles;
    Vec2 size; // of the printed text
    int lines = 0;
    bool cut = false; // something didn't fit
    std::vector<TextLink> links;
    std::vector<float> caretX; // one a UTF-16 unit and one behind the last, of a single line
    std::vector<uint32_t> quadUnits; // for each four vertices the UTF-16 unit of the text that they belong to
};

/// Sets text. Letters come from textures shared by all labels, with the sheet's font and fallbacks for Korean, Japanese
/// and Arabic.
TextBlock LayText(std::string_view text, const TextStyle& style, Vec2 box, TextOverflow overflow, int maxLines = 0);
/// Size without making triangles.
Vec2 MeasureText(std::string_view text, const TextStyle& style, float wrapWidth = 0);
/// Grows whenever letters moved on their textures: blocks made before must be made again.
uint32_t LetterVersion();
