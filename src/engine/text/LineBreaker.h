#pragma once

#include "engine/text/Markup.h"

/// From one letter to before another.
struct TextLine {
    size_t first = 0;
    size_t end = 0;
    float width = 0; // without the spaces at a broken end
};

struct BrokenLines {
    std::vector<TextLine> lines; // at least one
    bool brokeWord = false; // one was wider than a line
};

/// Breaks Chinese and its kin between any letters, other scripts at spaces. Closing marks never begin a line, opening
/// ones never end it. `advances` belong to the letters; `width` 0 or less: lines end only where the text says so.
BrokenLines BreakLines(const std::vector<MarkedLetter>& letters, const std::vector<float>& advances, float width);
