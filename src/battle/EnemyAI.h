#pragma once

#include "engine/object/Component.h"

/// Moves the arm of the other side, whoever plays it.
class EnemyAI : public Component {
public:
    static EnemyAI& Instance();
    void Init();
};
