#pragma once

/// Whether a listener of `EID_SecondTicking` is being called: what happens now is the clock's doing, not the player's.
bool IsTicking();
