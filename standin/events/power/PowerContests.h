#pragma once

class Player;

/// What he has of the power that a contest of the events counts, by its `EEventType`; also while that contest isn't on.
int PowerInContest(const Player& player, int type);
