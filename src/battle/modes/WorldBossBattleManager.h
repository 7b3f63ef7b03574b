#pragma once

#include "battle/Forward.h"
#include "core/Manager.h"
#include "engine/object/Node.h"

class DataWorldBossStage;

/// What a battle against the world's boss counts. It decides nothing itself.
class WorldBossBattleManager : public Singleton<WorldBossBattleManager> {
public:
    WorldBossBattleManager();
    static void Release() { Drop(); }

    void Init();
    /// Nothing until its formation hangs.
    Maybe<ATKAndDamage> BossATK();

    int CurTurnBeAttackCount = 0; // hits that the boss took in this attack
    float SumDamage = 0;
    Maybe<const DataWorldBossStage> stageData;

private:
    Ref<ATKAndDamage> _bossATK;
};
