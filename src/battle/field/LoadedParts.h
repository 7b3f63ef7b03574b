#pragma once

#include "battle/Forward.h"

/// In fights against the program the top rope is one plan among several, for both sides. What holds several animals
/// stands some throws, however weak its wood is and however often a throw hits: all six nine, three only two. So who
/// first knocks some off lower down, and then cuts what holds the rest, needs the fewest. A throw that goes through two
/// of them wears the second half as much. Players who fight each other have only their ropes' health. Nor does one hero
/// drop a co-op boss at once: he stands five throws.
namespace LoadedParts {

/// The replay that plays is of a duel with this rule; older ones know nothing of it.
inline bool inReplay = false;

bool CountInDuel();
/// That take the part with all its health; 0 where only that counts.
float FewestThrows(const ATKAndDamage& part);
/// What a hit takes off the part.
float Weigh(ATKAndDamage& part, float damage);

}
