#pragma once

class Player;

/// What the points of the achievements that he has claimed amount to.
int AchievementLevel(Player& player);
