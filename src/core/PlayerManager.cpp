/*
 * Lists the living managers that belong to the player and ends them at logout: first each is
 * released, then the model is forgotten, then the managers are destroyed.
 */
#include "core/PlayerManager.h"

#include "base/Log.h"

namespace {

/// Never destroyed: managers leave it at the program's end.
std::vector<PlayerState*>& PlayerStates()
{
    static auto* const states = std::make_unique<std::vector<PlayerState*>>().release();
    return *states;
}

}

PlayerState::PlayerState(ManagerSteps& steps, void (*drop)())
    : _steps(steps)
    , _drop(drop)
{
    PlayerStates().push_back(this);
}

PlayerState::~PlayerState() { std::erase(PlayerStates(), this); }

void PlayerState::ForgetAll(void (*forgetModel)())
{
    std::vector<PlayerState*>& states = PlayerStates();
    for (size_t i = 0; i < states.size(); ++i) { // one may make another
        Guarded("Logout", [&] { states[i]->_steps.Release(); });
    }
    Guarded("Logout", forgetModel);
    // Walks a copy, because dropping a manager erases it from the list; the check skips one that
    // an earlier drop took along.
    for (PlayerState* state : std::vector(states)) {
        if (std::ranges::find(states, state) != states.end()) {
            state->_drop();
        }
    }
}
