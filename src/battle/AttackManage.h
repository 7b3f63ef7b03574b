#pragma once

#include "battle/Forward.h"
#include "engine/object/Node.h"

/// Aims and lets go, for the player and for the computer.
class AttackManage : public Component {
public:
    static AttackManage& Instance();
    void Init();
    float MaxMagnitude() const;

    /// The battle ends any aim in progress.
    void SystemCancelAttack();
    /// The computer shoots. When nobody on its side can, its turn passes.
    void AIAttackCallBack(bool isForce);
    /// The computer goes for a field prop in this turn.
    bool IsGetProp();

    float startDragTime = 1;
    bool hasAttack = false;
};
