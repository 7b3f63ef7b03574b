#pragma once

#include "base/Geometry.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// One letter of a text, with what its tags say about it.
struct MarkedLetter {
    char32_t letter = 0; // or a word, see Fonts
    uint32_t unit = 0; // where it begins in the text, in UTF-16 units
    std::optional<Color> color;
    bool bold = false;
    bool italic = false;
    bool underlined = false;
    bool struck = false;
    int link = -1;
};

struct MarkedText {
    std::vector<MarkedLetter> letters;
    std::vector<std::string> links;
    uint32_t units = 0; // length of the text, in UTF-16 units
};

/// Reads [FF0000]…[-], [b] [i] [u] [s] with [/b] …, and [url=…]…[/url]. What isn't a whole tag is text.
/// An endless text ends after 20,000 letters: no display holds more.
MarkedText ReadMarkup(std::string_view text, bool tags);
