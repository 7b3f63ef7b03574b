#pragma once

#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/ATKAndDamage.h"
#include "settings/Animals.h"
#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"

/// What the checks of star abilities ask of a field object. Animals and sticks number their kinds separately.
namespace Starred {

inline bool IsAnimal(const ATKAndDamage& atk) { return atk.Kind() == ObjType::Animal; }
inline int KindOf(ATKAndDamage& atk) { return atk.GetObjRealID() % kHeroOffset; }
inline bool IsStick(ATKAndDamage& atk, int kind) { return KindOf(atk) == kind && !IsAnimal(atk); }

/// The upgraded form of a kind, with at least one star.
inline bool IsHero(ATKAndDamage& atk, int kind)
{
    return atk.Stars > 0 && KindOf(atk) == kind && atk.GetObjRealID() > GameDefines::_infiniteID;
}

inline bool IsHero(ATKAndDamage& atk, Species species) { return IsHero(atk, static_cast<int>(species)); }

/// A number of its own ability at its own stars; `plain` without stars.
inline float Value(ATKAndDamage& atk, int index, float plain = 0)
{
    if (atk.Stars < 1) {
        return plain;
    }
    UpStarAbilityManager& abilities = UpStarAbilityManager::Instance();
    const int type = kHeroOffset + KindOf(atk);
    return IsAnimal(atk) ? abilities.GetAnimalAbilityValue(type, atk.Stars, index)
                         : abilities.GetBoardAbilityValue(type, atk.Stars, index);
}

/// The stick of that kind on which an animal hangs.
inline Maybe<ATKAndDamage> HangsOn(ATKAndDamage& animal, int kind)
{
    const Maybe<ATKAndDamage> part = animal._hangTrans ? animal._hangTrans->Get<ATKAndDamage>() : nullptr;
    return part && IsAnimal(animal) && IsStick(*part, kind) ? part : nullptr;
}

}
