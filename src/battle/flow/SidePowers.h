#pragma once

/// The powers of both sides, as damage is reckoned with them.
struct SidePowers {
    int attacker = 0;
    int attacked = 0;

    static SidePowers Of(bool attackerIsLeft);
    /// Factor of the damage: above 1 for the more powerful side.
    static float Curve(bool attackerIsLeft);
    /// What counts of an attacker's strength where nobody may be much stronger than the other side's best animal.
    static float Cap(float strength, bool attackerIsLeft);
};
