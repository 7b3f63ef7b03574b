/*
 * Converts text between UTF-8, UTF-16, code points, hex, Base64 and URL escapes, and offers
 * splitting, joining and trimming. UTF-8 is read through Decode, which ForEachPoint repeats over
 * the whole text, and written through Append. Broken input therefore turns into U+FFFD instead of
 * stopping a conversion. The functions share no mutable state, so they can be called in any order.
 */
#include "base/Text.h"

#include <algorithm>
#include <limits>

namespace {

constexpr char32_t kReplacement = 0xFFFD;

struct Decoded {
    char32_t point = kReplacement;
    size_t bytes = 1;
    bool valid = false;
};

/// The first code point of `bytes`, which isn't empty. A broken sequence counts as far as it could have gone on.
Decoded Decode(std::string_view bytes)
{
    const auto at = [&](size_t i) { return static_cast<uint8_t>(bytes[i]); };
    const uint8_t lead = at(0);
    if (lead < 0x80) {
        return { lead, 1, true };
    }
    // 0x80 to 0xBF only continue a sequence, 0xC0 and 0xC1 could only start overlong forms, and
    // above 0xF4 lies beyond Unicode. One byte is consumed.
    if (lead < 0xC2 || lead > 0xF4) {
        return {};
    }
    const size_t length = lead < 0xE0 ? 2 : lead < 0xF0 ? 3 : 4;
    // Keeps the payload bits of the lead byte: a length of 3 gives the mask 0x0F, a length of 2
    // gives 0x1F.
    char32_t point = lead & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) {
        // the second byte's bounds keep out overlong forms, surrogates and what lies beyond U+10FFFF
        const uint8_t low = i > 1 ? 0x80 : lead == 0xE0 ? 0xA0 : lead == 0xF0 ? 0x90 : 0x80;
        const uint8_t high = i > 1 ? 0xBF : lead == 0xED ? 0x9F : lead == 0xF4 ? 0x8F : 0xBF;
        if (i >= bytes.size() || at(i) < low || at(i) > high) {
            // Consumes the good bytes but not the offending one, which may start a valid
            // character. E2 82 41 gives one replacement for two bytes, then "A".
            return { kReplacement, i, false };
        }
        point = point << 6 | (at(i) & 0x3F);
    }
    return { point, length, true };
}

template <class F> void ForEachPoint(std::string_view utf8, F visit)
{
    while (!utf8.empty()) {
        const Decoded next = Decode(utf8);
        visit(next);
        // Decode consumes at least one byte even on broken input, so the loop ends.
        utf8.remove_prefix(next.bytes);
    }
}

size_t Utf16Units(char32_t point) { return point > 0xFFFF ? 2 : 1; }

bool IsHighSurrogate(char16_t unit) { return (unit & 0xFC00) == 0xD800; }
bool IsLowSurrogate(char16_t unit) { return (unit & 0xFC00) == 0xDC00; }

/// The length of the blank that `text` starts (or ends) with; 0 when there is none.
size_t BlankLength(std::string_view text, bool atEnd)
{
    // The last two are longer than one byte in UTF-8, which is why the length is returned and not
    // just a yes or no.
    for (const std::string_view blank : { " ", "\t", "\n", "\v", "\f", "\r", "\u00A0", "\u3000" }) {
        if (atEnd ? text.ends_with(blank) : text.starts_with(blank)) {
            return blank.size();
        }
    }
    return 0;
}

bool IsLetterOrDigit(char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }

int HexDigit(char c)
{
    return c >= '0' && c <= '9' ? c - '0'
        : c >= 'a' && c <= 'f'  ? c - 'a' + 10
        : c >= 'A' && c <= 'F'  ? c - 'A' + 10
                                : -1;
}

constexpr std::string_view kHex = "0123456789abcdef";
constexpr std::string_view kBase64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}

namespace Text {

std::vector<std::string> Split(std::string_view text, std::string_view separator, bool skipEmpty)
{
    std::vector<std::string> pieces;
    const auto add = [&](std::string_view piece) {
        if (!skipEmpty || !piece.empty()) {
            pieces.emplace_back(piece);
        }
    };
    // An empty separator would be found at position 0 forever, so the text then stays one piece.
    size_t end = separator.empty() ? std::string_view::npos : text.find(separator);
    while (end != std::string_view::npos) {
        add(text.substr(0, end));
        text.remove_prefix(end + separator.size());
        end = text.find(separator);
    }
    // The rest after the last separator is a piece too: "a," gives "a" and an empty one unless
    // `skipEmpty` is set.
    add(text);
    return pieces;
}

// The pieces point into `text`, so its characters must outlive them. Empty pieces are kept, and an
// empty text gives one empty piece.
std::vector<std::string_view> SplitViews(std::string_view text, char separator)
{
    std::vector<std::string_view> pieces;
    for (size_t end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    pieces.push_back(text);
    return pieces;
}

std::string Join(std::span<const std::string> pieces, std::string_view separator)
{
    std::string joined;
    for (const std::string& piece : pieces) {
        // Compares addresses, not contents, to tell the first piece; an equal string later still
        // gets its separator.
        if (&piece != pieces.data()) {
            joined += separator;
        }
        joined += piece;
    }
    return joined;
}

std::string Replace(std::string_view text, std::string_view from, std::string_view to)
{
    // Matches are taken from the left without overlap, and the inserted text isn't searched again:
    // "aaa" with "aa" to "b" gives "ba".
    return from.empty() ? std::string(text) : Join(Split(text, from), to);
}

std::string Trim(std::string_view text)
{
    while (const size_t blank = BlankLength(text, false)) {
        text.remove_prefix(blank);
    }
    while (const size_t blank = BlankLength(text, true)) {
        text.remove_suffix(blank);
    }
    return std::string(text);
}

std::string ToLower(std::string_view text)
{
    std::string lower(text);
    // Changes ASCII letters alone. Bytes of longer UTF-8 sequences pass through, so the text stays
    // valid and keeps its length.
    std::ranges::transform(lower, lower.begin(), [](char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; });
    return lower;
}

std::string ToUpper(std::string_view text)
{
    std::string upper(text);
    std::ranges::transform(upper, upper.begin(), [](char c) { return c >= 'a' && c <= 'z' ? char(c - 32) : c; });
    return upper;
}

bool StartsWith(std::string_view text, std::string_view start) { return text.starts_with(start); }
bool EndsWith(std::string_view text, std::string_view end) { return text.ends_with(end); }
bool Contains(std::string_view text, std::string_view part) { return text.find(part) != std::string_view::npos; }

std::u32string ToCodePoints(std::string_view utf8)
{
    std::u32string points;
    ForEachPoint(utf8, [&](const Decoded& next) { points += next.point; });
    return points;
}

std::u16string ToUtf16(std::string_view utf8)
{
    std::u16string units;
    ForEachPoint(utf8, [&](const Decoded& next) {
        if (Utf16Units(next.point) == 1) {
            units += static_cast<char16_t>(next.point);
        } else {
            // 0xD7C0 is 0xD800 less 0x10000 >> 10, which takes off the offset in one step. U+1F600
            // gives D83D, then DE00 from its low ten bits.
            units += static_cast<char16_t>(0xD7C0 + (next.point >> 10));
            units += static_cast<char16_t>(0xDC00 + (next.point & 0x3FF));
        }
    });
    return units;
}

std::string FromUtf16(std::u16string_view units)
{
    std::string utf8;
    for (size_t i = 0; i < units.size(); ++i) {
        char32_t point = units[i];
        if (IsHighSurrogate(units[i]) && i + 1 < units.size() && IsLowSurrogate(units[i + 1])) {
            // The increment steps over the low surrogate, so it isn't read again as a lone unit.
            // D83D DE00 becomes U+1F600.
            point = 0x10000 + ((point & 0x3FF) << 10) + (units[++i] & 0x3FF);
        }
        // A surrogate without its partner arrives here as it is, and Append turns it into U+FFFD.
        Append(utf8, point);
    }
    return utf8;
}

std::string FromCodePoints(std::u32string_view points)
{
    std::string utf8;
    for (const char32_t point : points) {
        Append(utf8, point);
    }
    return utf8;
}

void Append(std::string& utf8, char32_t point)
{
    if (point > 0x10FFFF || (point >= 0xD800 && point <= 0xDFFF)) {
        point = kReplacement;
    }
    // Writes a continuation byte with the six bits from `shift` upward. U+00E9 becomes C3 from its
    // upper bits, then A9 from tail(0).
    const auto tail = [&](int shift) { utf8 += static_cast<char>(0x80 | (point >> shift & 0x3F)); };
    if (point < 0x80) {
        utf8 += static_cast<char>(point);
    } else if (point < 0x800) {
        utf8 += static_cast<char>(0xC0 | point >> 6);
        tail(0);
    } else if (point < 0x10000) {
        utf8 += static_cast<char>(0xE0 | point >> 12);
        tail(6);
        tail(0);
    } else {
        utf8 += static_cast<char>(0xF0 | point >> 18);
        tail(12);
        tail(6);
        tail(0);
    }
}

bool IsValidUtf8(std::string_view bytes)
{
    if (std::all_of(bytes.begin(), bytes.end(), [](char byte) { return (byte & 0x80) == 0; })) {
        return true; // most texts, and much quicker told
    }
    bool valid = true;
    ForEachPoint(bytes, [&](const Decoded& next) { valid = valid && next.valid; });
    return valid;
}

size_t Utf16Length(std::string_view utf8)
{
    size_t units = 0;
    ForEachPoint(utf8, [&](const Decoded& next) { units += Utf16Units(next.point); });
    return units;
}

std::string Utf16Substring(std::string_view utf8, size_t start, size_t length)
{
    // Keeps start + length from wrapping round when the caller passes a huge length to mean "to
    // the end".
    const size_t end = length > std::numeric_limits<size_t>::max() - start ? length : start + length;
    std::string cut;
    size_t unit = 0;
    ForEachPoint(utf8, [&](const Decoded& next) {
        const size_t after = unit + Utf16Units(next.point);
        // A code point must fit entirely, so a surrogate pair cut by either bound is left out.
        // With "a", U+1F600 and "b", start 0 and length 2 give just "a".
        if (unit >= start && after <= end) {
            Append(cut, next.point);
        }
        unit = after;
    });
    return cut;
}

std::string ToHex(std::span<const uint8_t> bytes)
{
    std::string hex;
    hex.reserve(bytes.size() * 2);
    for (const uint8_t byte : bytes) {
        hex += kHex[byte >> 4];
        hex += kHex[byte & 15];
    }
    return hex;
}

std::string ToBase64(std::span<const uint8_t> bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t bits = 0;
        for (size_t j = 0; j < 3; ++j) {
            // Missing bytes count as zero, so a short last group still fills 24 bits.
            bits = bits << 8 | (j < count ? bytes[i + j] : 0);
        }
        for (size_t j = 0; j < 4; ++j) {
            // `count` bytes need count + 1 digits and the rest is padding: the single byte 0x4D
            // gives "TQ==".
            text += j <= count ? kBase64[bits >> (18 - 6 * j) & 63] : '=';
        }
    }
    return text;
}

std::vector<uint8_t> FromBase64(std::string_view text)
{
    std::vector<uint8_t> bytes;
    bytes.reserve(text.size() / 4 * 3);
    uint32_t bits = 0;
    size_t digits = 0;
    size_t padding = 0;
    for (const char c : text) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') {
            continue;
        }
        if (c == '=') {
            ++padding;
            continue;
        }
        const size_t digit = kBase64.find(c);
        if (digit == std::string_view::npos || padding > 0) {
            // Any foreign character, or a digit after padding, rejects the whole text. The empty
            // result looks the same as that of an empty text.
            return {};
        }
        bits = bits << 6 | static_cast<uint32_t>(digit);
        // of each four digits, the last three complete a byte
        const size_t spare = 6 - 2 * (digits++ % 4);
        // `spare` runs 6, 4, 2, 0 over a group, and the first digit alone holds too few bits for a
        // byte. For "TQ==" the second digit leaves 4 spare bits, and 0x4D0 >> 4 gives 0x4D.
        if (spare < 6) {
            bytes.push_back(static_cast<uint8_t>(bits >> spare));
        }
    }
    // Padding is required, not optional: "TQ" has two digits and no "=", so it gives nothing.
    if (padding > 2 || (digits + padding) % 4 != 0) {
        return {};
    }
    return bytes;
}

std::string EscapeUrl(std::string_view text)
{
    std::string escaped;
    for (const char c : text) {
        if (IsLetterOrDigit(c) || Contains("-_.!*()", { &c, 1 })) {
            escaped += c;
        } else if (c == ' ') {
            escaped += '+';
        } else {
            // Works byte by byte, so U+00E9 is written as "%c3%a9", with lowercase digits.
            escaped += '%';
            escaped += kHex[static_cast<uint8_t>(c) >> 4];
            escaped += kHex[static_cast<uint8_t>(c) & 15];
        }
    }
    return escaped;
}

std::string UnescapeUrl(std::string_view text)
{
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // Both digits must be there and be hex; otherwise the "%" stays as it is, so "100%" comes
        // back unchanged.
        const int high = text[i] == '%' && i + 2 < text.size() ? HexDigit(text[i + 1]) : -1;
        const int low = high >= 0 ? HexDigit(text[i + 2]) : -1;
        if (low >= 0) {
            // The decoded byte isn't looked at again, so "%2B" gives a real plus while a bare "+"
            // gives a space.
            plain += static_cast<char>(high << 4 | low);
            i += 2;
        } else {
            plain += text[i] == '+' ? ' ' : text[i];
        }
    }
    return plain;
}

}
