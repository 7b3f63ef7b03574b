#pragma once

/// While one lives, what happens is the clock's doing, not the player's: he doesn't wait for what is asked meanwhile.
/// `EventManager` makes one around each listener of `EID_SecondTicking`; a frame's step that asks by itself needs its
/// own.
class Ticking {
public:
    Ticking();
    ~Ticking();
    Ticking(const Ticking&) = delete;
    Ticking& operator=(const Ticking&) = delete;

private:
    const bool _outer;
};

bool IsTicking();
