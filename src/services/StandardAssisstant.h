#pragma once

#include "base/Dict.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// Conversions between texts, lists and maps in the form that tables and the server use: "," within a group, ";"
/// between groups.
namespace StandardAssisstant {

int64_t ToInt64(std::string_view from, int64_t defaultValue);
int ToInt32(std::string_view from, int defaultValue);

std::string ToString(std::span<const int> list);
std::string ToString(const std::vector<std::vector<int>>& list);
std::string ToString(const Dict<int, int>& dic);

/// Appends.
template <class T> void CopyTo(const std::vector<T>& kFrom, std::vector<T>& kTo)
{
    kTo.reserve(kTo.size() + kFrom.size()); // also lets a list be appended to itself
    std::copy_n(kFrom.begin(), kFrom.size(), std::back_inserter(kTo));
}
/// Existing keys get the new value.
template <class K, class V> void CopyTo(const Dict<K, V>& kFrom, Dict<K, V>& kTo)
{
    for (const auto& [key, value] : kFrom) {
        kTo.Set(key, value);
    }
}
template <class K, class V>
void CopyTo(const std::vector<K>& kFrom, Dict<K, V>& kTo, const std::type_identity_t<V>& defaultValue)
{
    for (const K& key : kFrom) {
        kTo.Set(key, defaultValue);
    }
}
/// Under their positions.
template <class T> void CopyTo(const std::vector<T>& kFrom, Dict<int, T>& kTo)
{
    for (size_t i = 0; i < kFrom.size(); ++i) {
        kTo.Set(static_cast<int>(i), kFrom[i]);
    }
}

/// The last place in an ascending list whose element isn't above `value`. Without one: false, and `index` stays.
bool SearchIndex(std::span<const int> list, int value, int& index);

}
