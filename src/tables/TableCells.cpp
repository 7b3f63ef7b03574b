/*
 * Turns the text of one table cell into the value of a field. DecodeCell picks a Parse by the
 * field's type: text, bool, a single UTF-16 unit, number or list, where a list calls Parse again
 * for each piece. Whole numbers and lists of them first try a quick pass over bare digits and go
 * on to the general way when that says no. A result of false tells the caller that the text
 * doesn't fit the type.
 */
#include "tables/TableCells.h"
#include "base/Numbers.h"
#include "base/Text.h"

#include <algorithm>
#include <type_traits>
#include <utility>

namespace {

bool Parse(std::string_view text, std::string& value)
{
    // Looks for the two characters "\" and "n" as written in a table, which become a real line
    // break. Text without them is copied directly.
    if (text.find("\\n") == std::string_view::npos) {
        value = text;
    } else {
        value = Text::Replace(text, "\\n", "\n");
    }
    return true;
}

bool Parse(std::string_view text, bool& value)
{
    if (text == "1" || text == "0") {
        value = text == "1";
        return true;
    }
    // Here only the words count, in any case and with blanks around them. For any other word the
    // value becomes false and so does the result.
    const std::string word = Text::ToLower(Text::Trim(text));
    value = word == "true";
    return value || word == "false";
}

bool Parse(std::string_view text, char16_t& value)
{
    // A character outside the basic plane, such as an emoji, takes two UTF-16 units and is
    // refused; the value then stays as it was.
    const std::u16string units = Text::ToUtf16(text);
    if (units.size() == 1) {
        value = units[0];
    }
    return units.size() == 1;
}

/// Nearly all numbers of a table are a few bare digits, which take a fraction of the general way's time.
template <class Integer> bool ParseDigits(std::string_view text, Integer& value)
{
    // digits10 is 19 for uint64_t, and the largest number of 19 digits still fits, so the sum
    // below can't overflow. False only means that the general way has to try.
    if (text.empty() || text.size() > std::numeric_limits<uint64_t>::digits10) {
        return false;
    }
    uint64_t number = 0;
    for (const char digit : text) {
        if (digit < '0' || digit > '9') {
            return false;
        }
        number = number * 10 + static_cast<uint64_t>(digit - '0');
    }
    // A number too big for the field is refused, not cut: "300" for a uint8_t leaves the value
    // untouched.
    if (!std::in_range<Integer>(number)) {
        return false;
    }
    value = static_cast<Integer>(number);
    return true;
}

template <class Number> bool Parse(std::string_view text, Number& value)
{
    if constexpr (std::is_integral_v<Number>) {
        if (ParseDigits(text, value)) {
            return true;
        }
    }
    std::optional<Number> number = ParseNumber<Number>(text);
    if constexpr (std::is_floating_point_v<Number>) {
        // Commas are taken out only after the plain reading has failed, and only for fractional
        // types.
        if (!number && text.find(',') != std::string_view::npos) {
            number = ParseNumber<Number>(Text::Replace(text, ",", "")); // "1,500.5"
        }
    }
    value = number.value_or(value);
    return number.has_value();
}

// The separator follows from the type of the elements: "1,2;3" as a list of lists is cut at ";"
// first, and then "1,2" at ",".
template <class T> constexpr char kSeparator = ',';
template <class T> constexpr char kSeparator<std::vector<T>> = ';';

/// The usual list, bare digits between commas, in one pass. False, and nothing is added, for any other.
template <class Integer> bool ParseDigitList(std::string_view text, std::vector<Integer>& values)
{
    constexpr size_t kMost = 32;
    Integer numbers[kMost];
    size_t count = 0;
    // Runs up to text.size() itself, so that "3," shows its empty last piece and is refused. For
    // "7,12" the inner loop stops at 1 and at 4, and the outer step passes the comma.
    for (size_t at = 0; at <= text.size(); ++at) {
        uint64_t number = 0;
        const size_t start = at;
        for (; at < text.size() && text[at] >= '0' && text[at] <= '9'; ++at) {
            number = number * 10 + static_cast<uint64_t>(text[at] - '0');
        }
        // The length is checked after the sum: a longer run of digits may have wrapped around,
        // which is defined for unsigned numbers, and is thrown away here.
        const bool whole = at > start && at - start <= std::numeric_limits<uint64_t>::digits10
            && (at == text.size() || text[at] == ',');
        // A 33rd number finds no room in the array; such a list is left to the general way.
        if (!whole || count == kMost || !std::in_range<Integer>(number)) {
            return false;
        }
        numbers[count++] = static_cast<Integer>(number);
    }
    // Only now is the field touched, so a false above leaves it as it was for the next try.
    values.assign(numbers, numbers + count);
    return true;
}

/// One piece that doesn't fit makes the whole list empty, never a partial one.
template <class T> bool Parse(std::string_view text, std::vector<T>& values)
{
    if constexpr (std::is_same_v<T, int32_t> || std::is_same_v<T, uint32_t>) {
        if (ParseDigitList(text, values)) {
            return true;
        }
    }
    // One separator more than none means one piece more, hence the + 1. The pieces are added to
    // what is there, so the list should come in empty.
    values.reserve(static_cast<size_t>(std::ranges::count(text, kSeparator<T>)) + 1);
    while (true) {
        const size_t end = text.find(kSeparator<T>);
        // A local value is needed because std::vector<bool> can't give out a bool& to an element.
        T value {};
        if (!Parse(text.substr(0, end), value)) {
            values.clear();
            return false;
        }
        values.push_back(std::move(value));
        // The last piece has no separator behind it. A list of texts such as "a,b," thus ends with
        // an empty third text.
        if (end == std::string_view::npos) {
            return true;
        }
        text.remove_prefix(end + 1);
    }
}

}

template <class T> bool DecodeCell(std::string_view text, void* field)
{
    // An empty cell counts as read and leaves the field's initial value. The cast isn't checked,
    // so field has to point to exactly a T.
    return text.empty() || Parse(text, *static_cast<T*>(field));
}

// The template's body is visible only in this source, so each type used elsewhere has to be
// instantiated here, alone, as a list and as a list of lists. A new cell type without its line
// below fails at linking.
#define DECODE_CELLS_OF(T)                                                                                             \
    template bool DecodeCell<T>(std::string_view, void*);                                                              \
    template bool DecodeCell<std::vector<T>>(std::string_view, void*);                                                 \
    template bool DecodeCell<std::vector<std::vector<T>>>(std::string_view, void*);
DECODE_CELLS_OF(std::string)
DECODE_CELLS_OF(int16_t)
DECODE_CELLS_OF(int32_t)
DECODE_CELLS_OF(int64_t)
DECODE_CELLS_OF(uint8_t)
DECODE_CELLS_OF(uint16_t)
DECODE_CELLS_OF(uint32_t)
DECODE_CELLS_OF(uint64_t)
DECODE_CELLS_OF(float)
DECODE_CELLS_OF(double)
DECODE_CELLS_OF(bool)
DECODE_CELLS_OF(char16_t)
#undef DECODE_CELLS_OF
