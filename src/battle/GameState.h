#pragma once

/// Where a battle stands.
enum class GameState : int {
    Null = 0, // nothing runs
    PlayingStartAnimation = 1,
    WaitingForEmReady = 2, // until both sides may start
    WaitingForLeftInput = 3,
    WaitingForRightInput = 4,
    LeftPullingStone = 5,
    RightPullingStone = 6,
    StoneFlying = 7,
    AnimalsLaugh = 8, // at a miss
    DamageAccount = 9, // the turn is being closed
    InvisiableTransition = 10, // the camera goes to the side that shot, where effects are due
    FireRainTransition = 11, // the camera goes to the side on which it rains
    CheckGotoNextTurn = 12, // waits until the turn is passed on
    Pause = 13,
    GameOver = 14,
    Victory = 15,
    WaitForNet = 16,
    FormationDestory = 17, // the loser's formation comes down
    PlayingPvPBattleInfo = 18, // the versus banner shows
    BossMove = 19,
    P2VEBossAttack = 20,
    WaitForAIAttackAllowed = 21,
};
