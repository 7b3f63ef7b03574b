/*
 * Returns the ability checks to their starting values and refreshes the counters of the side to
 * move.
 */
#include "battle/GameManager.h"

void GameManager::RefreshAbilityState()
{
    _CanceledShanYangBuff = false;
    // Pointers let one loop write to the members themselves.
    for (int* state : { &_checkXingXingAddBuffState, &_checkShanYangAddBuffState, &_checkNaiNiuState,
             &_checkMianYangState, &_sleepGameTypeState, &_kongJuGameTypeState, &_checkBuSiBuffState, &_checkKaoLaState,
             &checkAbilityState, &checkYiShiTongLingState, &checkKuangLeiGunState, &checkJiLeJingXuState,
             &checkYingXiongLuanDouCameraState }) {
        *state = 0;
    }
    // Starts at -1, unlike the states above, so it can't join their loop.
    fireGameTypeState = -1;
    KuangLeiGunDic.Clear();
    KuangLeiIgnoreDic.Clear();
    // The other side's parts keep their counters until a call in which that side is to move.
    for (const Ref<ATKAndDamage>& atk : Parts(IsLeftToMove())) {
        if (atk) {
            atk->RefreshAbilityCounter();
        }
    }
}
