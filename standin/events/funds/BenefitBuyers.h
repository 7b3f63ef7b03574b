#pragma once

#include "core/player/PlayerEnums.h"

class Player;

/// He has bought an offer whose buyers unlock benefits for everybody.
void CountBenefitBuyer(Player& player, PlayerBenefits kind);
