#pragma once

#include "core/Manager.h"
#include "engine/object/Node.h"

/// Chooses for the computer who attacks whom.
class AITacticManager : public SystemBasis<AITacticManager> {
public:
    /// The next question chooses anew.
    void ResetAttacker();
};
