#pragma once

#include "ui/kit/View.h"

namespace Kit {

/// Shows `count` rows in a <Rows> or any grid or table; without any, the list's "FR_None" shows. Rows are copies of the
/// layout's first one, named by their index, and are used again: `fill` sets all that differs. The list stays where it
/// was scrolled to.
void FillRows(View list, int count, Callback<View, int> fill);

/// The same for a <LongRows>, which fills its rows later, as they come into view: `fill` captures only `this` and
/// values, never [&]. Other lists take it too.
void FillLongRows(View list, int count, Callback<View, int> fill);

/// Calls `fill(View row, const T& element)`, with the index as a third argument if it likes.
template <class T, class F> Callback<View, int> FillFrom(std::vector<T> elements, F fill)
{
    return [elements = std::move(elements), fill = std::move(fill)](View row, int index) {
        if constexpr (std::is_invocable_v<const F&, View, const T&, int>) {
            fill(row, elements[static_cast<size_t>(index)], index);
        } else {
            fill(row, elements[static_cast<size_t>(index)]);
        }
    };
}

/// `FillRows` with one row for each element.
template <class T, class F> void Fill(View list, std::vector<T> elements, F fill)
{
    const auto count = static_cast<int>(elements.size());
    FillRows(list, count, FillFrom(std::move(elements), std::move(fill)));
}

/// `FillLongRows` with one row for each element.
template <class T, class F> void FillLong(View list, std::vector<T> elements, F fill)
{
    const auto count = static_cast<int>(elements.size());
    FillLongRows(list, count, FillFrom(std::move(elements), std::move(fill)));
}

/// Brings a row to the list's start, as far as its end allows.
void ScrollTo(View list, int index = 0);

}
