#pragma once

class Call;

/// Adds to the player's stamina, after what has come back with time, and pushes the new total: the client learns it in
/// no other way.
void ChangeStamina(Call& call, int change);
