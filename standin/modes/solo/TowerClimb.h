#pragma once

class Player;

/// The highest floor of the trial tower that he has ever passed.
int BestTowerFloor(const Player& player);
/// The one that he has passed in this climb.
int TowerFloor(const Player& player);
