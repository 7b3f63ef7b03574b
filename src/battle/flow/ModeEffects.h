#pragma once

#include "battle/Lists.h"
#include "engine/object/Routine.h"

/// What the rule of the day, the stage and the treasures do at a turn's end.
///
/// Each `Check…` that answers is asked once in a turn and tells whether the effect after it will show.
class ModeEffects {
public:
    /// The next turn: everything is looked at again.
    void Refresh();

    bool CheckFireGameType();
    void CheckAnimation_FireGameType(const NodeList& objects);
    bool CheckSleepGameType();
    /// Also the rules of the trial tower.
    void CheckAnimation_SleepGameType(const NodeList& animals);
    bool CheckKongJuType();
    void CheckAnimation_KongJuGameType();
    bool CheckJiLeJingXu();
    void Check_JiLeJingXu();
    bool CheckYiShiTongLing();
    void Check_YiShiTongLing();
    bool CheckYingXiongLuanDouCamera();
    void Check_YingXiongLuanDou();

    /// A part burns after a while.
    static Routine delayShowFire(Ref<ATKAndDamage> part, float delay, float damage, bool isDirectDamage);

private:
    static float GetFireGametTypeDamage();

    // 0 not looked at yet, 1 an effect is due, -1 nothing to show
    int _sleepGameTypeState = 0, _kongJuGameTypeState = 0, checkYingXiongLuanDouCameraState = 0,
        checkYiShiTongLingState = 0, checkJiLeJingXuState = 0;
    int fireGameTypeState = -1; // -1 not looked at yet
    int _towerSleepCheckTurn = -1; // the tower's rules have worked in it
};
