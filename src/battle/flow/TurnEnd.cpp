#include "battle/flow/TurnEnd.h"

#include "battle/flow/GameManager.h"
#include "battle/props/TakenProps.h"

bool TurnEnd::IsAnythingDue(GameManager& battle)
{
    const bool due[] = {
        battle.CheckXingXingAddBuff(),
        battle.CheckShanYangAddBuff(),
        battle.CheckTuZiSelfAddBuff(),
        battle.CheckFireGameType(),
        battle.CheckSleepGameType(),
        battle.CheckKongJuType(),
        battle.CheckBuSiBuff(),
        battle.CheckKaoLaRecover(),
        battle.CheckMianYangAttack(),
        battle.CheckNaiNiuRecoverHpThisRound(),
        battle.CheckAllAbility(),
        battle.CheckYingXiongLuanDouCamera(),
        battle.CheckJiLeJingXu(),
        battle.CheckYiShiTongLing(),
        battle.CheckKuangLeiGun(),
        battle.Taken().IsDue(),
    };
    return std::ranges::count(due, true) > 0;
}

void TurnEnd::Play(GameManager& battle)
{
    TakenProps& props = battle.Taken();
    const bool left = battle.IsLeftToMove();
    const NodeList& objects = battle.Objects(left);
    const NodeList& animals = battle.Animals(left);
    props.CheckAnimation_GetProp_Rebound();
    props.CheckAnimation_GetProp_Invisible(left);
    props.CheckAnimation_GetProp_Recover(objects);
    props.CheckAnimation_YuHe(objects);
    props.CheckAnimation_ShenYu(objects);
    props.CheckAnimation_XiuLi(objects);
    battle.CheckAnimation_NaiNiuUpStarRecover(animals);
    props.CheckAnimation_Xuli();
    props.CheckAnimation_DanMu();
    battle.CheckAnimation_MianYang();
    battle.CheckAnimation_GuTouRecover(objects);
    battle.CheckAnimation_XiaoMuGunRecover(animals);
    battle.CheckAnimation_KaoLaRecover(objects);
    battle.CheckAnimation_HaiYangRecover(objects);
    battle.Check_YingXiongLuanDou();
    battle.Check_JiLeJingXu();
    battle.Check_YiShiTongLing();
    battle.CheckAnimation_KuangLeiGun();
    battle.CheckAnimation_LingNengGunHuDun();
    battle.CheckAnimation_XingXingAddBuff(animals);
    battle.CheckAnimation_ShanYangAddBuff(animals);
    battle.CheckAnimation_SelfRoundAddTuZiBuff(animals);
    battle.CheckAnimation_FireGameType(objects);
    battle.CheckAnimation_SleepGameType(animals);
    battle.CheckAnimation_KongJuGameType();
    battle.CheckAnimation_BuSiBuff(animals);
    props.CheckAnimation_BaoLei(animals);
    props.CheckAnimation_XiuFu(objects);
    props.CheckAnimation_ShengZhang(objects);
    props.CheckAnimation_JiJiu();
    props.CheckAnimaltion_GetZhanHun();
    props.CheckAnimaltion_GetMoHua();
    props.Forget();
    battle._guTouRecoverHpThisRound = false;
    battle._lingNengGunHuDunThisRound = false;
    battle._haiYangRecoverThisRound = false;
    battle._xiaoMuGunUpstarAbilityThisRound = false;
}
