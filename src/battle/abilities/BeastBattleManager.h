#pragma once

#include "battle/Forward.h"
#include "core/Manager.h"

/// The beasts of both sides: they gather power and strike.
class BeastBattleManager : public Tracked {
public:
    static BeastBattleManager& Instance();
    static void Release();

    int LeftPower() const;
    int RightPower() const;
    void SetLeftPower(int power);
    void SetRightPower(int power);
    void OnGameStart();
    void OnTurnStartAddPower();
    void OnKillAddPower(ATKAndDamage& atk);
    void OnDeathAddPower(ATKAndDamage& atk);

    float LeftTreasureDamageRate = 0;
    float RightTreasureDamageRate = 0;
    bool leftWait = false;
    bool rightWait = false;
};
