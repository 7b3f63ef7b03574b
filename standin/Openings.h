#pragma once

#include "features/UnLockType.h"

class Player;

/// The level from which players may use a function, an `UnLockType`; out of reach for one that the tables lack.
int OpeningLevel(int function);
bool HasOpened(const Player& player, int function);
