/*
 * Hands out layer numbers as positions in one list of names that only grows, so a number keeps its
 * meaning while the program runs.
 */
#include "engine/object/Layers.h"

#include "base/Log.h"

#include <string>
#include <vector>

namespace {

std::vector<std::string>& Names()
{
    static std::vector<std::string> names { "Default" };
    return names;
}

}

namespace Layers {

int Number(std::string_view name)
{
    auto& names = Names();
    for (size_t i = 0; i < names.size(); ++i) {
        if (names[i] == name) {
            return static_cast<int>(i);
        }
    }
    // Layers::Mask shifts a 32-bit one by the number, so 31 is the highest that fits; further
    // names get layer 0.
    if (names.size() == 32) {
        Log::Error("No layer is left for {0}", name);
        return 0;
    }
    names.emplace_back(name);
    return static_cast<int>(names.size()) - 1;
}

std::string_view Name(int number)
{
    const auto& names = Names();
    return number >= 0 && static_cast<size_t>(number) < names.size()
        ? std::string_view(names[static_cast<size_t>(number)])
        : std::string_view();
}

}
