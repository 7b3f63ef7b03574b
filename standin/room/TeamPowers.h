#pragma once

#include "standin/Keeper.h"

/// What a client tells with its team: the stand-in doesn't weigh it itself. `PowerInContest` knows the rest.
struct TeamPowers {
    static constexpr auto kSavedAs = "team powers";
    void Keep(Keeper& keep) { keep(lead, animal, animalId, treasure, treasureId); }

    int lead = 0; // the hero
    int animal = 0, animalId = 0, treasure = 0, treasureId = 0; // the best

    static constexpr std::pair<const char*, int TeamPowers::*> kTold[] = { { "leadPower", &TeamPowers::lead },
        { "bestAnimalPower", &TeamPowers::animal }, { "bestAnimalId", &TeamPowers::animalId },
        { "bestTreasurePower", &TeamPowers::treasure }, { "bestTreasureId", &TeamPowers::treasureId } };
};
