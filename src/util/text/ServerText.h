#pragma once

#include "base/Dict.h"
#include "base/Format.h"

#include <string_view>
#include <vector>

/// Lists in the server's texts: "1,5;2,7". An entry that is too short, or has an empty or unreadable value, is left
/// out; the others stay. An endless list ends after 10,000 entries. Nothing throws.
namespace ServerText {

/// "1,2,3". With `keepPlaces` a bad value is 0 instead, for lists that are read by position.
std::vector<int> Numbers(std::string_view text, char separator = ',', bool keepPlaces = false);
/// Writes them.
template <class List> std::string Joined(const List& numbers)
{
    std::string text;
    for (const auto number : numbers) {
        text += (text.empty() ? "" : ",") + ToText(number);
    }
    return text;
}
/// Entries of at least `width` numbers.
std::vector<std::vector<int>> Entries(std::string_view text, size_t width, char separator = ';');
/// The same for ticks and large sums.
std::vector<std::vector<int64_t>> LongEntries(std::string_view text, size_t width, char separator = ';');
/// "key,value;key,value"; the last value of a key counts.
Dict<int, int> Pairs(std::string_view text);

}
