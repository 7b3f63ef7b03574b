#pragma once

#include <source_location>

/// Becomes the empty value of whatever type is asked for: false, 0, no text, nothing found.
struct NeutralAnswer {
    template <class T> operator T() const { return T(); }
};

/// Stands in for an operation that isn't written yet: logs its name once and gives the neutral answer.
/// `int PlayerData::GetRoomPower() { return PENDING(); }`
NeutralAnswer PENDING(std::source_location operation = std::source_location::current());
