#pragma once

struct GVGMineInfo;

/// How a duel between two teams is likely to end. Client and server reckon it alike.
struct CityWarOdds {
    struct Team {
        int power = 0;
        float morale = 0;
        float damageBonus = 0; // what its attributes add to a blow and take from one
    };
    struct Weights {
        float powerShare = 1; // the rest is up to the morale
        float moraleRoot = 1, powerRoot = 1;
    };

    /// Both have a formation.
    static CityWarOdds Of(const GVGMineInfo& attacker, const GVGMineInfo& defender);
    static CityWarOdds Between(const Team& attacker, const Team& defender, const Weights& weights);
    /// From 1 to 99.
    int WinPercent() const;

    float ownMorale = 0, enemyMorale = 0;
    float byMorale = 0, byPower = 0; // what each adds to an even chance
};
