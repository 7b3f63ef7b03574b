#pragma once

#include "standin/Keeper.h"

/// What a client tells with its team: the stand-in doesn't weigh collections itself.
struct TeamPowers {
    static constexpr auto kSavedAs = "team powers";
    static constexpr int kMost = 10'000'000;
    void Keep(Keeper& keep) { keep(book, props, lead, animal, animalId, treasure, treasureId); }

    int book = 0, props = 0, lead = 0;
    int animal = 0, animalId = 0, treasure = 0, treasureId = 0; // the best

    static constexpr std::pair<const char*, int TeamPowers::*> kNames[]
        = { { "bookPower", &TeamPowers::book }, { "propPower", &TeamPowers::props }, { "leadPower", &TeamPowers::lead },
              { "bestAnimalPower", &TeamPowers::animal }, { "bestAnimalId", &TeamPowers::animalId },
              { "bestTreasurePower", &TeamPowers::treasure }, { "bestTreasureId", &TeamPowers::treasureId } };
};
