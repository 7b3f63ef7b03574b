#pragma once

#include "base/Ref.h"

class Component;

/// Keeps all clicks from the game while something plays. It lets go by itself when its time is up, when its owner is
/// hidden, at logout and when it is destroyed: as a routine's local variable it ends with the routine.
class ClickBlock : public Tracked {
public:
    static constexpr float kLongest = 10; // seconds

    void Hold(Component& owner, float seconds = kLongest);
    void Release() { _owner = nullptr; }

    static bool Any();
    static void ReleaseAll();

private:
    bool Holds() const;

    Ref<Component> _owner;
    double _until = 0; // real time since the start
};
