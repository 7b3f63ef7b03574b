#pragma once

#include "core/Manager.h"

/// What `PlayerManager` shares.
class PlayerState {
public:
    /// Logout. Each says its last words while the player's model still stands; then `forgetModel` runs and all go.
    static void ForgetAll(void (*forgetModel)());

protected:
    PlayerState(ManagerSteps& steps, void (*drop)());
    ~PlayerState();

private:
    ManagerSteps& _steps;
    void (*_drop)();
};

/// A manager of something that belongs to the player. At logout it gets `Release` and is destroyed, with its listeners:
/// the next player has a fresh one, so no field has to be cleared by hand.
template <class T> class PlayerManager : public SystemBasis<T>, private PlayerState {
protected:
    PlayerManager()
        : PlayerState(*this, &Singleton<T>::Drop)
    {
    }
};
