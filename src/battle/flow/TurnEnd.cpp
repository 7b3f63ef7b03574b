/*
 * Decides whether the end of a turn has something to show, and plays it. `IsAnythingDue` gathers
 * the answers of the abilities, the mode's effects and the taken props. `Play` runs through their
 * animations in a fixed order for the side to move and ends with `Forget`, which can also be
 * called alone to drop the turn's leftovers without playing them.
 */
#include "battle/flow/TurnEnd.h"

#include "battle/abilities/TurnAbilities.h"
#include "battle/flow/GameManager.h"
#include "battle/flow/ModeEffects.h"
#include "battle/props/TakenProps.h"

bool TurnEnd::IsAnythingDue(GameManager& battle)
{
    TurnAbilities& abilities = battle.Abilities();
    ModeEffects& effects = battle.Effects();
    // The answers are gathered in an array because a chain of `||` would stop at the first true
    // one and leave the later checks uncalled. A braced list is evaluated from top to bottom, so
    // the order of the lines is the order of the calls.
    const bool due[] = {
        abilities.CheckXingXingAddBuff(),
        abilities.CheckShanYangAddBuff(),
        abilities.CheckTuZiSelfAddBuff(),
        effects.CheckFireGameType(),
        effects.CheckSleepGameType(),
        effects.CheckKongJuType(),
        abilities.CheckBuSiBuff(),
        abilities.CheckKaoLaRecover(),
        abilities.CheckMianYangAttack(),
        abilities.CheckNaiNiuRecoverHpThisRound(),
        abilities.CheckAllAbility(),
        effects.CheckYingXiongLuanDouCamera(),
        effects.CheckJiLeJingXu(),
        effects.CheckYiShiTongLing(),
        abilities.CheckKuangLeiGun(),
        battle.Taken().IsDue(),
    };
    return std::ranges::count(due, true) > 0;
}

void TurnEnd::Play(GameManager& battle)
{
    TakenProps& props = battle.Taken();
    TurnAbilities& abilities = battle.Abilities();
    ModeEffects& effects = battle.Effects();
    // Read once before anything plays, so that all steps below work on the same side.
    const bool left = battle.IsLeftToMove();
    const NodeList& objects = battle.Objects(left);
    const NodeList& animals = battle.Animals(left);
    // The steps aren't grouped by owner: props, abilities and effects alternate. A new step needs
    // a deliberate place in this sequence, the same for everyone who plays or replays the battle.
    props.CheckAnimation_GetProp_Rebound();
    props.CheckAnimation_GetProp_Invisible(left);
    props.CheckAnimation_GetProp_Recover(objects);
    props.CheckAnimation_YuHe(objects);
    props.CheckAnimation_ShenYu(objects);
    props.CheckAnimation_XiuLi(objects);
    abilities.CheckAnimation_NaiNiuUpStarRecover(animals);
    props.CheckAnimation_Xuli();
    props.CheckAnimation_DanMu();
    abilities.CheckAnimation_MianYang();
    abilities.CheckAnimation_GuTouRecover(objects);
    abilities.CheckAnimation_XiaoMuGunRecover(animals);
    abilities.CheckAnimation_KaoLaRecover(objects);
    abilities.CheckAnimation_HaiYangRecover(objects);
    effects.Check_YingXiongLuanDou();
    effects.Check_JiLeJingXu();
    effects.Check_YiShiTongLing();
    abilities.CheckAnimation_KuangLeiGun();
    abilities.CheckAnimation_LingNengGunHuDun();
    abilities.CheckAnimation_XingXingAddBuff(animals);
    abilities.CheckAnimation_ShanYangAddBuff(animals);
    abilities.CheckAnimation_SelfRoundAddTuZiBuff(animals);
    effects.CheckAnimation_FireGameType(objects);
    effects.CheckAnimation_SleepGameType(animals);
    effects.CheckAnimation_KongJuGameType();
    abilities.CheckAnimation_BuSiBuff(animals);
    props.CheckAnimation_BaoLei(animals);
    props.CheckAnimation_XiuFu(objects);
    props.CheckAnimation_ShengZhang(objects);
    props.CheckAnimation_JiJiu();
    props.CheckAnimaltion_GetZhanHun();
    props.CheckAnimaltion_GetMoHua();
    // Comes last, as the steps above still ask the props and abilities of this turn.
    Forget(battle);
}

void TurnEnd::Forget(GameManager& battle)
{
    battle._effectsDue = false;
    battle.Taken().Forget();
    battle.Abilities().ForgetBoards();
}
