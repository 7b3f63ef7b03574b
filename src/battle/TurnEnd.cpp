/*
 * Keeps the work of a turn's end as two ordered tables, checks and effects, which Checks() and
 * Effects() hand out as spans. The effects share one signature, battle and side, though the
 * methods behind them take nothing, a list or a bool; small wrappers bridge the difference.
 * IsPropDue and Clear go through the same list of prop levels, so a level added there is both
 * counted and reset.
 */
#include "battle/TurnEnd.h"

namespace TurnEnd {

namespace {

    using G = GameManager;

    // Whoever walks the span meets the checks in this order. The array has static storage, so the
    // span stays valid after Checks() returns.
    constexpr Check kChecks[] = {
        &G::CheckXingXingAddBuff,
        &G::CheckShanYangAddBuff,
        &G::CheckTuZiSelfAddBuff,
        &G::CheckFireGameType,
        &G::CheckSleepGameType,
        &G::CheckKongJuType,
        &G::CheckBuSiBuff,
        &G::CheckKaoLaRecover,
        &G::CheckMianYangAttack,
        &G::CheckNaiNiuRecoverHpThisRound,
        &G::CheckAllAbility,
        &G::CheckYingXiongLuanDouCamera,
        &G::CheckJiLeJingXu,
        &G::CheckYiShiTongLing,
        &G::CheckKuangLeiGun,
    };

    // The battle method is a template argument, so each use becomes a function of its own that
    // needs no stored state. Play drops the side; the two wrappers below pass its objects or its
    // animals.
    template <void (G::*effect)()> void Play(G& battle, const Side&) { (battle.*effect)(); }
    template <void (G::*effect)(const NodeList&)> void OnObjects(G& battle, const Side& side)
    {
        (battle.*effect)(side.objects);
    }
    template <void (G::*effect)(const NodeList&)> void OnAnimals(G& battle, const Side& side)
    {
        (battle.*effect)(side.animals);
    }
    // Written by hand because this method wants to know which side it is, not what stands there.
    void Vanish(G& battle, const Side& side) { battle.CheckAnimation_GetProp_Invisible(side.left); }

    // The order of the entries is the order of the span. The wrapper decides which list a method
    // sees, so swapping OnObjects for OnAnimals compiles but changes whom the effect reaches.
    constexpr Effect kEffects[] = {
        Play<&G::CheckAnimation_GetProp_Rebound>,
        Vanish,
        OnObjects<&G::CheckAnimation_GetProp_Recover>,
        OnObjects<&G::CheckAnimation_YuHe>,
        OnObjects<&G::CheckAnimation_ShenYu>,
        OnObjects<&G::CheckAnimation_XiuLi>,
        OnAnimals<&G::CheckAnimation_NaiNiuUpStarRecover>,
        Play<&G::CheckAnimation_Xuli>,
        Play<&G::CheckAnimation_DanMu>,
        Play<&G::CheckAnimation_MianYang>,
        OnObjects<&G::CheckAnimation_GuTouRecover>,
        OnAnimals<&G::CheckAnimation_XiaoMuGunRecover>,
        OnObjects<&G::CheckAnimation_KaoLaRecover>,
        OnObjects<&G::CheckAnimation_HaiYangRecover>,
        Play<&G::Check_YingXiongLuanDou>,
        Play<&G::Check_JiLeJingXu>,
        Play<&G::Check_YiShiTongLing>,
        Play<&G::CheckAnimation_KuangLeiGun>,
        Play<&G::CheckAnimation_LingNengGunHuDun>,
        OnAnimals<&G::CheckAnimation_XingXingAddBuff>,
        OnAnimals<&G::CheckAnimation_ShanYangAddBuff>,
        OnAnimals<&G::CheckAnimation_SelfRoundAddTuZiBuff>,
        OnObjects<&G::CheckAnimation_FireGameType>,
        OnAnimals<&G::CheckAnimation_SleepGameType>,
        Play<&G::CheckAnimation_KongJuGameType>,
        OnAnimals<&G::CheckAnimation_BuSiBuff>,
        OnAnimals<&G::CheckAnimation_BaoLei>,
        OnObjects<&G::CheckAnimation_XiuFu>,
        OnObjects<&G::CheckAnimation_ShengZhang>,
        Play<&G::CheckAnimation_JiJiu>,
        Play<&G::CheckAnimaltion_GetZhanHun>,
        Play<&G::CheckAnimaltion_GetMoHua>,
    };

    /// Hold the level of a prop, -1 for none.
    constexpr int BattleState::*kPropLevels[] = {
        &G::_getInvisibleThisRound,
        &G::_getReboundThisRound,
        &G::_getXuLiPropThisRound,
        &G::_getYuHeThisRound,
        &G::_getShenYuThisRound,
        &G::_getBaoLeiThisRound,
        &G::_getZhanHunThisRound,
        &G::_getMoHuaThisRound,
        &G::_getXiuFuThisRound,
        &G::_getShengZhangThisRound,
        &G::_getJiJiuThisRound,
    };

}

std::span<const Check> Checks() { return kChecks; }
std::span<const Effect> Effects() { return kEffects; }

bool IsPropDue(GameManager& battle)
{
    // Level 0 is a held prop, hence >= 0: levels of -1, 0, -1 give true.
    const bool level = std::any_of(
        std::begin(kPropLevels), std::end(kPropLevels), [&](int BattleState::*prop) { return battle.*prop >= 0; });
    // These two props have a flag instead of a level. The battle is asked about recovery only when
    // nothing before it was true.
    return level || battle._getXiuLiThisRound || battle._getDanMuThisRound || battle.CheckRecoverThisTurn();
}

void Clear(GameManager& battle)
{
    // The reset has to be -1. With 0 every prop would count as held and IsPropDue would be true
    // each time.
    for (int BattleState::*prop : kPropLevels) {
        battle.*prop = -1;
    }
    // Some of these, such as _getFireRainThisRound, are not read by IsPropDue directly, but would
    // stay set all the same if left out here.
    for (bool BattleState::*flag : { &G::_getRecoverHpPropThisRound, &G::_getFireRainThisRound,
             &G::_guTouRecoverHpThisRound, &G::_lingNengGunHuDunThisRound, &G::_haiYangRecoverThisRound,
             &G::_xiaoMuGunUpstarAbilityThisRound, &G::_getXiuLiThisRound, &G::_getDanMuThisRound }) {
        battle.*flag = false;
    }
}

}
