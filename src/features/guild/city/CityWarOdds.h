#pragma once

struct GVGMineInfo;

/// How a duel between two teams is likely to end.
struct CityWarOdds {
    /// Both have a formation.
    static CityWarOdds Of(const GVGMineInfo& attacker, const GVGMineInfo& defender);
    /// From 1 to 99.
    int WinPercent() const;

    float ownMorale = 0, enemyMorale = 0;
    float byMorale = 0, byPower = 0; // what each adds to an even chance
};
