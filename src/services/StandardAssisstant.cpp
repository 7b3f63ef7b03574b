/*
 * Writes lists and maps as separated text, reads numbers with a fallback, and searches ascending
 * lists. The writers share one joining template.
 */
#include "services/StandardAssisstant.h"

namespace {

/// One text for each entry, joined.
template <class Range, class F> std::string JoinAll(const Range& entries, std::string_view separator, F&& write)
{
    std::string text;
    for (const auto& entry : entries) {
        // The first entry is known by its address, not its value, so { 3, 3 } still becomes "3,3".
        if (&entry != &*entries.begin()) {
            text += separator;
        }
        text += write(entry);
    }
    return text;
}

}

namespace StandardAssisstant {

int64_t ToInt64(std::string_view from, int64_t defaultValue) { return NumberOr(from, defaultValue); }
int ToInt32(std::string_view from, int defaultValue) { return NumberOr(from, defaultValue); }

std::string ToString(std::span<const int> list)
{
    return JoinAll(list, ",", [](int value) { return ToText(value); });
}

std::string ToString(const std::vector<std::vector<int>>& list)
{
    return JoinAll(list, ";", [](const std::vector<int>& group) { return ToString(group); });
}

std::string ToString(const Dict<int, int>& dic)
{
    return JoinAll(dic, ";", [](const auto& entry) { return ToText(entry.key) + "," + ToText(entry.value); });
}

bool SearchIndex(std::span<const int> list, int value, int& index)
{
    // Searched from the end, so among equal elements the last one wins: in { 0, 10, 20 } the value
    // 15 gives index 1. `i` stays one above the place, which lets the unsigned counter stop at 0.
    for (size_t i = list.size(); i > 0; --i) {
        if (list[i - 1] <= value) {
            index = static_cast<int>(i - 1);
            return true;
        }
    }
    return false;
}

}
