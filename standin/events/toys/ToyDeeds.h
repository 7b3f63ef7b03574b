/*
 * Names two deeds for the toy events and joins a range of numbers with commas; an empty range
 * gives empty text.
 */
#pragma once

#include "base/Format.h"
#include "standin/Deeds.h"

#include <string>

namespace Deeds {

inline constexpr Deed kCellScratched { "cell scratched" };
inline constexpr Deed kLineOfFiveTaken { "line of five taken" }; // the award

}

/// "1,2,3"
template <class Numbers> std::string JoinedNumbers(const Numbers& numbers)
{
    std::string text;
    for (const int number : numbers) {
        text += (text.empty() ? "" : ",") + ToText(number);
    }
    return text;
}
