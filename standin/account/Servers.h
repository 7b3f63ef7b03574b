#pragma once

class Player;

/// All names of the login's list lead to this one server. Under which of them somebody plays, S1 to S4, stands beside
/// his name wherever players of several servers meet.
int ServerOf(const Player& player);
