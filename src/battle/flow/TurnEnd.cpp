#include "battle/flow/TurnEnd.h"

#include "battle/props/PropKind.h"

namespace TurnEnd {

namespace {

    using G = GameManager;

    template <bool (G::*check)()> bool Ask(G& battle) { return (battle.*check)(); }

    constexpr Check kChecks[] = {
        Ask<&G::CheckXingXingAddBuff>,
        Ask<&G::CheckShanYangAddBuff>,
        Ask<&G::CheckTuZiSelfAddBuff>,
        Ask<&G::CheckFireGameType>,
        Ask<&G::CheckSleepGameType>,
        Ask<&G::CheckKongJuType>,
        Ask<&G::CheckBuSiBuff>,
        Ask<&G::CheckKaoLaRecover>,
        Ask<&G::CheckMianYangAttack>,
        Ask<&G::CheckNaiNiuRecoverHpThisRound>,
        Ask<&G::CheckAllAbility>,
        Ask<&G::CheckYingXiongLuanDouCamera>,
        Ask<&G::CheckJiLeJingXu>,
        Ask<&G::CheckYiShiTongLing>,
        Ask<&G::CheckKuangLeiGun>,
    };

    template <void (G::*effect)()> void Play(G& battle, const Side&) { (battle.*effect)(); }
    template <void (G::*effect)(const NodeList&)> void OnObjects(G& battle, const Side& side)
    {
        (battle.*effect)(side.objects);
    }
    template <void (G::*effect)(const NodeList&)> void OnAnimals(G& battle, const Side& side)
    {
        (battle.*effect)(side.animals);
    }
    void Vanish(G& battle, const Side& side) { battle.CheckAnimation_GetProp_Invisible(side.left); }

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

}

std::span<const Check> Checks() { return kChecks; }
std::span<const Effect> Effects() { return kEffects; }

bool IsPropDue(GameManager& battle)
{
    const auto waits = [&](const PropKind& kind) {
        return (kind.level && battle.*kind.level >= 0) || (kind.taken && battle.*kind.taken);
    };
    return std::ranges::any_of(PropKind::All(), waits) || battle.CheckRecoverThisTurn();
}

void Clear(GameManager& battle)
{
    for (const PropKind& kind : PropKind::All()) {
        if (kind.level) {
            battle.*kind.level = -1;
        }
        if (kind.taken) {
            battle.*kind.taken = false;
        }
    }
    battle._guTouRecoverHpThisRound = false;
    battle._lingNengGunHuDunThisRound = false;
    battle._haiYangRecoverThisRound = false;
    battle._xiaoMuGunUpstarAbilityThisRound = false;
}

}
