#pragma once

class Player;

/// Gives him the titles whose missions he has done.
void AwardTitles(Player& player);
