#pragma once

#include "engine/object/Component.h"

/// Whoever plays a battle against the computer: the local turn clock asks it for requests and tells it what is due.
class ILocalAI : public Component {
public:
    enum RequestKind : int { SwitchTurn = 1, LetAIAttack = 2, SwitchTurnByCountdown = 9 };

    /// Asks the server. The clock gets the answer.
    virtual void cbSend(int) { }
    virtual void cbAI攻击() { }
    virtual void cb切回合() { }
    virtual void cb倒计时为0的切回合() { }
    virtual void cb网络异常() { }
    virtual void cb出道具() { }
};
