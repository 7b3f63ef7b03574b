#pragma once

#include "base/Geometry.h"
#include "base/Ref.h"

#include <optional>

class Component;

/// Keeps all clicks from the game while something plays. It lets go by itself when its time is up, when its owner is
/// hidden, at logout and when it is destroyed: as a routine's local variable it ends with the routine.
class ClickBlock : public Tracked {
public:
    static constexpr float kLongest = 10; // seconds

    void Hold(Component& owner, float seconds = kLongest);
    /// Only from where the last tap was: a second one was meant for what that has opened or closed. What shows
    /// elsewhere takes taps at once.
    void HoldHere(Component& owner, float seconds);
    /// The same for what lies beneath something that this tap closes, until it has gone and a moment longer. What goes
    /// at once needs none: right after a click no other counts.
    void KeepSecondTap(float closing);
    void Release() { _owner = nullptr; }

    /// Whether the tap at hand is kept from the game.
    static bool Any();
    static void ReleaseAll();

private:
    bool Holds() const;
    bool Covers(Vec2 tap) const;

    Ref<Component> _owner;
    double _until = 0; // real time since the start
    std::optional<Vec2> _place; // in design pixels
};
