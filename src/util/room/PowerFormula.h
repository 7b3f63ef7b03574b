#pragma once

#include "util/room/AttributeDefines.h"

/// How the power of a unit is reckoned, for both ends of the line. The order of the sums is part of the result.
namespace PowerFormula {

/// `level` is what its level is worth, `body` what its toughness and blows make of that (1 without attributes).
inline float OfLevel(float level, float body) { return level * 36 * body; }

/// `star` is the share that its stars add, `a` gives each attribute's value.
template <class Value> float OfUnit(bool isActor, float star, float levelPower, Value a)
{
    using namespace AttributeDefines;
    const float elements = isActor ? a(FireStrong) + a(IceStrong) + a(EleStrong) : a(FireDef) + a(IceDef) + a(EleDef);
    const float body = isActor ? a(AnimalAtk) + a(AnimalBody) + a(AnimalDef) + a(HurtHit) + a(MagicDef)
                               : a(StickSta) + a(RopeSta) + a(StickDef) + a(RopeDef) + a(MagicDef);
    const float hurt = (a(HurtAdd) + a(HurtMinus)) * 0.5f + 1 + a(PunchPercent) / 5 + star;
    return (elements / 100 + (body / 50 + hurt * levelPower)) * 100 - 292;
}

}
