#include "battle/props/PropKind.h"

#include "battle/rigging/BattleFields.h"

namespace {

using Animals = PropKind::Animals;
using B = BattleState;

template <int percent> float Always(Animals) { return percent / 100.f; }
float AgainstMany(Animals animals) { return animals.others >= 5 ? 1 : 0; }
float AgainstTheLast(Animals animals) { return animals.others == 1 ? 0.5f : animals.others == 2 ? 0.25f : 0; }
float ForFew(Animals animals) { return animals.own <= 3 ? 1 : 0; }

constexpr PropKind kKinds[] = {
    { .type = PropType::火球, .appeal = Always<85> },
    { .type = PropType::流星火雨, .appeal = AgainstMany, .taken = &B::_getFireRainThisRound },
    { .type = PropType::隐身, .level = &B::_getInvisibleThisRound },
    { .type = PropType::治疗, .taken = &B::_getRecoverHpPropThisRound },
    { .type = PropType::冰冻, .appeal = AgainstTheLast },
    { .type = PropType::分身, .appeal = Always<90> },
    { .type = PropType::战魂, .level = &B::_getZhanHunThisRound },
    { .type = PropType::狙击, .appeal = Always<95> },
    { .type = PropType::反弹, .appeal = ForFew, .level = &B::_getReboundThisRound },
    { .type = PropType::蓄力, .level = &B::_getXuLiPropThisRound },
    { .type = PropType::愈合, .level = &B::_getYuHeThisRound },
    { .type = PropType::弹幕, .taken = &B::_getDanMuThisRound },
    { .type = PropType::修理, .taken = &B::_getXiuLiThisRound },
    { .type = PropType::神愈, .level = &B::_getShenYuThisRound },
    { .type = PropType::堡垒, .level = &B::_getBaoLeiThisRound },
    { .type = PropType::生长, .level = &B::_getShengZhangThisRound },
    { .type = PropType::修复, .level = &B::_getXiuFuThisRound },
    { .type = PropType::急救, .level = &B::_getJiJiuThisRound },
    { .type = PropType::魔化, .level = &B::_getMoHuaThisRound },
};

}

std::span<const PropKind> PropKind::All() { return kKinds; }

PropKind PropKind::Of(PropType type)
{
    const auto known = std::ranges::find(kKinds, type, &PropKind::type);
    return known != std::end(kKinds) ? *known : PropKind { .type = type };
}
