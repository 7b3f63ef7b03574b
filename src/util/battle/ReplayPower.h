#pragma once

/// The strength of the formations in the battle that is being replayed.
namespace ReplayPower {

struct Sides {
    int left = 0;
    int right = 0;
};

/// A side as a player would have it, and as the computer has it.
int OfPlayer(bool left);
int OfComputer(bool left);
/// … as whoever fought on it.
int Of(bool left);
/// What the heads show.
Sides Shown();
/// What a player is shown of a stronger opponent's power.
int Shrunk(int stronger, int weaker, int userID);
/// A lead over a real player is shown smaller than it is.
Sides Flatter(Sides powers, int leftUserID, int rightUserID);

}
