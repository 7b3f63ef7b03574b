#pragma once

#include "features/shops/stores/StoreTable.h"

/// The achievement shop, which is both a page of `UI_AllShops` and a screen. It sells decorations of the yard.
namespace Decorations {

std::string LevelLine();

/// What can be bought, then what is locked, then what is owned.
StoreOffers Offers();
bool Notice();
void GoToAchievements();

/// Tells the yard, which lets them appear, of the decorations that came since a shop was shown.
class NewOnes {
public:
    void Begin();
    void Collect() const;

private:
    Ints _currentHaveList;
};

}
