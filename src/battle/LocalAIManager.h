#pragma once

#include "battle/ILocalAI.h"

/// The clock of the turns in a battle against the computer. In other battles it does nothing.
class LocalAIManager {
public:
    enum class TurnType : int { Player = 0, AI = 1 };

    static void init(ILocalAI& localAI, bool isLocalAI);
    static LocalAIManager& getInstance();

    /// `f`: seconds until the computer shoots, -1 for never.
    void StartTurn(TurnType type, float f);
    void onUpdate(float deltaTime);
    double GetTime();
    void onReceivePackage(int type);
    void 玩家攻击结束();
    void AI攻击结束();
    void GameOver();
};
