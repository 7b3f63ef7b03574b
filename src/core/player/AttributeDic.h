#pragma once

#include "base/Dict.h"

/// Attribute id → value. Bonuses of one attribute add up.
using AttributeDic = Dict<int, float>;
/// Item id of a unit → the attributes that only this unit gets.
using UnitAttributeDic = Dict<int, AttributeDic>;

inline void AddAttributes(AttributeDic& sum, const AttributeDic& more)
{
    for (const auto& [id, value] : more) {
        sum[id] += value;
    }
}
