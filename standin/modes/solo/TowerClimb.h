#pragma once

class Player;

/// The highest floor of the trial tower that he has ever passed.
int BestTowerFloor(const Player& player);
