#pragma once

#include "battle/Forward.h"

/// In fights against the program weak wood isn't the shortest way to all animals: when they begin, what holds several
/// gets health by theirs. From then on only that counts. Players who fight each other have only their ropes' health.
namespace LoadedParts {

inline bool inReplay = false; // it is of a duel against the program

/// In a duel against the program, or its replay.
bool CountInDuel();
/// After all parts of its side have their health.
void Strengthen(ATKAndDamage& part);

}
