/*
 * Reads number lists from the server without throwing. `Listed` cuts and bounds the text,
 * `SoundEntries` keeps the entries in which all values can be read, and the public functions
 * choose the number type or build a dictionary from the entries.
 */
#include "util/text/ServerText.h"

#include "base/Numbers.h"
#include "base/Text.h"

namespace {

/// Those who read them look up each among those before, so an endless list would freeze the client.
std::vector<std::string_view> Listed(std::string_view text, char separator)
{
    constexpr size_t kMost = 10'000;
    std::vector<std::string_view> entries = Text::SplitViews(text, separator);
    // Only ever shortens the list.
    entries.resize(std::min(entries.size(), kMost));
    return entries;
}

template <class Number>
std::vector<std::vector<Number>> SoundEntries(std::string_view text, size_t width, char separator)
{
    std::vector<std::vector<Number>> entries;
    for (std::string_view entry : Listed(text, separator)) {
        // One closing comma is forgiven: "1,5," reads as 1 and 5, but "1,,5" is left out.
        entry.remove_suffix(entry.ends_with(',') ? 1 : 0);
        const std::vector<std::string_view> pieces = Text::SplitViews(entry, ',');
        std::vector<Number> values;
        for (const std::string_view piece : pieces) {
            if (const std::optional<Number> value = ParseNumber<Number>(piece)) {
                values.push_back(*value);
            }
        }
        // Unreadable pieces were skipped above, so a smaller count than that of the pieces reveals
        // them.
        if (!values.empty() && values.size() == pieces.size() && values.size() >= width) {
            entries.push_back(std::move(values));
        }
    }
    return entries;
}

}

std::vector<int> ServerText::Numbers(std::string_view text, char separator, bool keepPlaces)
{
    std::vector<int> numbers;
    for (const std::string_view piece : Listed(text, separator)) {
        // "1,,3" gives 1, 0, 3 with `keepPlaces` and 1, 3 without. An empty text stays an empty
        // list instead of a single 0.
        if (const std::optional<int> number = ParseNumber<int>(piece); number || (keepPlaces && !text.empty())) {
            numbers.push_back(number.value_or(0));
        }
    }
    return numbers;
}

std::vector<std::vector<int>> ServerText::Entries(std::string_view text, size_t width, char separator)
{
    return SoundEntries<int>(text, width, separator);
}

std::vector<std::vector<int64_t>> ServerText::LongEntries(std::string_view text, size_t width, char separator)
{
    return SoundEntries<int64_t>(text, width, separator);
}

Dict<int, int> ServerText::Pairs(std::string_view text)
{
    Dict<int, int> pairs;
    for (const std::vector<int>& entry : Entries(text, 2)) {
        pairs.Set(entry[0], entry[1]);
    }
    return pairs;
}
