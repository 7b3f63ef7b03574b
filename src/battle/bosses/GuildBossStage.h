#pragma once

#include "base/Geometry.h"
#include "battle/Lists.h"

/// The stage of the guild's boss: where the boss moves between the turns, and its bombs. Its life is in the `BossItem`.
class GuildBossStage {
public:
    /// Hangs it up; its parts join the list.
    void InstantiateGuildBoss(ATKList& atkList);
    const Ref<Node>& Boss() const { return _guildBoss; }
    int StageID() const { return CurBossStageID; }

    /// Draws the order of its places.
    void GetBossMoveSeed();
    /// The row of places for this turn; 0 when there is none.
    int MoveOfTurn() const;
    /// It sets out for its next place, and so do its bombs. Its turn begins when it is there.
    void StartMove();
    void UpdateBossMove();

    /// New ones come every other turn, when none is left.
    void CheckSpawnBomb();
    void RemoveBomb(const Node& bomb);
    const NodeList& Bombs() const { return _guildBombList; }

    NodeList GuildBossAttackList; // whom it has hit in this turn

private:
    Ref<Node> _guildBoss;
    int CurBossStageID = 0;
    NodeList _guildBombList;
    float _spawnBombCd = 0; // turns
    std::vector<int> BossMoveList;
    float bossMoveTimer = 0;
    Vec2 targetBossPos, lastBossPos;
};
