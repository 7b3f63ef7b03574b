#pragma once

#include "settings/GameType.h"
#include "tests/journey/Journey.h"

#include <map>

class DuelJourney : public Journey {
protected:
    /// Hit points by part.
    using Life = std::map<int, float>;

    /// As the screens of the modes do.
    void Search(GameType type = GameType::Rank);
    void AwaitSettlement();
    /// His whole team becomes heroes with so many stars, in gold gear of such a strength.
    void DressTeam(int strength, int stars);
    /// The home scene with no mask of a request over it.
    void AwaitHome();
    static Life LifeOfSide(bool left);
};
