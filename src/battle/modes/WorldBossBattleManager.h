#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"

class DataWorldBossStage;

class WorldBossBattleManager : public Tracked {
public:
    static WorldBossBattleManager& Instance();
    static void Release();

    Maybe<ATKAndDamage> BossATK();

    int CurTurnBeAttackCount = 0; // hits that the boss took in this attack
    float SumDamage = 0;
    Maybe<const DataWorldBossStage> stageData;
};
