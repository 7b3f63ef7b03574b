#pragma once

class Player;

/// Action 6020: today's group of deals, and how far the day's first payment has come.
void PushDailyDeals(Player& player);
