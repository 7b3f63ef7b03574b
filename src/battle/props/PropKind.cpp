/*
 * Keeps the table of prop kinds and applies a kind to the weapon that took it. Through member
 * pointers a row names the field of TakenProps that remembers the prop, while its whenTaken acts
 * straight away. Of finds a row by type and All gives the whole table, for instance to weigh kinds
 * by `appeal`.
 */
#include "battle/props/PropKind.h"

#include "battle/Shorthand.h"
#include "battle/props/TakenProps.h"
#include "battle/props/WhenTaken.h"
#include "battle/weapons/Weapon.h"

namespace {

using Animals = PropKind::Animals;
using T = TakenProps;
using namespace WhenTaken;

// A template, so that each constant is a plain function that fits the `appeal` pointer: Always<85>
// returns 0.85.
template <int percent> float Always(Animals) { return percent / 100.f; }
float AgainstMany(Animals animals) { return animals.others >= 5 ? 1 : 0; }
// With three or more opponents, or none, it has no appeal.
float AgainstTheLast(Animals animals) { return animals.others == 1 ? 0.5f : animals.others == 2 ? 0.25f : 0; }
float ForFew(Animals animals) { return animals.own <= 3 ? 1 : 0; }

// What a row leaves out keeps its default: an appeal of 1, no field, no healing, no action.
// Designated initializers must follow the order of the members in PropKind. Of stops at the first
// match, so a second row of the same type would not be found. 流星火雨 and 暴雪 set the same flag.
constexpr PropKind kKinds[] = {
    { .type = PropType::火球, .appeal = Always<85>, .whenTaken = FireBall },
    { .type = PropType::流星火雨, .appeal = AgainstMany, .taken = &T::_getFireRainThisRound, .whenTaken = Meteors },
    { .type = PropType::隐身, .level = &T::_getInvisibleThisRound, .whenTaken = Hush },
    { .type = PropType::治疗, .taken = &T::_getRecoverHpPropThisRound, .heals = true },
    { .type = PropType::冰冻, .appeal = AgainstTheLast, .whenTaken = IceBlock },
    { .type = PropType::分身, .appeal = Always<90>, .whenTaken = Split },
    { .type = PropType::缩小, .whenTaken = Shrink },
    { .type = PropType::战魂, .level = &T::_getZhanHunThisRound },
    { .type = PropType::狙击, .appeal = Always<95>, .whenTaken = Snipe },
    { .type = PropType::反弹, .appeal = ForFew, .level = &T::_getReboundThisRound },
    { .type = PropType::雷电, .whenTaken = Lightning },
    { .type = PropType::暴雪, .taken = &T::_getFireRainThisRound, .whenTaken = Blizzard },
    { .type = PropType::双击, .whenTaken = DoubleShot },
    { .type = PropType::蓄力, .level = &T::_getXuLiPropThisRound, .whenTaken = Charge },
    { .type = PropType::爆破, .whenTaken = Blast },
    { .type = PropType::愈合, .level = &T::_getYuHeThisRound, .heals = true },
    { .type = PropType::弹幕, .taken = &T::_getDanMuThisRound, .whenTaken = Barrage },
    { .type = PropType::护盾, .whenTaken = Shield },
    { .type = PropType::修理, .taken = &T::_getXiuLiThisRound, .heals = true },
    { .type = PropType::强化, .whenTaken = Strengthen },
    { .type = PropType::猛袭, .whenTaken = Assault },
    { .type = PropType::迷幻, .whenTaken = Illusion },
    { .type = PropType::变大, .whenTaken = Enlarge },
    { .type = PropType::冰球, .whenTaken = IceBall },
    { .type = PropType::万雷, .whenTaken = Thunderstorm },
    { .type = PropType::神愈, .level = &T::_getShenYuThisRound, .heals = true },
    { .type = PropType::偷窃, .whenTaken = Steal },
    { .type = PropType::堡垒, .level = &T::_getBaoLeiThisRound },
    { .type = PropType::天谴, .whenTaken = Punishment },
    { .type = PropType::瞄准, .whenTaken = Aim },
    { .type = PropType::生长, .level = &T::_getShengZhangThisRound, .heals = true },
    { .type = PropType::修复, .level = &T::_getXiuFuThisRound, .heals = true },
    { .type = PropType::急救, .level = &T::_getJiJiuThisRound, .heals = true },
    { .type = PropType::魔化, .level = &T::_getMoHuaThisRound },
};

}

void PropKind::Apply(Weapon& weapon, int propLevel) const
{
    GameManager& battle = Battle();
    // `level` is the pointer to the field and `propLevel` the number put there; a second prop of
    // the kind overwrites the first.
    if (level) {
        battle.Taken().*level = propLevel;
    }
    if (taken) {
        battle.Taken().*taken = true;
    }
    if (heals) {
        battle.SetCanAnimalsLaugh(false);
        // Read now, while the weapon is at hand. There is one RecoverCOE for all healing props, so
        // the last one taken sets it.
        battle.Taken().RecoverCOE = weapon.GetRecoverRate();
    }
    // Last, so the function finds the fields above already set.
    if (whenTaken) {
        whenTaken(weapon, propLevel);
    }
}

std::span<const PropKind> PropKind::All() { return kKinds; }

PropKind PropKind::Of(PropType type)
{
    const auto known = std::ranges::find(kKinds, type, &PropKind::type);
    // A type without a row gets the defaults, and Apply then does nothing.
    return known != std::end(kKinds) ? *known : PropKind { .type = type };
}
