#pragma once

#include "battle/Lists.h"
#include "battle/field/ATKDic.h"
#include "engine/object/Routine.h"

/// What animals and boards do for their side at the end of its turn.
///
/// Each `Check…` is asked once in a turn and tells whether the effect of that name will show.
class TurnAbilities {
public:
    /// The next turn: everything is looked at again.
    void RefreshAbilityState();

    // --- TurnAbilities.cpp: animals
    bool CheckXingXingAddBuff();
    void CheckAnimation_XingXingAddBuff(const NodeList& animals);
    bool CheckShanYangAddBuff();
    void CheckAnimation_ShanYangAddBuff(const NodeList& animals);
    /// What goats gave ends with the turn.
    void CancelShanYangBuff();
    bool CheckTuZiSelfAddBuff();
    void CheckAnimation_SelfRoundAddTuZiBuff(const NodeList& animals);
    /// At the start of a turn: a rabbit that the others have just killed heals its side.
    void CheckTuziAnimaltion();
    bool CheckBuSiBuff();
    void CheckAnimation_BuSiBuff(const NodeList& animals);
    bool CheckKaoLaRecover();
    void CheckAnimation_KaoLaRecover(const NodeList& objects);
    bool CheckMianYangAttack();
    void CheckAnimation_MianYang();
    bool CheckNaiNiuRecoverHpThisRound();
    void CheckAnimation_NaiNiuUpStarRecover(const NodeList& animals);

    // --- TurnAbilities.Boards.cpp
    bool CheckAllAbility();
    void CheckAnimation_XiaoMuGunRecover(const NodeList& animals);
    void CheckAnimation_GuTouRecover(const NodeList& objects);
    void CheckAnimation_HaiYangRecover(const NodeList& objects);
    void CheckAnimation_LingNengGunHuDun();
    /// The boards' help has been shown.
    void ForgetBoards();
    void CheckAnimation_NaMiGun();
    bool CheckKuangLeiGun();
    void CheckAnimation_KuangLeiGun();

    // What hits leave for the turn's end.
    int _ThisTurnTuZiDeathState = 0; // a rabbit died: 1 right, -1 left
    ATKDic<ATKList> KuangLeiGunDic; // whom a thunder stick strikes back
    ATKDic<int> KuangLeiIgnoreDic;
    ATKDic<float> NaMiGunDic; // what nano sticks heal
    ATKDic<Ref<Node>> LongLingGunDic; // the weapon that a knot has blocked last
    NodeList XueYueParticelList;

private:
    static Routine PlayAddBuffEff(Ref<AnimalATKAndDamage> animal, int stars);
    static Routine DelayTakeKuangLeiGunDamage(float delay, float damage, Ref<ATKAndDamage> target);

    // 0 not looked at yet, 1 an effect is due, -1 nothing to show
    int _checkXingXingAddBuffState = 0, _checkShanYangAddBuffState = 0, _checkBuSiBuffState = 0, _checkKaoLaState = 0,
        _checkNaiNiuState = 0, _checkMianYangState = 0, checkAbilityState = 0, checkKuangLeiGunState = 0;
    bool _guTouRecoverHpThisRound = false, _haiYangRecoverThisRound = false, _xiaoMuGunUpstarAbilityThisRound = false,
         _lingNengGunHuDunThisRound = false, _CanceledShanYangBuff = false;
};
