#pragma once

class Player;

/// For good. False when there is no such frame or he has it already; `announced` lets it be celebrated.
bool AddHeadFrame(Player& player, int id, bool announced);
