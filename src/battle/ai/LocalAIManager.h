#pragma once

#include "battle/ai/ILocalAI.h"

/// The clock of the turns in a battle against the computer. In other battles it does nothing.
///
/// It decides nothing alone: the server confirms each change of turn and each shot of the computer first, and is asked
/// until it answers. A turn in which nothing happens for too long counts as a lost connection.
class LocalAIManager {
public:
    enum class TurnType : int { Player = 0, AI = 1 };

    /// A new clock for a new battle.
    static void init(ILocalAI& localAI, bool isLocalAI);
    static LocalAIManager& getInstance();

    /// `f`: seconds until the computer shoots, -1 for never.
    void StartTurn(TurnType type, float f);
    void onUpdate(float deltaTime);
    double GetTime() const;
    /// The player doesn't want to shoot.
    void SkipTurn();
    void onReceivePackage(int type);
    /// The player was away for so many seconds.
    void onResume(double away);
    void 玩家攻击开始() { BeginShot(_玩家攻击中); }
    void AI攻击开始() { BeginShot(_AI攻击中); }
    void 玩家攻击结束() { AskForNextTurn(); }
    void AI攻击结束() { AskForNextTurn(); }
    void GameOver() { _isRunning = false; }

private:
    bool IsStuck() const;
    void AskForNextTurn();
    void _发请求跳回合(bool countdownEnded);
    void Ask(int type);
    void Begin(bool& step);
    void BeginShot(bool& shot);

    static inline bool _isLocalAI = false;

    Ref<ILocalAI> _localAI;
    TurnType _currTrun = TurnType::Player;
    double _turnBeginTime = 0; // by the unscaled clock, which stands still while the player is away
    double _客户端计时 = 0; // real seconds of the turn; time in the background counts
    double _计时器_随home暂停 = 0; // game seconds of the turn
    double _lastStep = 0; // second of the turn in which the last shot, change of turn or question began
    int _openQuestion = 0; // an `ILocalAI::RequestKind`; 0: none
    double _askedAt = 0;
    float _f机器人攻击时间 = 0;
    bool _isRunning = false;
    bool _首次调用Turn = true;
    bool _切回合中 = false;
    bool _AI攻击中 = false;
    bool _玩家攻击中 = false;
    bool _b机器人本回合发过攻击请求 = false;
    bool _b发过请求跳回合 = false;
    bool _b出过道具在本回合 = false;
};
