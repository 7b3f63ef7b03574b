/*
 * Turns text with tags into a flat list of letters, where each letter carries the colour, styles
 * and link in force at its place. A single pass offers every closed pair of brackets to the marks,
 * which either take it and change their state or refuse it, so that its bracket becomes an
 * ordinary letter. Units are counted for tags as well as letters, so a letter's unit still points
 * into the text as it was given.
 */
#include "engine/text/Markup.h"

namespace {

int HexDigit(char32_t c)
{
    if (c >= '0' && c <= '9') {
        return static_cast<int>(c - '0');
    }
    // Setting this bit maps A to F onto a to f, so one range check serves both cases.
    const char32_t lower = c | 0x20;
    return lower >= 'a' && lower <= 'f' ? static_cast<int>(lower - 'a') + 10 : -1;
}

/// RRGGBB or RRGGBBAA
std::optional<Color> ReadColor(std::u32string_view digits)
{
    if (digits.size() != 6 && digits.size() != 8) {
        return std::nullopt;
    }
    uint32_t value = 0;
    for (const char32_t c : digits) {
        const int digit = HexDigit(c);
        if (digit < 0) {
            return std::nullopt;
        }
        value = value << 4 | static_cast<uint32_t>(digit);
    }
    // With eight digits the lowest byte is the alpha: FF000080 gives the colour FF0000 and 128 /
    // 255, about 0.5.
    return digits.size() == 6 ? Color::Hex(value) : Color::Hex(value >> 8, static_cast<float>(value & 255) / 255);
}

/// The tags open at the place that is being read.
class Marks {
public:
    explicit Marks(MarkedText& text)
        : _text(text)
    {
    }

    /// False when `tag`, without its brackets, is none.
    bool Take(std::u32string_view tag)
    {
        if (tag == U"-") {
            // A [-] without an open colour still counts as a tag and vanishes from the text.
            if (!_colors.empty()) {
                _colors.pop_back();
            }
            return true;
        }
        if (const auto color = ReadColor(tag)) {
            _colors.push_back(*color);
            return true;
        }
        if (tag.starts_with(U"url=")) {
            // Links don't nest: a second [url=…] replaces the first, and [/url] then leaves no
            // link at all.
            _now.link = static_cast<int>(_text.links.size());
            _text.links.push_back(Text::FromCodePoints(tag.substr(4)));
            return true;
        }
        const bool closes = tag.starts_with(U'/');
        const std::u32string_view name = tag.substr(closes ? 1 : 0);
        if (closes && name == U"url") {
            _now.link = -1;
            return true;
        }
        bool* mark = name == U"b" ? &_now.bold
            : name == U"i"        ? &_now.italic
            : name == U"u"        ? &_now.underlined
            : name == U"s"        ? &_now.struck
                                  : nullptr;
        if (mark) {
            *mark = !closes;
        }
        return mark;
    }

    MarkedLetter Letter(char32_t letter, uint32_t unit) const
    {
        MarkedLetter marked = _now;
        marked.letter = letter;
        marked.unit = unit;
        if (!_colors.empty()) {
            marked.color = _colors.back();
        }
        return marked;
    }

private:
    MarkedText& _text;
    MarkedLetter _now;
    std::vector<Color> _colors;
};

uint32_t Units(std::u32string_view points)
{
    uint32_t units = 0;
    for (const char32_t point : points) {
        units += point > 0xFFFF ? 2 : 1;
    }
    return units;
}

}

MarkedText ReadMarkup(std::string_view text, bool tags)
{
    // Cutting the bytes first bounds the conversion, and 80,000 bytes hold at least 20,000
    // letters. Tags count towards that limit too.
    constexpr size_t kMostLetters = 20'000, kLongestLetter = 4; // bytes
    const std::u32string points = Text::ToCodePoints(text.substr(0, kMostLetters * kLongestLetter));
    const std::u32string_view all = std::u32string_view(points).substr(0, kMostLetters);
    MarkedText marked;
    marked.letters.reserve(all.size());
    Marks marks(marked);
    for (size_t i = 0; i < all.size();) {
        if (tags && all[i] == U'[') {
            // Stopping at either bracket keeps a stray one as text: in "[[b]" the first is a
            // letter and the second opens the tag.
            const size_t end = all.find_first_of(U"[]", i + 1);
            if (end != all.npos && all[end] == U']' && marks.Take(all.substr(i + 1, end - i - 1))) {
                marked.units += Units(all.substr(i, end + 1 - i));
                i = end + 1;
                continue;
            }
        }
        marked.letters.push_back(marks.Letter(all[i], marked.units));
        marked.units += Units(all.substr(i, 1));
        i++;
    }
    return marked;
}
