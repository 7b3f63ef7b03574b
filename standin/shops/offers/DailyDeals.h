#pragma once

#include "standin/Player.h"

/// Today's group of deals, and how far the day's first payment has come: those fields of action 6020.
ActionParam DailyFirstPayment(const Player& player);
/// All of action 6020.
void PushDailyDeals(Player& player);
