#pragma once

#include "base/Maybe.h"

#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <typeinfo>
#include <vector>

/// Tells developers what makes a test hold, such as the one behind a red dot. The test searches with `Witness::Any`,
/// which at all other times is `std::ranges::any_of`.
namespace Witness {

/// What the test has found, the outermost first: "NewActorData 10003, item 70001 (Sword)". It is empty when the test
/// holds without a search, and there is none when it doesn't hold.
std::optional<std::string> Of(bool (*test)());

/// What is being written down while somebody asks. Remembered answers don't count then.
std::vector<std::string>* Notes();

std::string NameOfItem(int itemId);
std::string NameOfRecord(const std::type_info& type, int64_t id);

template <class T> std::string NameOf(const T& one)
{
    if constexpr (requires { one.WitnessName(); }) {
        return one.WitnessName();
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        return std::to_string(static_cast<int64_t>(one));
    } else if constexpr (requires { *one; }) {
        return NameOf(*one);
    } else if constexpr (requires { one.itemId; }) {
        return NameOfItem(static_cast<int>(one.itemId));
    } else if constexpr (requires { one.typeId; }) {
        return NameOfRecord(typeid(T), one.typeId);
    } else if constexpr (requires { one.missionId; }) {
        return NameOfRecord(typeid(T), one.missionId);
    } else if constexpr (requires { one.propId; }) {
        return NameOfRecord(typeid(T), one.propId);
    } else if constexpr (requires { one.ID + 0; }) {
        return NameOfRecord(typeid(T), one.ID);
    } else if constexpr (requires { one.Id + 0; }) {
        return NameOfRecord(typeid(T), one.Id);
    } else if constexpr (requires { one.id + 0; }) {
        return NameOfRecord(typeid(T), one.id);
    } else if constexpr (requires { one.key + 0; }) {
        return std::to_string(static_cast<int64_t>(one.key));
    } else {
        return NameOfRecord(typeid(T), 0);
    }
}

template <class Range, class Test, class Part = std::identity> bool Any(Range&& range, Test test, Part part = {})
{
    return std::ranges::any_of(range, [&, notes = Notes()](const auto& one) {
        const size_t before = notes ? notes->size() : 0;
        const bool holds = std::invoke(test, std::invoke(part, one));
        if (notes) {
            notes->resize(holds ? notes->size() : before); // of one that doesn't pass nothing is told
            notes->insert(notes->end(), holds, NameOf(one));
        }
        return holds;
    });
}

}
