#pragma once

class Player;

namespace Yard {

/// Tells what each of the player's animals earns. The client asks for none that it hasn't heard of.
void PushIncomes(const Player& player);

}
