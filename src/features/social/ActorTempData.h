#pragma once

#include "base/Maybe.h"

#include <string>

class DataPetInfo;

/// An animal in a friend's yard.
struct ActorTempData {
    int typeId = 0;
    int level = 0, star = 0;
    int food = 0, water = 0, grow = 0;
    std::string _nickName {}; // empty when the friend gave it none

    std::string nickName() const;
    Maybe<const ::DataPetInfo> DataPetInfo() const;
    /// It is ready for its grown form, and hasn't taken it yet.
    bool IsGrown() const;
};
