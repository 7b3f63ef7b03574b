#pragma once

/// The powers of both sides, as damage is reckoned with them.
struct SidePowers {
    int attacker = 0;
    int attacked = 0;

    static SidePowers Of(bool attackerIsLeft);
};
