#pragma once

#include <functional>
#include <type_traits>

/// Notes what the program's global variables hold: all that the game's headers declare, as tools/list-globals finds
/// them. One that hides in a source file carries one test's doings into the next; put it into a manager.
void RememberGlobals();
/// Gives them those values again.
void RestoreGlobals();

void AddRestorer(std::function<void()> restore);

template <class T> void Keep(T& variable)
{
    if constexpr (std::is_copy_constructible_v<T> && std::is_copy_assignable_v<T>) {
        AddRestorer([&variable, first = variable] { variable = first; });
    }
}
