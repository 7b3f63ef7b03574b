#pragma once

#include <string>

class Player;

/// Where somebody lives, "country,city", as others may see it: nothing while he hides it or nobody has told.
std::string PlaceOf(const Player& player);
