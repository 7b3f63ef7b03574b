#pragma once

class Player;

namespace Yard {

/// Tells what each of the player's animals earns. The client asks for none that it hasn't heard of.
void PushIncomes(const Player& player);
/// After an animal joined him: it begins to grow and to earn.
void SettleIn(Player& player);

}
