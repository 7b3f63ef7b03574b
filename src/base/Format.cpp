/*
 * Fills the holes of a format string with values. FormatList hands the text to Fill, which copies
 * plain parts and gives each hole to FillHole, and that asks the argument to write itself by the
 * pattern after the colon. Numbers become a Decimal, a string of digits with a point position, and
 * a Layout read from the pattern says how to round, group and pad it. A pattern that doesn't fit
 * travels back as nullopt or false, and FormatList then logs a warning and returns the format as
 * it was.
 */
#include "base/Format.h"

#include "base/DateTime.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace {

/// How a number is laid out.
struct Layout {
    int integers = 1; // at least so many digits before the point
    int decimals = 0; // at least so many behind it
    // Digits beyond this are rounded away; those between decimals and this appear only when they
    // aren't trailing zeros.
    int maxDecimals = 0;
    bool grouped = false;
    // Only moves the point by two places; the sign itself is part of the text before or behind.
    bool percent = false;
    std::string before = {};
    std::string behind = {};
};

/// A number by its decimal digits: 0.DIGITS times ten to the power of `point`.
class Decimal {
public:
    // 1200 becomes the digits "1200" with point 4. The point is taken from the length of _digits,
    // so _digits must stay declared before _point.
    Decimal(bool negative, uint64_t magnitude)
        : _negative(negative)
        , _digits(magnitude == 0 ? "" : std::to_string(magnitude))
        , _point(static_cast<int>(_digits.size()))
    {
    }
    /// The shortest digits that read back as `value`, which is finite.
    template <class Real>
    explicit Decimal(Real value)
        : _negative(value < 0)
    {
        // Zero has no digits. As -0.0 < 0 is false, negative zero is written without a sign.
        if (value == 0) {
            return;
        }
        char text[32];
        char* const end = std::to_chars(text, std::end(text), std::abs(value), std::chars_format::scientific).ptr;
        char* const exponent = std::find(text, end, 'e');
        std::copy_if(text, exponent, std::back_inserter(_digits), [](char c) { return c != '.'; });
        // Scientific form has one digit before its point, while here all digits stand behind it,
        // hence the 1: 123.5 is 1.235e+02, so the digits are "1235" and the point is 3.
        _point = NumberOr({ exponent + 1, end }) + 1;
    }

    // Writes all digits without rounding, and changes to an exponent of at least two digits
    // outside the range: 0.00001234 has point -4 and stays plain, 0.000001234 has point -5 and
    // becomes "1.234E-06".
    std::string Plain() const
    {
        constexpr int kSmallest = -4;
        constexpr int kLargest = 15;
        const int count = static_cast<int>(_digits.size());
        if (count == 0 || (_point >= kSmallest && _point <= kLargest)) {
            return Write({ .maxDecimals = std::max(0, count - _point) });
        }
        const int exponent = _point - 1;
        std::string text = (_negative ? "-" : "") + _digits.substr(0, 1);
        if (count > 1) {
            text += "." + _digits.substr(1);
        }
        return text + (exponent < 0 ? "E-" : "E+") + (std::abs(exponent) < 10 ? "0" : "")
            + std::to_string(std::abs(exponent));
    }

    std::string Write(const Layout& layout) const
    {
        Decimal number = *this;
        // The shift precedes rounding, so that decimals count in percent: 0.1256 without decimals
        // gives 13, not 0.
        number._point += layout.percent ? 2 : 0;
        number.Round(layout.maxDecimals);
        // The sign is decided after rounding: -0.001 with two decimals has no digits left and
        // gives "0.00". It stands before the literal text.
        return (number._negative && !number._digits.empty() ? "-" : "") + layout.before + number.Integers(layout)
            + number.Decimals(layout) + layout.behind;
    }

private:
    // Rounds half away from zero on the decimal digits. 9.996 to two decimals keeps "999" and
    // rounds up; all nines drop out, so the digits become "1" and the point moves from 1 to 2,
    // which is 10.
    void Round(int decimals)
    {
        const int keep = _point + decimals;
        if (keep >= static_cast<int>(_digits.size())) {
            return;
        }
        // A negative keep means that the first digit lies more than one place below the last one
        // kept, so the number rounds to zero.
        const bool up = keep >= 0 && _digits[keep] >= '5';
        _digits.resize(std::max(0, keep));
        // Rounding up turns trailing nines into zeros, which aren't stored; the carry goes to the
        // digit before them, which is below 9 and can be incremented as a character.
        while (!_digits.empty() && _digits.back() == (up ? '9' : '0')) {
            _digits.pop_back();
        }
        if (up && _digits.empty()) {
            _digits = "1";
            ++_point;
        } else if (up) {
            ++_digits.back();
        }
    }

    // Places on either side of the stored digits read as zero, which supplies leading and trailing
    // zeros.
    char Digit(int place) const
    {
        return place >= 0 && place < static_cast<int>(_digits.size()) ? _digits[place] : '0';
    }

    std::string Integers(const Layout& layout) const
    {
        // Below one there are no digits before the point, so the layout alone decides: 0.5 is
        // "0.5" with "0.0" and ".5" with "#.0".
        const int count = std::max(_digits.empty() ? 0 : _point, layout.integers);
        std::string text;
        for (int left = count; left > 0; --left) {
            text += Digit(_point - left);
            // A comma follows when the digits still to come are a multiple of three: 1234567 gets
            // one after the 1 and one after the 4.
            if (layout.grouped && left > 1 && left % 3 == 1) {
                text += ',';
            }
        }
        return text;
    }

    std::string Decimals(const Layout& layout) const
    {
        // Round has already limited this to maxDecimals. A negative point adds zeros: 0.001 is "1"
        // with point -2, which makes three decimals.
        const int used = static_cast<int>(_digits.size()) - _point;
        const int count = _digits.empty() ? layout.decimals : std::max(layout.decimals, used);
        std::string text = count > 0 ? "." : "";
        for (int i = 0; i < count; ++i) {
            text += Digit(_point + i);
        }
        return text;
    }

    bool _negative = false;
    std::string _digits; // neither starts nor ends with a zero once rounded; empty is zero
    int _point = 0;
};

/// The number behind a standard pattern's letter: 2 of "N2", `fallback` of "N"; nothing for other patterns.
std::optional<int> Precision(std::string_view pattern, int fallback)
{
    const bool digits = std::ranges::all_of(pattern.substr(1), [](char c) { return c >= '0' && c <= '9'; });
    // At most three characters keep the number at 99 or below. The pattern must not be empty.
    return digits && pattern.size() <= 3 ? std::optional(NumberOr(pattern.substr(1), fallback)) : std::nullopt;
}

/// Reads "#,##0.0#", "0%" or "'x'00".
std::optional<Layout> ReadPicture(std::string_view pattern)
{
    Layout layout { .integers = 0 };
    bool digits = false;
    bool behindPoint = false;
    char quote = 0;
    for (const char c : pattern) {
        // Literal text goes in front of the number until the first digit place is seen, and behind
        // it from then on.
        std::string& literal = digits ? layout.behind : layout.before;
        if (quote) {
            // Only the same kind of quote closes, so the other kind can be written inside. The
            // closing quote adds nothing.
            quote = c == quote ? 0 : quote;
            literal += quote ? std::string_view(&c, 1) : std::string_view();
        } else if (c == '\'' || c == '"') {
            quote = c;
        } else if (c == '0' || c == '#') {
            digits = true;
            if (behindPoint) {
                ++layout.maxDecimals;
                // A '0' also makes the places before it required: "0.0#" needs one decimal and
                // allows two, "0.#0" needs both.
                layout.decimals = c == '0' ? layout.maxDecimals : layout.decimals;
            } else {
                // A '#' counts only after a '0', so "#,##0" requires one digit and "#" none; zero
                // then leaves no digit at all.
                layout.integers += c == '0' || layout.integers > 0;
            }
        } else if (c == '.') {
            behindPoint = true;
        } else if (c == ',') {
            layout.grouped = true;
        } else {
            layout.percent |= c == '%';
            literal += c;
        }
    }
    // Refuses a picture without a digit place or with an open quote.
    return digits && !quote ? std::optional(layout) : std::nullopt;
}

// N, F and P with an optional number are standard patterns; other first letters mean a picture.
// "P1" writes 0.125 as "12.5%". The pattern must not be empty, which WriteNumber ensures.
std::optional<Layout> ReadLayout(std::string_view pattern)
{
    const char letter = Text::ToUpper(pattern.substr(0, 1))[0];
    if (letter != 'N' && letter != 'F' && letter != 'P') {
        return ReadPicture(pattern);
    }
    const std::optional<int> decimals = Precision(pattern, 2);
    if (!decimals) {
        return std::nullopt;
    }
    return Layout { .decimals = *decimals,
        .maxDecimals = *decimals,
        .grouped = letter != 'F',
        .percent = letter == 'P',
        .behind = letter == 'P' ? "%" : "" };
}

std::optional<std::string> WriteNumber(const Decimal& number, std::string_view pattern)
{
    if (pattern.empty()) {
        return number.Plain();
    }
    const std::optional<Layout> layout = ReadLayout(pattern);
    return layout ? std::optional(number.Write(*layout)) : std::nullopt;
}

std::optional<std::string> WriteReal(double value, bool isFloat, std::string_view pattern)
{
    // Decimal needs a finite value, so these are written as words whatever the pattern.
    if (!std::isfinite(value)) {
        return std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity";
    }
    // Going back to float gives the shortest digits for that type: 0.1f prints as "0.1", while as
    // a double it would show its rounding error.
    return WriteNumber(isFloat ? Decimal(static_cast<float>(value)) : Decimal(value), pattern);
}

// Declared ahead because FillWord calls it for nested holes.
bool Fill(std::string& out, std::string_view format, std::span<const FormatArg> args);

/// "0|day|days": the first words for 1, the second for all else. They may hold values themselves.
bool FillWord(std::string& out, std::string_view hole, std::span<const FormatArg> args)
{
    const std::vector<std::string> parts = Text::Split(hole, "|");
    const std::optional<size_t> index = ParseNumber<size_t>(parts[0]);
    if (parts.size() != 3 || !index || *index >= args.size()) {
        return false;
    }
    // Compares the written value, so the number 1 and the text "1" both pick the first words.
    // "{0|{0} day|{0} days}" gives "3 days" for 3.
    return Fill(out, args[*index].Write({}) == "1" ? parts[1] : parts[2], args);
}

/// Writes what stands between two braces: "0", "1:N2" or "0,5:00".
bool FillHole(std::string& out, std::string_view hole, std::span<const FormatArg> args)
{
    if (Text::Contains(hole, "|")) {
        return FillWord(out, hole, args);
    }
    constexpr int kWidest = 1000;
    const size_t colon = std::min(hole.find(':'), hole.size());
    const std::string_view head = hole.substr(0, colon);
    const size_t comma = std::min(head.find(','), head.size());
    const std::optional<size_t> index = ParseNumber<size_t>(head.substr(0, comma));
    // No comma means width 0; a width that can't be read makes the hole fail.
    const std::optional<int> width = comma < head.size() ? ParseNumber<int>(head.substr(comma + 1)) : 0;
    if (!index || *index >= args.size() || !width || std::abs(*width) > kWidest) {
        return false;
    }
    const std::optional<std::string> text = args[*index].TryWrite(hole.substr(std::min(colon + 1, hole.size())));
    if (!text) {
        return false;
    }
    const size_t wanted = static_cast<size_t>(std::abs(*width));
    const std::string blanks(wanted - std::min(wanted, Text::Utf16Length(*text)), ' ');
    // A negative width aligns left: 42 in "{0,5}" gets three blanks in front, in "{0,-5}" three
    // behind. Longer text isn't cut.
    out += *width < 0 ? *text + blanks : blanks + *text;
    return true;
}

/// Where the brace closes that `format` begins with; 0 when it opens none.
size_t EndOfHole(std::string_view format)
{
    int depth = 0;
    for (size_t i = 0; i < format.size(); ++i) {
        depth += format[i] == '{' ? 1 : format[i] == '}' ? -1 : 0;
        // Depth skips nested holes. A lone closing brace stops at 0 at once, and 0 can't be a real
        // end, so callers can take it as failure.
        if (depth <= 0) {
            return i;
        }
    }
    return 0;
}

// Appends as it goes, so after a failure `out` holds a partial text that must be dropped.
bool Fill(std::string& out, std::string_view format, std::span<const FormatArg> args)
{
    while (true) {
        const size_t brace = std::min(format.find_first_of("{}"), format.size());
        out += format.substr(0, brace);
        format.remove_prefix(brace);
        if (format.empty()) {
            return true;
        }
        size_t used = 2;
        // Doubled braces are tested before holes and give one brace: "{{0}}" writes "{0}".
        if (format.starts_with("{{") || format.starts_with("}}")) {
            out += format[0];
        } else {
            const size_t end = EndOfHole(format);
            if (end == 0 || !FillHole(out, format.substr(1, end - 1), args)) {
                return false;
            }
            used = end + 1;
        }
        format.remove_prefix(used);
    }
}

}

std::optional<std::string> FormatArg::TryWrite(std::string_view pattern) const
{
    // Text, characters and bools ignore the pattern, so they can't fail because of it.
    switch (_kind) {
    case Kind::Text:
        return std::string(_text);
    case Kind::Character:
        return Text::FromCodePoints(std::u32string(1, static_cast<char32_t>(_bits)));
    case Kind::Bool:
        return _bits ? "True" : "False";
    case Kind::Date:
        return pattern.empty() ? _date->ToString() : _date->ToString(pattern);
    case Kind::Real:
        return WriteReal(_real, _size == sizeof(float), pattern);
    case Kind::Signed:
    case Kind::Unsigned:
        return WriteInteger(pattern);
    }
    return std::nullopt;
}

std::string FormatArg::Write(std::string_view pattern) const
{
    std::optional<std::string> text = TryWrite(pattern);
    if (!text) {
        Log::Write(Log::Level::Warning, "pattern doesn't fit its value: " + std::string(pattern));
        // An empty pattern suits each kind of value.
        text = TryWrite({});
    }
    return std::move(text).value_or("");
}

std::optional<std::string> FormatArg::WriteInteger(std::string_view pattern) const
{
    const bool negative = _kind == Kind::Signed && static_cast<int64_t>(_bits) < 0;
    // Unsigned subtraction gives the magnitude even of the smallest int64_t, which has no positive
    // counterpart in its own type.
    const uint64_t magnitude = negative ? 0 - _bits : _bits;
    if (pattern.empty()) {
        return (negative ? "-" : "") + std::to_string(magnitude);
    }
    const Decimal number(negative, magnitude);
    const char letter = pattern[0];
    if (letter != 'D' && letter != 'd' && letter != 'X' && letter != 'x') {
        return WriteNumber(number, pattern);
    }
    const std::optional<int> width = Precision(pattern, 1);
    if (!width) {
        return std::nullopt;
    }
    // The sign doesn't count towards the width: -42 with "D5" is "-00042".
    return letter == 'D' || letter == 'd' ? number.Write({ .integers = std::max(1, *width) })
                                          : WriteHex(pattern, static_cast<size_t>(*width));
}

std::string FormatArg::WriteHex(std::string_view pattern, size_t width) const
{
    char digits[16];
    // Keeps only the bytes of the value's own type, so -1 in four bytes is "ffffffff" and not
    // sixteen digits. Eight bytes need their own case because shifting by 64 is undefined.
    const uint64_t mask = _size < 8 ? (uint64_t(1) << 8 * _size) - 1 : ~uint64_t(0);
    char* const end = std::to_chars(digits, std::end(digits), _bits & mask, 16).ptr;
    std::string text(digits, end);
    text.insert(0, width - std::min(width, text.size()), '0');
    return pattern[0] == 'X' ? Text::ToUpper(text) : text;
}

std::string FormatList(std::string_view format, std::initializer_list<FormatArg> args)
{
    std::string text;
    if (Fill(text, format, { args.begin(), args.size() })) {
        return text;
    }
    Log::Write(Log::Level::Warning, "broken format or missing argument: " + std::string(format));
    return std::string(format);
}
