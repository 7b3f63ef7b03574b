#pragma once

#include <charconv>
#include <cstdint>
#include <limits>
#include <optional>
#include <string_view>
#include <type_traits>

double RoundHalfToEven(double value);
/// Halves to even at `digits` decimals.
double RoundHalfToEven(double value, int digits);

/// Truncates toward zero; what an int can't hold (and NaN) becomes the nearest bound (and 0).
template <class Int = int32_t> constexpr Int ToInt(double value)
{
    if (value != value) {
        return 0;
    }
    // both bounds as doubles: the upper one is exact only when it is a power of two, hence >=
    constexpr double low = static_cast<double>(std::numeric_limits<Int>::min());
    constexpr double high = static_cast<double>(std::numeric_limits<Int>::max());
    if (value <= low) {
        return std::numeric_limits<Int>::min();
    }
    if (value >= high) {
        return std::numeric_limits<Int>::max();
    }
    return static_cast<Int>(value);
}

/// The whole text as a number (surrounding spaces and a leading + allowed), else nothing.
template <class T> std::optional<T> ParseNumber(std::string_view text)
{
    const auto blank = [](char c) { return c == ' ' || (c >= '\t' && c <= '\r'); };
    while (!text.empty() && blank(text.front())) {
        text.remove_prefix(1);
    }
    while (!text.empty() && blank(text.back())) {
        text.remove_suffix(1);
    }
    if (text.size() > 1 && text.front() == '+' && text[1] != '-') {
        text.remove_prefix(1);
    }
    T value {};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (error != std::errc() || end != text.data() + text.size()) {
        return std::nullopt;
    }
    return value;
}

/// The text as a number, or `fallback` when it isn't one.
template <class T = int32_t> T NumberOr(std::string_view text, T fallback = T())
{
    return ParseNumber<T>(text).value_or(fallback);
}
